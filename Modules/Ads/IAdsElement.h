#pragma once

#include "Modules/Ads/IAdsService.h"
#include "Modules/Analytics/EventParams.h"

namespace Velmora::Ads {

struct AdElementInfo {
    double revenue = 0;  // for one impression, in `currency`
    std::string network;
    std::string placement;
    std::string adFormat;
    std::string adPlatform;
    std::string adUnitID;
    std::string currency;
    std::string waterfallInfoName;
    std::string waterfallInfoTestName;
    std::string adUnitName;
    std::string creativeIdentifier;
    int64_t latencyMillis = 0;
    std::string requestId;  // of the backend request that returned the ad's floor price
    std::string adFloor;

    void UpdateRequestId(std::string newRequestId, std::string floor) {
        requestId = std::move(newRequestId);
        adFloor = std::move(floor);
    }
};

// The ads of one format, such as interstitials.
class IAdsElement {
public:
    virtual ~IAdsElement() = default;
    virtual AdElementType Type() const = 0;
    virtual bool IsReady() const = 0;
    // The last loaded ad. Null before the first.
    virtual const AdElementInfo* ElementInfo() const = 0;
    // Each call puts a new event id into the returned values.
    virtual Analytics::EventValues GetAdNeededAnalyticsParams(const std::string& placement) = 0;
    virtual std::vector<std::string> GetUnitIds() const = 0;

    // PreInit is called before the mediation starts, and may be called again just before Init. Init is called when the
    // mediation is ready.
    virtual void PreInit(bool isFloorEnabled, const AdsFloorLogicConfig& config) = 0;
    virtual void Init(IAdsInfoUpdateCallback& callback) = 0;
    virtual void OnApplicationLocaleChange(const std::string& languageCode) = 0;

    // Loads an ad. If that fails, tries again until an ad is loaded.
    virtual void Load() = 0;
    // Returns whether the reward of a rewarded ad was earned, or whether an interstitial was shown. Throws
    // std::logic_error for a banner.
    virtual Engine::Task<bool> ShowAsync(AdsShowPayload payload) = 0;
    virtual void Show(AdsShowPayload payload) = 0;
    // Only banners can be hidden.
    virtual void Hide() = 0;
};

}
