#include "Game/Services/Trade/Ads/AdsFlowService.h"

#include "Game/Services/Connections/Analytics/AnalyticsPropertiesProvider.h"

namespace Game::Services::Ads {

AdsShowPayload AdsFlowService::GetAdsShowPayload(const std::string& placement) const {
    const auto& properties = Get<Analytics::AnalyticsPropertiesProvider>();
    const int32_t levelOrder = properties.GetLevelOrder();
    return {.placement = placement,
            .levelId = std::to_string(levelOrder - 1),
            .levelType = properties.GetLevelType(),
            .levelOrder = levelOrder};
}

Engine::Task<> AdsFlowService::RequestInterstitialShowAsync(std::string placement) {
    co_await Get<IAdsServiceProvider>().ShowInterstitialAsync(GetAdsShowPayload(placement));
}

Engine::Task<> AdsFlowService::RequestRewardedShowAsync(std::string placement, std::function<void()> onSuccess) {
    const bool isEarned = co_await Get<IAdsServiceProvider>().ShowRewardedVideoAsync(GetAdsShowPayload(placement));
    if (isEarned && onSuccess) onSuccess();
}

}
