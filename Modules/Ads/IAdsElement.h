#pragma once

#include "Modules/Ads/IAdsService.h"
#include "Modules/Analytics/EventParams.h"

namespace Velmora::Ads {

// An advertisement that was loaded.
struct AdElementInfo {
    double revenue = 0;  // for one showing, in `currency`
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
    // The lowest price that was asked for, and who has named it.
    std::string requestId;
    std::string adFloor;

    void UpdateRequestId(std::string newRequestId, std::string floor) {
        requestId = std::move(newRequestId);
        adFloor = std::move(floor);
    }
};

// The advertisements of one format: there is one at a time, and after it the next is loaded.
class IAdsElement {
public:
    virtual ~IAdsElement() = default;
    virtual AdElementType Type() const = 0;
    virtual bool IsReady() const = 0;
    // Of the last one that was loaded; null before the first.
    virtual const AdElementInfo* ElementInfo() const = 0;
    // What is told when the game wants one. Each call counts.
    virtual Analytics::EventValues GetAdNeededAnalyticsParams(const std::string& placement) = 0;
    // Every place that it may use.
    virtual std::vector<std::string> GetUnitIds() const = 0;

    // Before the networks are started, and when they have.
    virtual void PreInit(bool isFloorEnabled, const AdsFloorLogicConfig& config) = 0;
    virtual void Init(IAdsInfoUpdateCallback& callback) = 0;
    virtual void OnApplicationLocaleChange(const std::string& languageCode) = 0;

    // Goes on by itself until there is one.
    virtual void Load() = 0;
    // For a reward: whether it was earned. Otherwise whether it was shown.
    virtual Engine::Task<bool> ShowAsync(AdsShowPayload payload) = 0;
    virtual void Show(AdsShowPayload payload) = 0;
    virtual void Hide() = 0;
};

}
