#include "Game/Services/Trade/Ads/GameplayAdsServiceProvider.h"

#include "Engine/Tasks/Together.h"
#include "Engine/Text/Texts.h"
#include "Game/Services/Content/Localization/LocaleCodes.h"
#include "Game/Services/Foundation/Configuration/Sections/Ads.h"
#include "Game/Services/Foundation/Configuration/Sections/Content.h"
#include "Game/Services/Foundation/Configuration/Sections/Economy.h"
#include "Game/Services/Foundation/Saves/Records/Shop.h"
#include "Modules/Ads/AdsElementsCompareConfig.h"
#include "Modules/Lifecycle/ApplicationEventsInvoker.h"

namespace Game::Services::Ads {

using Velmora::Ads::AdsStates;
using Velmora::Lifecycle::ApplicationEventsInvoker;

static constexpr const char* Tag = "GameplayAdsServiceProvider";
// In seconds. LongestWait is the limit until an interstitial appears. It is also the limit until the ads service reports
// that the ad was closed, after the player has returned to the game.
static constexpr double LongestWait = 30, LongestInterstitial = 180;

void GameplayAdsServiceProvider::Init(std::optional<Velmora::Ads::AdsFloorLogicConfig>) {
    m_lastAdShowTime = Now();
    m_ads.SetCallback(*this);
    m_isInitialized = true;
    m_suppressionChanges =
        Get<Velmora::Ads::BannerSuppressionService>().SuppressionChanged.Subscribe([this] { UpdateBanner(); });
    auto& texts = Get<Engine::Texts>();
    m_localeChanges = texts.changed.Subscribe(
        [this, &texts] { NotifyApplicationLocaleChange(Localization::LocaleCodes::ToIso639Set1(texts.Locale())); });
}

void GameplayAdsServiceProvider::SetAdvertisingSelectionConfig(Velmora::Ads::AdsElementsCompareConfig config) {
    m_ads.SetAdvertisingSelectionConfig(std::move(config));
}

void GameplayAdsServiceProvider::OnEcpmReceived(double ecpm, Velmora::Ads::AdElementType type, const std::string& network) {
    Get<Configuration::EcpmProvider>().HandleEcpmReceived(type, ecpm, network);
}

// ---- Interstitials

double GameplayAdsServiceProvider::SecondsSince(Engine::UtcTime time) const {
    return std::chrono::duration<double>(Now() - time).count();
}

const char* GameplayAdsServiceProvider::FindBlocker(bool isWelcome) const {
    if (m_userData.Data<Saves::ShopData>().adsRemoved) return AdFailReasons::AdsRemoved;
    const GeneralInterPolicy policy = Get<Switched<IAdaptiveAdsPolicyService>>()->ResolveGeneralInterPolicy();
    if (LevelNumber() < policy.interStart) return AdFailReasons::MinCondition;
    if (m_lastRewardedShowTime && SecondsSince(*m_lastRewardedShowTime) < policy.interRewardedCooldown) {
        return AdFailReasons::CooldownRvInter;
    }
    if (SecondsSince(m_lastAdShowTime) < (isWelcome ? policy.interWelcomeCooldown : policy.interCooldown)) {
        return isWelcome ? AdFailReasons::WelcomeCooldown : AdFailReasons::Cooldown;
    }
    return m_ads.InterReady() ? nullptr : AdFailReasons::ModuleNotReady;
}

bool GameplayAdsServiceProvider::IsInterHasAnyBlockers(const AdsShowPayload& payload, bool isWelcome) {
    if (!m_isInterstitialActive) return true;
    const char* blocker = FindBlocker(isWelcome);
    if (blocker) SendAdsShowFailedEvent(payload, AdType::Interstitial, blocker);
    return blocker != nullptr;
}

Engine::Task<bool> GameplayAdsServiceProvider::ShowInterstitialAsync(AdsShowPayload payload) {
    const bool isWelcome = m_welcome.IsWelcomeAd(payload.placement);
    if (isWelcome) m_welcome.SetWelcomeAdRequested();
    if (IsInterHasAnyBlockers(payload, isWelcome)) {
        m_logger.Debug("{0} Interstitial blocked, placement={1}", Tag, payload.placement);
        co_return false;
    }
    const bool wasShown = co_await ShowUntilHidden(payload);
    if (!wasShown) SendAdsShowFailedEvent(payload, AdType::Interstitial, AdFailReasons::NoFill);
    co_return wasShown;
}

namespace {

// Finds out how an interstitial ended even if the ads service never reports it.
class InterstitialSession : public Velmora::Lifecycle::IApplicationEventsListener {
public:
    InterstitialSession(Platform::MaxSdk& mediation, ApplicationEventsInvoker& events, Engine::Frame& frame,
                        Velmora::Logging::ILogger& logger)
        : m_frame(frame), m_logger(logger),
          m_displayed(mediation.interstitial.OnAdDisplayedEvent.Subscribe([this](const auto&, const auto&) {
              m_wasDisplayed = true;
              EndIn(LongestInterstitial);
          })),
          m_hidden(mediation.interstitial.OnAdHiddenEvent.Subscribe([this](const auto&, const auto&) {
              m_wasHidden = true;
              m_over.SetValue();
          })),
          m_listening(events.AddListener(*this, Velmora::Lifecycle::ListenerPriorityLevel::Normal)) {}

