#pragma once

#include <vector>

#include "Game/Services/Trade/Ads/IAdsService.h"
#include "Modules/Ads/AdsElementsCompareConfig.h"

namespace Game::Services::Ads {

// For tests and the gallery. Ads end at once.
class InstantAds : public IAdsServiceProvider, public IAdsAvailabilityService, public IAdsFailureReporter {
public:
    bool isReady = true;
    bool isWatched = true;
    bool isBannerShown = false;
    std::vector<std::string> shown;   // placements
    std::vector<std::string> failed;  // reasons

    bool RewardedReady() const override { return isReady; }
    bool InterReady() const override { return isReady; }
    bool BannerReady() const override { return isReady; }
    Velmora::Ads::AdsStates RewardState() const override { return State(); }
    Velmora::Ads::AdsStates InterState() const override { return State(); }
    Velmora::Ads::AdsStates BannerState() const override { return State(); }

    void Init(std::optional<Velmora::Ads::AdsFloorLogicConfig>) override {}
    void SetCallback(Velmora::Ads::IAdsInfoUpdateCallback&) override {}
    void SetAdvertisingSelectionConfig(Velmora::Ads::AdsElementsCompareConfig) override {}
    bool RuntimeUpdateUnitIds(const Velmora::Ads::AdsUnitIdsConfig&) override { return false; }
    void NotifyApplicationLocaleChange(const std::string&) override {}

    void ShowBanner() override { isBannerShown = true; }
    void HideBanner() override { isBannerShown = false; }
    Engine::Task<bool> ShowRewardedVideoAsync(AdsShowPayload payload) override { return ShowAsync(std::move(payload)); }
    Engine::Task<bool> ShowInterstitialAsync(AdsShowPayload payload) override { return ShowAsync(std::move(payload)); }

    bool IsInterHasAnyBlockers(const AdsShowPayload&, bool) override { return !isReady; }
    void SendAdsShowFailedEvent(const AdsShowPayload&, AdType, const std::string& reason) override {
        failed.push_back(reason);
    }

private:
    Velmora::Ads::AdsStates State() const {
        return isReady ? Velmora::Ads::AdsStates::LoadedSuccess : Velmora::Ads::AdsStates::LoadedFailed;
    }
    Engine::Task<bool> ShowAsync(AdsShowPayload payload) {
        if (!isReady) co_return false;
        shown.push_back(payload.placement);
        co_return isWatched;
    }
};

}
