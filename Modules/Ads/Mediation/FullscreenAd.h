#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Frame/Frame.h"
#include "Engine/Tasks/TaskScope.h"
#include "Modules/Ads/AdUnitNameBuilder.h"
#include "Modules/Ads/AdsStatesService.h"
#include "Modules/Ads/IUnitsIdsProvider.h"
#include "Modules/Ads/Mediation/ElementAnalytics.h"

namespace Velmora::Ads::Mediation {

// What networks are told with an advertisement that is shown.
struct CustomData {
    std::string level_type;
    int32_t level_order = 0;
    std::string level_id;
    std::string placement;
    int32_t ad_display_id = 0;
    std::string ad_placement_type;
    std::string creative_identifier;
    int64_t latency = 0;
    RECORD(CustomData);
};
CustomData DescribeShow(const AdsShowPayload& payload, int32_t adEventId, const AdElementInfo& ad);

// The networks behind an adapter.
class Networks {
public:
    explicit Networks(Platform::FullscreenAdsSdk& sdk) : ads(sdk) {}
    virtual ~Networks() = default;

    Platform::FullscreenAdsSdk& ads;

    // Prepares one format. Without an optimiser there is nothing to do.
    virtual void Initialize(AdElementType, bool /*isOptimized*/, const OptimizedUnitIds&) {}
    // CustomData as text, and what else they want to know.
    virtual std::string CreateCustomData(const AdsShowPayload& payload, int32_t adEventId, const AdElementInfo& ad,
                                         const std::string& floorRequestId) const = 0;
};

// Whoever runs an element hears how its loads go, and starts the next one.
class IAdElementListener {
public:
    virtual ~IAdElementListener() = default;
    virtual const AdsShowPayload& GetPayload() const = 0;
    virtual void AdElementRetryLoad() = 0;
    virtual void AdElementLoadFailed() = 0;
    virtual void AdElementLoadCompleted() = 0;
};

// What an element is made from.
struct FullscreenAdContext {
    Engine::Container& services;
    Networks& networks;
    AdElementType type;
    IAdElementListener& listener;
    const AdsFloorLogicConfig& config;
};

// Loads and shows the advertisements of one format that fill the screen, in one way of finding prices.
class IAdElementInvoker {
public:
    virtual ~IAdElementInvoker() = default;
    virtual bool IsReady() const = 0;
    virtual const AdElementInfo* ElementInfo() const = 0;
    virtual void Init(IAdsInfoUpdateCallback& callback) = 0;
    virtual Analytics::EventValues GetAdNeededAnalyticsParams(const std::string& placement) = 0;
    virtual std::vector<std::string> GetUnitIds() const = 0;
    virtual void OnApplicationLocaleChange(const std::string& languageCode) = 0;
    virtual void Load() = 0;
    virtual void Show() = 0;
    virtual Engine::Task<bool> ShowAsync() = 0;
};

// There is none so far.
class NullAdElementInvoker : public IAdElementInvoker {
public:
    bool IsReady() const override { return false; }
    const AdElementInfo* ElementInfo() const override { return nullptr; }
    void Init(IAdsInfoUpdateCallback&) override {}
    Analytics::EventValues GetAdNeededAnalyticsParams(const std::string&) override { return {}; }
    std::vector<std::string> GetUnitIds() const override { return {}; }
    void OnApplicationLocaleChange(const std::string&) override {}
    void Load() override {}
    void Show() override {}
    Engine::Task<bool> ShowAsync() override { co_return false; }
};

// What all ways have in common, for interstitials and for those that bring a reward.
class FullscreenAd : public IAdElementInvoker, protected Engine::ServiceUser {
public:
    explicit FullscreenAd(const FullscreenAdContext& context);

    bool IsReady() const override;
    const AdElementInfo* ElementInfo() const override { return m_info ? &*m_info : nullptr; }
    void Init(IAdsInfoUpdateCallback& callback) override;
    Analytics::EventValues GetAdNeededAnalyticsParams(const std::string& placement) override;
    void OnApplicationLocaleChange(const std::string&) override {}
    void Load() override { LoadUnit(UnitId()); }
    void Show() override;
    Engine::Task<bool> ShowAsync() override;

protected:
    using MaxAdInfo = Platform::MaxAdInfo;
    using MaxErrorInfo = Platform::MaxErrorInfo;

    // Where it is loaded from.
    virtual std::string UnitId() const = 0;
    // Who has named the price, if anybody has.
    virtual std::string GetAdFloorRequestId() const { return {}; }
    // Whether it counts as ready as soon as the networks say so.
    virtual bool IsIgnoreLoadingBlockFlow() const { return false; }
    // Whether analytics hears of it.
    virtual bool IsReported(const MaxErrorInfo&) const { return true; }
    virtual void InternalInit() { m_networks.Initialize(m_type, false, {}); }

    virtual void OnAdLoadedEvent(const std::string& adUnitId, const MaxAdInfo& ad);
    // Whoever derives from this decides when it is loaded again.
    virtual void OnAdLoadFailedEvent(const std::string& adUnitId, const MaxErrorInfo& error);
    virtual void OnAdDisplayedEvent(const std::string&, const MaxAdInfo&);
    virtual void OnAdDisplayFailedEvent(const std::string& adUnitId, const MaxErrorInfo& error, const MaxAdInfo& ad);
    virtual void OnAdHiddenEvent(const std::string&, const MaxAdInfo&);

    void ReportFailedLoad(const std::string& adUnitId, const MaxErrorInfo& error);
    void EndShow() {
        m_isShowOver = true;
        m_afterLostShow.EndAll();
    }

    bool IsRewarded() const { return m_type == AdElementType::Rewarded; }
    AdElementType Type() const { return m_type; }
    void LoadUnit(const std::string& adUnitId);
    // The lowest price for what is loaded from there next.
    void SetFloor(const std::string& adUnitId, const std::string& floor);
    void UpdateRequestId(const std::string& requestId, const std::string& floor) {
        if (m_info) m_info->UpdateRequestId(requestId, floor);
    }
    IAdElementListener& Listener() const { return m_listener; }
    Networks& Network() const { return m_networks; }

private:
    void StartShow();
    Engine::Task<> LoadAfterLostShow();
    Platform::AdCallbacks& Callbacks() const { return IsRewarded() ? m_networks.ads.rewarded : m_networks.ads.interstitial; }

    Networks& m_networks;
    const AdElementType m_type;
    IAdElementListener& m_listener;
    AnalyticsEventIdProvider& m_eventIds = Get();
    AdElementsAnalytics& m_analytics = Get();
    IAdsInfoUpdateCallback* m_callback = nullptr;
    std::optional<AdElementInfo> m_info;
    bool m_isLoadingFlowFinished = false;  // since the last show
    bool m_isShowOver = false;
    bool m_isShowSuccess = false;
    int32_t m_showNumber = 0;
    Engine::TaskScope m_afterLostShow;
    std::vector<Engine::Subscription> m_listening;
};

}
