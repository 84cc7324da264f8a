#pragma once

#include <vector>

#include "Game/Services/Ads/IAdsService.h"

namespace Game::Services::Ads {

// Advertisements that take no time and are always watched to the end, unless it is told otherwise. The game has these until
// it knows a network; tests keep them.
class InstantAds : public IAdsServiceProvider, public IAdsFailureReporter {
public:
    bool isReady = true;
    bool isWatched = true;
    bool isBannerShown = false;
    std::vector<std::string> shown;   // placements
    std::vector<std::string> failed;  // reasons

    bool RewardedReady() const override { return isReady; }
    bool InterReady() const override { return isReady; }
    bool BannerReady() const override { return isReady; }
    void ShowBanner() override { isBannerShown = true; }
    void HideBanner() override { isBannerShown = false; }
    Engine::Task<bool> ShowRewardedVideoAsync(AdsShowPayload payload) override { return ShowAsync(std::move(payload)); }
    Engine::Task<bool> ShowInterstitialAsync(AdsShowPayload payload) override { return ShowAsync(std::move(payload)); }
    void SendAdsShowFailedEvent(const AdsShowPayload&, AdType, const std::string& reason) override {
        failed.push_back(reason);
    }

private:
    Engine::Task<bool> ShowAsync(AdsShowPayload payload) {
        if (!isReady) co_return false;
        shown.push_back(payload.placement);
        co_return isWatched;
    }
};

}