    Engine::Task<> WaitUntilOver() {
        Engine::Task<> limit = WaitAsLongAsAllowed();
        Engine::Task<> over = WaitForEvent();
        co_await Engine::FirstOf(over, limit);
    }

    bool WasHidden() const { return m_wasHidden; }
    void LogEnd() const {
        if (m_wasHidden) {
            m_logger.Debug("{0} Interstitial unblocked via OnAdHiddenEvent", Tag);
        } else if (m_wasDisplayed) {
            m_logger.Warning("{0} Interstitial cancelled during viewing - unexpected", Tag);
        } else {
            m_logger.Warning("{0} Interstitial cancelled before display - minimized before show or SDK timeout", Tag);
        }
    }

private:
    Engine::Task<> OnFocus(bool hasFocus) override {
        if (!hasFocus) co_return;
        EndIn(LongestWait);
        // If the player returns to the game before the ad has appeared, the ad may never appear. This may destroy the
        // session, so it comes last.
        if (!m_wasDisplayed) m_over.SetValue();
    }
    Engine::Task<> WaitForEvent() { co_await m_over.Wait(); }
    Engine::Task<> WaitAsLongAsAllowed() {
        co_await m_frame.Until([this] { return Now() >= m_end; });
    }
    // Replaces the current limit.
    void EndIn(double seconds) { m_end = Now() + seconds; }
    double Now() const { return m_frame.Time(Engine::TimeKind::Real); }

    Engine::Frame& m_frame;
    Velmora::Logging::ILogger& m_logger;
    double m_end = Now() + LongestWait;
    bool m_wasDisplayed = false;
    bool m_wasHidden = false;
    Engine::TaskSource<> m_over;
    Engine::Subscription m_displayed;
    Engine::Subscription m_hidden;
    Engine::Subscription m_listening;
};

}

Engine::Task<bool> GameplayAdsServiceProvider::ShowUntilHidden(AdsShowPayload payload) {
    InterstitialSession session(Get<Platform::MaxSdk>(), Get<ApplicationEventsInvoker>(), Get<Engine::Frame>(), m_logger);
    const auto paused = PauseInactivity(payload);
    const Engine::DisposableAction ended([this] { m_lastAdShowTime = Now(); });
    Engine::Task<bool> show = m_ads.ShowInterstitialAsync(std::move(payload));
    Engine::Task<> over = session.WaitUntilOver();
    co_await Engine::FirstOf(show, over);
    if (show.IsDone() && show.Status() != Engine::TaskStatus::Cancelled) co_return show.Take();
    session.LogEnd();
    co_return session.WasHidden();
}

// ---- Rewarded ads

Engine::DisposableAction GameplayAdsServiceProvider::PauseInactivity(const AdsShowPayload& payload) {
    m_inactivity.Pause(payload.adPlacementType);
    return Engine::DisposableAction([this, source = payload.adPlacementType] { m_inactivity.Resume(source); });
}

Engine::Task<bool> GameplayAdsServiceProvider::ShowRewardedVideoAsync(AdsShowPayload payload) {
    bool isEarned = true;
    if (m_isRewardedActive) {
        const auto paused = PauseInactivity(payload);
        isEarned = co_await m_ads.ShowRewardedVideoAsync(payload);
    }
    m_lastAdShowTime = Now();
    m_lastRewardedShowTime = m_lastAdShowTime;
    if (!isEarned) SendAdsShowFailedEvent(payload, AdType::Rewarded, AdFailReasons::NoFill);
    co_return isEarned;
}

// ---- The banner

bool GameplayAdsServiceProvider::IsBannerBlocked() const {
    return m_userData.Data<Saves::ShopData>().adsRemoved || !m_isBannerActive || m_suppression.IsSuppressed() ||
           LevelNumber() < Get<Configuration::AdsConfigs>().bannerStart;
}

void GameplayAdsServiceProvider::UpdateBanner() {
    if (m_isBannerRequested && BannerReady()) {
        m_ads.ShowBanner();
    } else {
        m_ads.HideBanner();
    }
}

void GameplayAdsServiceProvider::RequestBanner(bool isRequested) {
    m_isBannerRequested = isRequested;
    UpdateBanner();
}

void GameplayAdsServiceProvider::SetBannerState(bool isActive) {
    m_isBannerActive = isActive;
    RequestBanner(isActive);
}

void GameplayAdsServiceProvider::OnConfigUpdated(Configuration::ConfigUpdateResult result) {
    if (m_isInitialized && result == Configuration::ConfigUpdateResult::Success) RequestBanner(true);
}

// ---- Events about failures

// In the order of AdsStates.
static constexpr const char* AdFailDetails[] = {"initializingSDK",    "initializing",      "loading",
                                                "loading_floor-high", "loading_floor-mid", "loading_floor-no",
                                                "loaded_success",     "loaded_failed"};

void GameplayAdsServiceProvider::SendAdsShowFailedEvent(const AdsShowPayload& payload, AdType type,
                                                        const std::string& reason) {
    const AdsStates state = type == AdType::Rewarded ? m_ads.RewardState() : m_ads.InterState();
    Get<AdsAnalytics>().SendShowAdsFailedEvent({.adType = type,
                                                .placementName = payload.placement,
                                                .levelOrder = std::to_string(payload.levelOrder),
                                                .levelId = payload.levelId,
                                                .failReason = reason,
                                                .failDetails = AdFailDetails[static_cast<size_t>(state)]});
}

}
