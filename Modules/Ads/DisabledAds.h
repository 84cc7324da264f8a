/*
 * Answers the ad interfaces without doing any work: loading, showing and hiding have empty bodies,
 * and the getters return fixed values. DisabledAd covers the whole IAdsElement interface, and
 * three small structs give it an ad format. No state changes after construction, so the calls can
 * come in any order.
 */
#pragma once

#include "Modules/Ads/BaseAdsService.h"

// For platforms without ad networks. The game does not use these classes.
namespace Velmora::Ads {

class DisabledAdsService : public BaseAdsService {
public:
    using BaseAdsService::BaseAdsService;

private:
    void InternalInit() override {}
};

class DisabledAd : public IAdsElement {
public:
    explicit DisabledAd(AdElementType type) : m_type(type) {}

    AdElementType Type() const override { return m_type; }
    bool IsReady() const override { return false; }
    const AdElementInfo* ElementInfo() const override { return nullptr; }
    Analytics::EventValues GetAdNeededAnalyticsParams(const std::string&) override { return {}; }
    std::vector<std::string> GetUnitIds() const override { return {}; }
    void PreInit(bool, const AdsFloorLogicConfig&) override {}
    void Init(IAdsInfoUpdateCallback&) override {}
    void OnApplicationLocaleChange(const std::string&) override {}
    void Load() override {}
    // Returns true although IsReady is false, so code that awaits a rewarded ad counts the reward
    // as earned instead of waiting for an ad that never loads.
    Engine::Task<bool> ShowAsync(AdsShowPayload) override { co_return true; }
    void Show(AdsShowPayload) override {}
    void Hide() override {}

private:
    const AdElementType m_type;
};

struct DisabledInterstitial : DisabledAd {
    DisabledInterstitial() : DisabledAd(AdElementType::Interstitial) {}
};
struct DisabledRewarded : DisabledAd {
    DisabledRewarded() : DisabledAd(AdElementType::Rewarded) {}
};
struct DisabledBanner : DisabledAd {
    DisabledBanner() : DisabledAd(AdElementType::Banner) {}
};

class DisabledUnitIdsProvider : public IUnitsIdsProvider {
public:
    // Reports success for any config without storing it, so GetUnitId returns an empty id
    // afterwards too.
    bool TryApply(const AdsUnitIdsConfig&) override { return true; }
    std::string GetUnitId(AdUnit, AdElementType) const override { return {}; }
};

using DisabledMarketingEventsSystem = BaseMarketingEventsSystem;

}
