#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "Engine/Events/Signal.h"

namespace Platform {

// Names the waterfall, which is the ordered list of ad networks that the mediation asks for an ad.
struct MaxWaterfallInfo {
    std::string name;
    std::string testName;
};

// Data about an ad, from the mediation (MaxSdk).
struct MaxAdInfo {
    std::string adUnitIdentifier;
    std::string adFormat;
    std::string networkName;
    std::string networkPlacement;
    std::string placement;
    std::string creativeIdentifier;
    double revenue = 0;  // dollars for one impression
    std::string revenuePrecision;
    MaxWaterfallInfo waterfallInfo;
    int64_t latencyMillis = 0;
    std::string dspName;
};

struct MaxErrorInfo {
    static constexpr int32_t NoFill = 204;  // no network had an ad
    static constexpr int32_t AdLoadFailed = -5001;

    int32_t code = 0;
    std::string message;
    int32_t mediatedNetworkErrorCode = 0;
    std::string mediatedNetworkErrorMessage;
    std::string adLoadFailureInfo;
    MaxWaterfallInfo waterfallInfo;
    int64_t latencyMillis = 0;
};

// The events of one ad format, such as interstitials. They come on the main thread, with the id of the ad unit.
struct AdCallbacks {
    template <class... Infos>
    using AdEvent = Engine::Signal<const std::string&, const Infos&...>;

    AdEvent<MaxAdInfo> OnAdLoadedEvent;
    AdEvent<MaxErrorInfo> OnAdLoadFailedEvent;
    AdEvent<MaxAdInfo> OnAdDisplayedEvent;
    AdEvent<MaxErrorInfo, MaxAdInfo> OnAdDisplayFailedEvent;
    AdEvent<MaxAdInfo> OnAdHiddenEvent;
    AdEvent<MaxAdInfo> OnAdReceivedRewardEvent;
    AdEvent<MaxAdInfo> OnAdRevenuePaidEvent;
    // The game does not use the following events.
    AdEvent<MaxAdInfo> OnAdClickedEvent;
    AdEvent<MaxAdInfo> OnAdExpandedEvent;
    AdEvent<MaxAdInfo> OnAdCollapsedEvent;
};

// Loads and shows fullscreen ads.
class FullscreenAdsSdk {
public:
    virtual ~FullscreenAdsSdk() = default;

    AdCallbacks interstitial;
    AdCallbacks rewarded;

    virtual bool IsInterstitialReady(const std::string& adUnitId) const = 0;
    virtual bool IsRewardedAdReady(const std::string& adUnitId) const = 0;
    virtual void LoadInterstitial(const std::string& adUnitId) = 0;
    virtual void LoadRewardedAd(const std::string& adUnitId) = 0;
    virtual void ShowInterstitial(const std::string& adUnitId, const std::string& placement,
                                  const std::string& customData) = 0;
    virtual void ShowRewardedAd(const std::string& adUnitId, const std::string& placement,
                                const std::string& customData) = 0;
};

enum class MaxBannerPosition : int32_t { TopCenter = 1, BottomCenter = 7 };

// The answer of a pre-bid network (AmazonSdk.h). The game passes it to the mediation without reading it.
using PreBidAnswer = std::string;

// The mediation. It asks many networks for an ad and takes the one that pays most.
class MaxSdk : public FullscreenAdsSdk {
public:
    AdCallbacks banner;
    AdCallbacks mediumRectangle;
    Engine::Signal<> OnSdkInitializedEvent;

    virtual void SetUserId(const std::string& userId) = 0;
    virtual void SetHasUserConsent(bool hasConsent) = 0;
    virtual void SetExtraParameter(const std::string& key, const std::string& value) = 0;
    // `adUnitIds` must contain all ad units that will be used.
    virtual void InitializeSdk(const std::vector<std::string>& adUnitIds) = 0;
    virtual std::string CountryCode() const = 0;
    virtual bool IsTablet() const = 0;

    // Sets parameters for later loads from this ad unit.
    virtual void SetInterstitialExtraParameter(const std::string& adUnitId, const std::string& key,
                                               const std::string& value) = 0;
    virtual void SetRewardedAdExtraParameter(const std::string& adUnitId, const std::string& key,
                                             const std::string& value) = 0;
    virtual void SetInterstitialLocalExtraParameter(const std::string& adUnitId, const std::string& key,
                                                    const PreBidAnswer& value) = 0;
    virtual void SetRewardedAdLocalExtraParameter(const std::string& adUnitId, const std::string& key,
                                                  const PreBidAnswer& value) = 0;
    virtual void SetBannerLocalExtraParameter(const std::string& adUnitId, const std::string& key,
                                              const PreBidAnswer& value) = 0;

    // A banner loads new ads by itself.
    virtual void CreateBanner(const std::string& adUnitId, MaxBannerPosition position) = 0;
    virtual void SetBannerExtraParameter(const std::string& adUnitId, const std::string& key, const std::string& value) = 0;
    virtual void ShowBanner(const std::string& adUnitId) = 0;
    virtual void HideBanner(const std::string& adUnitId) = 0;

    // For testers. Shows the requests to each network and their answers.
    virtual void ShowMediationDebugger() = 0;
};

}
