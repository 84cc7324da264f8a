#pragma once

#include <optional>
#include <string>

#include "Engine/Tasks/Task.h"
#include "Modules/Ads/AdElementType.h"
#include "Modules/Ads/AdsFloorLogicConfig.h"
#include "Modules/Ads/AdsUnitIdsConfig.h"

namespace Velmora::Ads {

struct AdsElementsCompareConfig;

enum class AdsStates : int32_t {
    InitializingSDK,
    Initializing,
    Loading,
    // Only for FloorType::Levels: loading with the highest floor price, the second highest, or a lower one.
    LoadingFloorHigh,
    LoadingFloorMid,
    LoadingFloorNo,
    LoadedSuccess,
    LoadedFailed
};
ENUM_NAMES(AdsStates, InitializingSDK, Initializing, Loading, LoadingFloorHigh, LoadingFloorMid, LoadingFloorNo,
           LoadedSuccess, LoadedFailed)

struct AdsShowPayload {
    std::string placement;
    std::string levelId;  // `levelOrder` - 1, as text
    std::string levelType;
    int32_t levelOrder = 0;  // counted from 1
    // Set by IAdsService: "inter" or "reward". This is the kind of ad that the game requested. An interstitial may be
    // shown in place of a rewarded ad.
    std::string adPlacementType;

    AdsShowPayload AddPlacementType(std::string type) const {
        AdsShowPayload payload = *this;
        payload.adPlacementType = std::move(type);
        return payload;
    }
};

// Receives the revenue of loaded ads, in dollars for one impression.
class IAdsInfoUpdateCallback {
public:
    virtual ~IAdsInfoUpdateCallback() = default;
    virtual void OnEcpmReceived(double ecpm, AdElementType type, const std::string& networkName) = 0;
};

// Destroying the task of a Show function does not close the ad; only the result is lost.
class IAdsService {
public:
    virtual ~IAdsService() = default;

    virtual bool BannerReady() const = 0;
    virtual bool RewardedReady() const = 0;
    virtual bool InterReady() const = 0;
    virtual AdsStates RewardState() const = 0;
    virtual AdsStates InterState() const = 0;
    virtual AdsStates BannerState() const = 0;

    // Without a configuration, ads have no floor price.
    virtual void Init(std::optional<AdsFloorLogicConfig> floors = {}) = 0;
    virtual void SetCallback(IAdsInfoUpdateCallback& callback) = 0;
    virtual void SetAdvertisingSelectionConfig(AdsElementsCompareConfig config) = 0;
    // Returns false if the application knows none of these ad units.
    virtual bool RuntimeUpdateUnitIds(const AdsUnitIdsConfig& config) = 0;
    // `languageCode` has two letters, such as "en".
    virtual void NotifyApplicationLocaleChange(const std::string& languageCode) = 0;

    // True if the reward was earned, or if an interstitial was shown in place of the rewarded ad.
    virtual Engine::Task<bool> ShowRewardedVideoAsync(AdsShowPayload payload) = 0;
    // True if an ad was shown.
    virtual Engine::Task<bool> ShowInterstitialAsync(AdsShowPayload payload) = 0;
    virtual void ShowBanner() = 0;
    virtual void HideBanner() = 0;
};

}
