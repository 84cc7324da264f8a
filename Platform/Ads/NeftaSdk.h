#pragma once

#include <functional>

#include "Platform/Ads/MaxSdk.h"

namespace Platform {

// Loads and shows ads through the mediation (MaxSdk). It can choose the floor price of each ad, which is the lowest
// price that the mediation accepts from an ad network.
class NeftaSdk : public FullscreenAdsSdk {
public:
    virtual void EnableLogging(bool isEnabled) = 0;
    virtual void SetHasUserConsent(bool hasConsent) = 0;
    // `done` gets the SDK's id of the player.
    virtual void InitWithAppId(const std::string& appId, std::function<void(const std::string& nuid)> done) = 0;

    // Each of these functions must be called before the first ad of its format is loaded. If `isOptimized` is set, the
    // SDK chooses the floor prices for the two given ad units.
    virtual void InitializeInterstitial(bool isOptimized, const std::string& dynamicAdUnitId,
                                        const std::string& fallbackAdUnitId) = 0;
    virtual void InitializeRewarded(bool isOptimized, const std::string& dynamicAdUnitId,
                                    const std::string& fallbackAdUnitId) = 0;
};

// Uses the mediation for all ads and never chooses a floor price.
class NeftaStandIn : public NeftaSdk {
public:
    explicit NeftaStandIn(MaxSdk& max) : m_max(max) {
        Follow(max.interstitial, interstitial);
        Follow(max.rewarded, rewarded);
    }

    void EnableLogging(bool) override {}
    void SetHasUserConsent(bool isGiven) override { hasConsent = isGiven; }
    void InitWithAppId(const std::string&, std::function<void(const std::string&)> done) override { done("stand-in"); }
    void InitializeInterstitial(bool, const std::string&, const std::string&) override {}
    void InitializeRewarded(bool, const std::string&, const std::string&) override {}

    bool IsInterstitialReady(const std::string& id) const override { return m_max.IsInterstitialReady(id); }
    bool IsRewardedAdReady(const std::string& id) const override { return m_max.IsRewardedAdReady(id); }
    void LoadInterstitial(const std::string& id) override { m_max.LoadInterstitial(id); }
    void LoadRewardedAd(const std::string& id) override { m_max.LoadRewardedAd(id); }
    void ShowInterstitial(const std::string& id, const std::string& placement, const std::string& customData) override {
        m_max.ShowInterstitial(id, placement, customData);
    }
    void ShowRewardedAd(const std::string& id, const std::string& placement, const std::string& customData) override {
        m_max.ShowRewardedAd(id, placement, customData);
    }

    std::optional<bool> hasConsent;

private:
    void Follow(AdCallbacks& from, AdCallbacks& to) {
        Pass(from.OnAdLoadedEvent, to.OnAdLoadedEvent);
        Pass(from.OnAdLoadFailedEvent, to.OnAdLoadFailedEvent);
        Pass(from.OnAdDisplayedEvent, to.OnAdDisplayedEvent);
        Pass(from.OnAdDisplayFailedEvent, to.OnAdDisplayFailedEvent);
        Pass(from.OnAdHiddenEvent, to.OnAdHiddenEvent);
        Pass(from.OnAdReceivedRewardEvent, to.OnAdReceivedRewardEvent);
        Pass(from.OnAdRevenuePaidEvent, to.OnAdRevenuePaidEvent);
    }
    template <class... Infos>
    void Pass(AdCallbacks::AdEvent<Infos...>& from, AdCallbacks::AdEvent<Infos...>& to) {
        m_following.push_back(
            from.Subscribe([&to](const std::string& id, const Infos&... infos) { to.Fire(id, infos...); }));
    }

    MaxSdk& m_max;
    std::vector<Engine::Subscription> m_following;
};

}
