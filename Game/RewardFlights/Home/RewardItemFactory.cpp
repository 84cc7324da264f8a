#include "Game/RewardFlights/Home/RewardItemFactory.h"

#include "Game/RewardFlights/CreateRewardItem.h"
#include "Game/Services/Content/Catalogues/RewardPrefabCatalogProvider.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"

namespace Game::RewardFlights::Home {

using Services::Windows::IMainRewardItemView;

Engine::Task<IMainRewardItemView*> RewardItemFactory::CreateAsync(Services::RewardsBuffer::RewardEntry reward,
                                                                  Engine::Handle<Engine::Object> parent) {
    const auto* prefab =
        co_await Get<Game::Services::Catalogues::MainFlow::RewardPrefabCatalogProvider>().LoadPrefabAssetAsync(reward.type);
    auto& view = CreateRewardItem<IMainRewardItemView>(prefab, parent, reward.type);
    view.SetData(reward.type, reward.amount);
    co_return &view;
}

}
