#pragma once

#include "Engine/Frame/Frame.h"
#include "Engine/Tasks/TaskScope.h"
#include "Modules/Ads/Mediation/ElementAnalytics.h"
#include "Modules/Ads/Mediation/FloorLogics/FloorLogic.h"

namespace Velmora::Ads::Mediation {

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

// FullscreenAdapter uses this class until PreInit has created a FullscreenAd.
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

// The ads of one format: interstitials or rewarded ads.
class FullscreenAd : public IAdElementInvoker, Engine::ServiceUser {
public:
    FullscreenAd(const FullscreenAdContext& context, std::unique_ptr<FloorLogic> floor);

    bool IsReady() const override;
    const AdElementInfo* ElementInfo() const override { return m_info ? &*m_info : nullptr; }
    void Init(IAdsInfoUpdateCallback& callback) override;
    Analytics::EventValues GetAdNeededAnalyticsParams(const std::string& placement) override;
    std::vector<std::string> GetUnitIds() const override { return m_floor->GetUnitIds(); }
    void OnApplicationLocaleChange(const std::string& languageCode) override {
        m_floor->OnApplicationLocaleChange(languageCode);
    }
    void Load() override { m_floor->Load(); }
    void Show() override;
    Engine::Task<bool> ShowAsync() override;

private:
    using MaxAdInfo = Platform::MaxAdInfo;
    using MaxErrorInfo = Platform::MaxErrorInfo;

    void OnAdLoadedEvent(const std::string& adUnitId, const MaxAdInfo& ad);
    void OnAdLoadFailedEvent(const std::string& adUnitId, const MaxErrorInfo& error);
    void OnAdDisplayedEvent(const std::string& adUnitId, const MaxAdInfo& ad);
    void OnAdDisplayFailedEvent(const std::string& adUnitId, const MaxErrorInfo& error, const MaxAdInfo& ad);
    void OnAdHiddenEvent(const std::string& adUnitId, const MaxAdInfo& ad);

    void StartShow();
    void EndShow();
    Engine::Task<> LoadAfterLostShow();
    Engine::Task<> LoadNext(std::string shownUnitId, MaxAdInfo shown);

    bool IsRewarded() const { return m_type == AdElementType::Rewarded; }

    Networks& m_networks;
    const AdElementType m_type;
    IAdElementListener& m_listener;
    const std::unique_ptr<FloorLogic> m_floor;
    AnalyticsEventIdProvider& m_eventIds = Get();
    AdElementsAnalytics& m_analytics = Get();
    IAdsInfoUpdateCallback* m_callback = nullptr;
    std::optional<AdElementInfo> m_info;
    bool m_isLoadingFlowFinished = false;  // an ad was loaded since the last one was shown
    bool m_isShowOver = false;
    bool m_isShowSuccess = false;
    int32_t m_showNumber = 0;
    Engine::TaskScope m_afterLostShow;
    Engine::TaskScope m_loadingNext;
    std::vector<Engine::Subscription> m_listening;
};

}
