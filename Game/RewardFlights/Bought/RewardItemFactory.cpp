#include "Game/RewardFlights/Bought/RewardItemFactory.h"

#include "Game/RewardFlights/CreateRewardItem.h"
#include "Game/Services/Content/Catalogues/RewardAmountText.h"
#include "Game/Services/Content/Catalogues/RewardPrefabCatalogProvider.h"
#include "Game/Services/Content/Catalogues/ShopContentItemIconProvider.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"

namespace Game::RewardFlights::Bought {

using Services::Rewards::GameRewardEntry;
using Services::Rewards::RewardType;

Engine::Task<RewardItemView*> RewardItemFactory::CreateAsync(GameRewardEntry reward, Engine::Handle<Engine::Object> parent,
                                                             std::string featureId) {
    auto& templates = Get<Services::Catalogues::IapFeedback::RewardPrefabCatalogProvider>();
    const auto* prefab = co_await templates.LoadPrefabAssetForFeatureAsync(featureId, reward.type);
    auto& view = CreateRewardItem<RewardItemView>(prefab, parent, reward.type);
    view.SetData(reward);
    if (reward.amount < 1 && reward.type != RewardType::NoAds) {
        view.HideText();
    } else {
        view.SetText(AmountText(reward));
    }
    const auto& icons = Get<Services::Catalogues::ShopContentItemIconProvider>();
    const std::string icon = icons.GetIconForFeatureOrDefault(featureId, reward.type);
    if (!icon.empty()) {
        view.SetIcon(icon);
        const std::string token = icons.GetTokenIconForFeatureOrDefault(featureId, reward.type);
        view.SetTokenSprite(token.empty() ? icon : token);
    }
    co_return &view;
}

std::string RewardItemFactory::AmountText(const GameRewardEntry& reward) const {
    if (reward.type == RewardType::ReviveMoves) return "+" + std::to_string(reward.amount);
    return Services::Catalogues::GetRewardAmountText(reward, Get<Services::Localization::ITimerFormatter>());
}

}
