#include "Game/Services/Ads/AdsFlowService.h"

namespace Game::Services::Ads {

AdsShowPayload AdsFlowService::GetAdsShowPayload(const std::string& placement) const {
    const int32_t level = m_userData.Data().userProgress.currentLevel;
    return {.placement = placement, .levelId = std::to_string(level), .levelOrder = level + 1};
}

Engine::Task<> AdsFlowService::RequestInterstitialShowAsync(std::string placement) {
    co_await m_ads.ShowInterstitialAsync(GetAdsShowPayload(placement));
}

Engine::Task<> AdsFlowService::RequestRewardedShowAsync(std::string placement, std::function<void()> onSuccess) {
    if (co_await m_ads.ShowRewardedVideoAsync(GetAdsShowPayload(placement)) && onSuccess) onSuccess();
}

}
