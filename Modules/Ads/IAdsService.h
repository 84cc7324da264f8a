#pragma once

#include <optional>
#include <string>

#include "Engine/Tasks/Task.h"
#include "Modules/Ads/AdElementType.h"
#include "Modules/Ads/AdsFloorLogicConfig.h"
#include "Modules/Ads/AdsUnitIdsConfig.h"

namespace Velmora::Ads {

struct AdsElementsCompareConfig;

// How far an advertisement of one format is.
enum class AdsStates : int32_t {
    InitializingSDK,
    Initializing,
    Loading,
    // One that is to pay much, something, or anything.
    LoadingFloorHigh,
    LoadingFloorMid,
    LoadingFloorNo,
    LoadedSuccess,
    LoadedFailed
};
ENUM_NAMES(AdsStates, InitializingSDK, Initializing, Loading, LoadingFloorHigh, LoadingFloorMid, LoadingFloorNo,
           LoadedSuccess, LoadedFailed)

// What is told of an advertisement that is shown.
struct AdsShowPayload {
    std::string placement;
    std::string levelId;  // counted from 0
    std::string levelType;
    int32_t levelOrder = 0;       // counted from 1
    std::string adPlacementType;  // "inter" or "reward", whatever was asked for; the service fills it

    AdsShowPayload AddPlacementType(std::string type) const {
        AdsShowPayload payload = *this;
        payload.adPlacementType = std::move(type);
        return payload;
    }
};

// Hears what an advertisement that was loaded is worth, in dollars for a showing.
class IAdsInfoUpdateCallback {
public:
    virtual ~IAdsInfoUpdateCallback() = default;
    virtual void OnEcpmReceived(double ecpm, AdElementType type, const std::string& networkName) = 0;
};

// The one way to advertisements. Whoever leaves one of its tasks no longer hears how the advertisement ended.
class IAdsService {
public:
    virtual ~IAdsService() = default;

    virtual bool BannerReady() const = 0;
    virtual bool RewardedReady() const = 0;
    virtual bool InterReady() const = 0;
    virtual AdsStates RewardState() const = 0;
    virtual AdsStates InterState() const = 0;
    virtual AdsStates BannerState() const = 0;

    // Without a configuration, advertisements are loaded whatever they pay.
    virtual void Init(std::optional<AdsFloorLogicConfig> floors = {}) = 0;
    virtual void SetCallback(IAdsInfoUpdateCallback& callback) = 0;
    virtual void SetAdvertisingSelectionConfig(AdsElementsCompareConfig config) = 0;
    // Whether any of these ids is used from now on.
    virtual bool RuntimeUpdateUnitIds(const AdsUnitIdsConfig& config) = 0;
    // With two letters, such as "en".
    virtual void NotifyApplicationLocaleChange(const std::string& languageCode) = 0;

    // True if the reward was earned.
    virtual Engine::Task<bool> ShowRewardedVideoAsync(AdsShowPayload payload) = 0;
    // True if one was shown.
    virtual Engine::Task<bool> ShowInterstitialAsync(AdsShowPayload payload) = 0;
    virtual void ShowBanner() = 0;
    virtual void HideBanner() = 0;
};

}
