#include "Game/RewardFlights/Home/RewardItemFactory.h"

#include "Game/Services/Catalogues/RewardPrefabCatalogProvider.h"

namespace Game::RewardFlights::Home {

using Services::Windows::IMainRewardItemView;

Engine::Task<IMainRewardItemView*> RewardItemFactory::CreateAsync(Services::RewardsBuffer::RewardEntry reward,
                                                                  Engine::Handle<Engine::Object> parent) {
    const auto rewardType = [&] { return "rewardType='" + std::string(Engine::NameOf(reward.type)) + "'"; };
    const auto* prefab =
        co_await Get<Game::Services::Catalogues::MainFlow::RewardPrefabCatalogProvider>().LoadPrefabAssetAsync(reward.type);
    if (!prefab) {
        throw std::runtime_error("No prefab found for " + rewardType() + ". Check defaultPrefab / entry links.");
    }
    if (!parent) throw Engine::Cancelled();
    Engine::Object& item = prefab->Create(*parent);
    auto* view = item.Get<IMainRewardItemView>();
    if (!view) {
        item.Destroy();
        throw std::runtime_error("Instantiated reward for " + rewardType() + " has no RewardItemView component.");
    }
    item.SetActive(true);
    view->SetData(reward.type, reward.amount);
    co_return view;
}

}
