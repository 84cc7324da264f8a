/*
 * Holds what ads services have in common, and the class that starts the ads system. A derived
 * class supplies InternalInit and calls OnInitComplete. The loading states come from
 * AdsStatesService, readiness comes from the elements themselves, and the choice of ad is left to
 * AdsElementsComparer. The service is also an info callback itself and passes revenue news on to
 * the one set from outside.
 */
#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Events/DisposableAction.h"
#include "Modules/Ads/AdsAnalyticsTracker.h"
#include "Modules/Ads/AdsElementsComparer.h"
#include "Modules/Ads/AdsStatesService.h"
#include "Modules/Ads/DependedNetworks.h"
#include "Modules/Ads/IUnitsIdsProvider.h"
#include "Modules/Ads/MarketingEventsSystem.h"
#include "Modules/Lifecycle/ApplicationEventsInvoker.h"

namespace Velmora::Ads {

// Settings of AdsElementsComparer until SetAdvertisingSelectionConfig is called.
struct AdsSettings {
    // With all three false a rewarded request gets the rewarded element, ready or not, and no
    // selection event is sent.
    bool defaultSelectActiveAds = false;
    bool defaultSelectProfitable = false;
    bool defaultShowSelectAnalytics = false;
    RECORD(AdsSettings);
};

// Needs a registered IAdsElement for each ad format.
class BaseAdsService : public IAdsService, protected Engine::ServiceUser, IAdsInfoUpdateCallback {
public:
    BaseAdsService(Engine::Container& services, const AdsSettings& settings);

    bool BannerReady() const override { return m_banner.IsReady(); }
    bool RewardedReady() const override { return m_rewarded.IsReady(); }
    bool InterReady() const override { return m_interstitial.IsReady(); }
    AdsStates RewardState() const override { return m_states.RewardState(); }
    AdsStates InterState() const override { return m_states.InterState(); }
    AdsStates BannerState() const override { return m_states.BannerState(); }

    void Init(std::optional<AdsFloorLogicConfig> floors = {}) override;
    // The callback is not owned, so it must outlive its use here or be replaced by a later call
    // before it goes.
    void SetCallback(IAdsInfoUpdateCallback& callback) override { m_callback = &callback; }
    // Replaces the constructor's rules completely, including isExcludeNetworksLogicActive, which
    // is false unless the caller sets it.
    void SetAdvertisingSelectionConfig(AdsElementsCompareConfig config) override {
        m_comparer.UpdateConfig(std::move(config));
    }
    bool RuntimeUpdateUnitIds(const AdsUnitIdsConfig& config) override { return Get<IUnitsIdsProvider>().TryApply(config); }
    void NotifyApplicationLocaleChange(const std::string& languageCode) override;

    Engine::Task<bool> ShowRewardedVideoAsync(AdsShowPayload payload) override;
    Engine::Task<bool> ShowInterstitialAsync(AdsShowPayload payload) override;
    void ShowBanner() override;
    void HideBanner() override;

protected:
    virtual void InternalInit() = 0;
    // Derived classes call this when the networks are ready. Starts to load ads of all formats.
    void OnInitComplete();

    IAdsElement& Interstitial() const { return m_interstitial; }
    IAdsElement& Rewarded() const { return m_rewarded; }
    IAdsElement& Banner() const { return m_banner; }
    // Returned without const, so a derived class can adjust the settings that Init has stored.
    AdsFloorLogicConfig& FloorLogicConfig() { return m_floorLogicConfig; }
    AdsStatesService& States() const { return m_states; }
    // Forwards to the callback that was passed to SetCallback. Does nothing while there is none.
    IAdsInfoUpdateCallback& Callback() { return *this; }

private:
    void OnEcpmReceived(double ecpm, AdElementType type, const std::string& networkName) override {
        if (m_callback) m_callback->OnEcpmReceived(ecpm, type, networkName);
    }
    IAdsElement& FindElement(AdElementType type) const;
    Engine::Task<bool> Show(IAdsElement& element, AdsShowPayload payload);

    // The interstitial and rewarded references must be declared before m_comparer: members are
    // initialized in the order of their declaration, and the comparer is built from these two.
    IAdsElement& m_interstitial;
    IAdsElement& m_rewarded;
    IAdsElement& m_banner;
    AdsStatesService& m_states = Get();
    AdsElementsComparer m_comparer;
    // Null until SetCallback is called; news that arrives earlier is dropped, not kept for later.
    IAdsInfoUpdateCallback* m_callback = nullptr;
    AdsFloorLogicConfig m_floorLogicConfig;
    bool m_isBannerActive = false;
    Engine::Subscription m_followingSessions;
};

// Gives the game one call that starts the ads service and the event services around it.
class AdsInitializingService : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    // The ads service comes first and is the one part that takes the floor settings; marketing
    // events and event ids follow.
    void Init(std::optional<AdsFloorLogicConfig> floors = {}) {
        Get<BaseAdsService>().Init(std::move(floors));
        Get<BaseMarketingEventsSystem>().Init();
        Get<AnalyticsEventIdProvider>().Init();
    }
};

}
