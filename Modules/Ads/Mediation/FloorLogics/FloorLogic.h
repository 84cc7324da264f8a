#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Modules/Ads/AdsFloorLogicConfig.h"
#include "Modules/Ads/Mediation/Networks.h"

namespace Velmora::Ads::Mediation::inline FloorLogics {

// The owner of a fullscreen ad. On AdElementRetryLoad, it loads the next ad, because one was shown or could not be
// shown. On AdElementLoadFailed, it repeats the load after a delay.
class IAdElementListener {
public:
    virtual ~IAdElementListener() = default;
    virtual const AdsShowPayload& GetPayload() const = 0;
    virtual void AdElementRetryLoad() = 0;
    virtual void AdElementLoadFailed() = 0;
    virtual void AdElementLoadCompleted() = 0;
};

struct FullscreenAdContext {
    Engine::Container& services;
    Networks& networks;
    AdElementType type;
    FloorType floorType;
    IAdElementListener& listener;
    const AdsFloorLogicConfig& config;
};

// Loads interstitials or rewarded ads, and chooses their floor price. There is a subclass for each FloorType.
class FloorLogic : protected Engine::ServiceUser {
public:
    using MaxAdInfo = Platform::MaxAdInfo;
    using MaxErrorInfo = Platform::MaxErrorInfo;

    explicit FloorLogic(const FullscreenAdContext& context);
    virtual ~FloorLogic() = default;

    // The ad unit whose ad is shown next. Empty if there is none.
    virtual std::string UnitId() const = 0;
    virtual std::vector<std::string> GetUnitIds() const;
    virtual std::string AdFloor() const { return {}; }
    virtual std::string GetAdFloorRequestId() const { return {}; }
    // If false, an ad is ready only if one was loaded since the last ad was shown. If true, the SDK alone decides.
    virtual bool IsIgnoreLoadingBlockFlow() const { return false; }
    virtual bool IsReportedToAnalytics(const MaxErrorInfo&) const { return true; }

    // Called when the ad SDKs have started, before the first load.
    virtual void Init() { m_networks.Initialize(m_type, false, {}); }
    virtual void Load() { LoadUnit(UnitId()); }
    virtual void OnApplicationLocaleChange(const std::string& /*languageCode*/) {}

    virtual void OnAdLoadedEvent(const std::string& /*adUnitId*/, const MaxAdInfo&) {}
    // Makes sure that the load is repeated.
    virtual void OnAdLoadFailedEvent(const MaxErrorInfo&) { m_listener.AdElementLoadFailed(); }
    virtual void OnAdDisplayedEvent(const std::string& /*adUnitId*/, const MaxAdInfo&) {}
    // The next ad is loaded when this task has ended.
    virtual Engine::Task<> OnAdHiddenEvent(std::string /*adUnitId*/, MaxAdInfo) { co_return; }

protected:
    bool IsRewarded() const { return m_type == AdElementType::Rewarded; }
    void LoadUnit(const std::string& adUnitId);
    void LoadAdWithFloor(const std::string& adUnitId, const std::string& floor);

    Networks& m_networks;
    const AdElementType m_type;
    const FloorType m_floorType;
    IAdElementListener& m_listener;
};

}
