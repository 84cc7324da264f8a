#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Frame/Frame.h"
#include "Game/Services/Foundation/Configuration/EcpmProvider.h"
#include "Game/Services/Foundation/Configuration/RemoteConfigUpdateSource.h"
#include "Game/Services/Foundation/Configuration/Sections/Ads.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Foundation/Time/InactivityService.h"
#include "Game/Services/Trade/Ads/AdsAnalytics.h"
#include "Game/Services/Trade/Ads/Policies/IAdaptiveAdsPolicyService.h"
#include "Game/Services/Trade/Ads/Policies/WelcomeAdTracker.h"
#include "Modules/Ads/BannerSuppressionService.h"
#include "Platform/Ads/MaxSdk.h"

namespace Game::Services::Ads {

// Shows ads if the rules of the game allow it. Rewarded ads follow no rules here: the screens that offer them check the
// daily limits.
class GameplayAdsServiceProvider : public IAdsServiceProvider,
                                   public IAdsAvailabilityService,
                                   public IAdsFailureReporter,
                                   public IAdsDebugService,
                                   public Configuration::IRemoteConfigUpdateHandler,
                                   Velmora::Ads::IAdsInfoUpdateCallback,
                                   Engine::ServiceUser {
public:
    GameplayAdsServiceProvider(Engine::Container& services, IAdsService& ads) : ServiceUser(services), m_ads(ads) {}

    bool BannerReady() const override { return !IsBannerBlocked() && m_ads.BannerReady(); }
    bool RewardedReady() const override { return m_ads.RewardedReady(); }
    bool InterReady() const override { return m_ads.InterReady(); }
    Velmora::Ads::AdsStates RewardState() const override { return m_ads.RewardState(); }
    Velmora::Ads::AdsStates InterState() const override { return m_ads.InterState(); }
    Velmora::Ads::AdsStates BannerState() const override { return m_ads.BannerState(); }

    // Call it once, after `ads` was started. The argument is not used.
    void Init(std::optional<Velmora::Ads::AdsFloorLogicConfig> = {}) override;
    void SetCallback(Velmora::Ads::IAdsInfoUpdateCallback& callback) override { m_ads.SetCallback(callback); }
    void SetAdvertisingSelectionConfig(Velmora::Ads::AdsElementsCompareConfig config) override;
    bool RuntimeUpdateUnitIds(const Velmora::Ads::AdsUnitIdsConfig& config) override {
        return m_ads.RuntimeUpdateUnitIds(config);
    }
    void NotifyApplicationLocaleChange(const std::string& languageCode) override {
        m_ads.NotifyApplicationLocaleChange(languageCode);
    }

    Engine::Task<bool> ShowRewardedVideoAsync(AdsShowPayload payload) override;
    Engine::Task<bool> ShowInterstitialAsync(AdsShowPayload payload) override;
    void ShowBanner() override { RequestBanner(true); }
    void HideBanner() override { RequestBanner(false); }

    bool IsInterHasAnyBlockers(const AdsShowPayload& payload, bool isWelcome) override;
    void SendAdsShowFailedEvent(const AdsShowPayload& payload, AdType type, const std::string& reason) override;

    void SetInterstitialState(bool isActive) override { m_isInterstitialActive = isActive; }
    void SetRewardedState(bool isActive) override { m_isRewardedActive = isActive; }
    void SetBannerState(bool isActive) override;

    void OnConfigUpdated(Configuration::ConfigUpdateResult result) override;

private:
    void OnEcpmReceived(double ecpm, Velmora::Ads::AdElementType type, const std::string& networkName) override;

    const char* FindBlocker(bool isWelcome) const;
    Engine::Task<bool> ShowUntilHidden(AdsShowPayload payload);
    Engine::DisposableAction PauseInactivity(const AdsShowPayload& payload);

    bool IsBannerBlocked() const;
    void RequestBanner(bool isRequested);
    void UpdateBanner();
    double SecondsSince(Engine::UtcTime time) const;
    Engine::UtcTime Now() const { return Get<Engine::Frame>().Clock().UtcNow(); }
    int32_t LevelNumber() const { return m_userData.LevelNumber(); }

    IAdsService& m_ads;
    const Saves::UserDataService& m_userData = Get<Saves::UserDataService>();
    const Velmora::Ads::BannerSuppressionService& m_suppression = Get<Velmora::Ads::BannerSuppressionService>();
    WelcomeAdTracker& m_welcome = Get();
    Time::InactivityService& m_inactivity = Get();
    Velmora::Logging::IGlobalLogger& m_logger = Get();

    bool m_isInterstitialActive = true;
    bool m_isRewardedActive = true;
    bool m_isBannerActive = true;
    bool m_isBannerRequested = false;
    // The time when the last ad ended or failed, or the time of Init if there was none.
    Engine::UtcTime m_lastAdShowTime;
    std::optional<Engine::UtcTime> m_lastRewardedShowTime;

    bool m_isInitialized = false;
    Engine::Subscription m_suppressionChanges;
    Engine::Subscription m_localeChanges;
};

}
