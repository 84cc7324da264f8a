#include "Game/Services/Trade/Ads/AdsBreakService.h"

#include "Game/Services/Foundation/Configuration/Sections/Ads.h"
#include "Game/Services/Foundation/Time/InactivityService.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Game/Services/Trade/Ads/AdsAnalytics.h"
#include "Modules/Ads/BannerSuppressionService.h"
#include "Modules/Input/BlockableInput.h"
#include "Modules/Memory/MemoryContextRoot.h"
#include "Modules/Windows/IWindowsVariantResolver.h"
#include "Modules/Windows/WindowsService.h"

namespace Game::Services::Ads {

static constexpr double AdsBreakInterDelay = 0.4;  // seconds between the popup that announces the ad and the ad itself

const Configuration::AdsBreakConfigs& AdsBreakService::Config() const { return Get<Configuration::AdsBreakConfigs>(); }

Engine::UtcTime AdsBreakService::Now() const { return Get<Engine::Frame>().Clock().UtcNow(); }

// ---- Rules

bool AdsBreakService::IsSwitchedOn(AdBreakTriggerType trigger) const {
    switch (trigger) {
        case AdBreakTriggerType::RestoreStock:
            return Config().triggerRestartStock;
        case AdBreakTriggerType::MovesMade:
            return Config().triggerMove;
        case AdBreakTriggerType::CategoryComplete:
            return Config().triggerCategory;
    }
    return true;
}

bool AdsBreakService::Refuse(const AdBreakPayload& payload, const char* reason) {
    Get<IAdsFailureReporter>().SendAdsShowFailedEvent(payload, AdType::Interstitial, reason);
    return false;
}

bool AdsBreakService::CanShowAdBreak(AdBreakTriggerType trigger, const AdBreakPayload& payload) {
    const auto& availability = Get<AdsBreakAvailabilityService>();
    if (m_isInProgress || !availability.IsAvailable() || !IsSwitchedOn(trigger)) return false;
    if (!availability.IsMinimumLevelReached()) return Refuse(payload, AdFailReasons::MinConditionAdBreak);

    const auto timeOut =
        std::chrono::seconds(Get<Switched<IAdaptiveAdsPolicyService>>()->ResolveAdsBreakPolicy().timeOutSec);
    if (m_lastAdShowTime && Now() - *m_lastAdShowTime < timeOut) return Refuse(payload, AdFailReasons::CooldownAdBreak);
    if (Get<IAdsAvailabilityService>().IsInterHasAnyBlockers(payload, false)) return false;

    const int32_t leastPercent = Config().minRemainingStepsPercent;
    if (leastPercent >= 1 && payload.levelRemainingStepsPercent < leastPercent) {
        return Refuse(payload, AdFailReasons::MinStepsLeftAdBreak);
    }
    return !IsInterLimitReached(payload) || Refuse(payload, AdFailReasons::MaxInterLimitAdBreak);
}

bool AdsBreakService::IsInterLimitReached(const AdBreakPayload& payload) {
    if (std::exchange(m_currentLevelOrder, payload.levelOrder) != payload.levelOrder) m_currentLevelIntersCount = 0;
    const auto policy = Get<Switched<IAdaptiveAdsPolicyService>>()->ResolveAdsBreakPolicy();
    const auto limit = std::ranges::find(policy.adsLevelDifficulties, static_cast<int32_t>(payload.levelDifficulty),
                                         &Configuration::AdsLevelDifficultyData::levelDifficulty);
    return limit != policy.adsLevelDifficulties.end() && m_currentLevelIntersCount >= limit->intersCount;
}

// ---- Showing the ad

Engine::Task<bool> AdsBreakService::TryShowAdBreak(AdBreakTriggerType trigger, AdBreakPayload payload) {
    if (!CanShowAdBreak(trigger, payload)) co_return false;
    m_isInProgress = true;
    const Engine::DisposableAction ended([this] { m_isInProgress = false; });
    Engine::Task<bool> adBreak = ShowAdBreak(trigger, std::move(payload));
    if (co_await adBreak.Settled() == Engine::TaskStatus::Succeeded) co_return adBreak.Take();
    if (adBreak.Error()) {
        Get<Velmora::Logging::IGlobalLogger>().Error(adBreak.Error(), "[AdsBreakService] The ad break has failed");
    }
    co_return false;
}

Engine::Task<bool> AdsBreakService::ShowAdBreak(AdBreakTriggerType trigger, AdsShowPayload payload) {
    auto& windows = Get<Velmora::Windows::WindowsService>();
    auto& input = Get<Velmora::Input::BlockableInput>();
    auto& frame = Get<Engine::Frame>();
    auto& inactivity = Get<Time::InactivityService>();
    if (!m_memory.MemoryContext().IsValid()) {
        m_memory = Get<Velmora::Memory::MemoryContextRoot>().MemoryContext().CreateChildContextSource();
    }

    const auto noBanner = Get<Velmora::Ads::BannerSuppressionService>().SuppressBanner("AdsBreakService");
    inactivity.Pause(std::string(Engine::NameOf(trigger)));
    const Engine::DisposableAction resumed(
        [&inactivity, source = std::string(Engine::NameOf(trigger))] { inactivity.Resume(source); });

    co_await input.WithBlockUI(Get<IAdsBreakDelay>().WaitBeforeAdBreak());
    const auto id = Get<Velmora::Windows::IWindowsVariantResolver>().Resolve(Windows::GameWindowsNames::AdBreak);
    auto popup = co_await input.WithBlockUI(windows.ShowAsync(id, m_memory));
    // Closes the popup even if the player leaves the level during the ad break.
    const Engine::DisposableAction closed([&windows, popup] { windows.CloseInBackground(popup); });

    co_await frame.Seconds(AdsBreakInterDelay);
    Engine::Task<bool> show = Get<IAdsServiceProvider>().ShowInterstitialAsync(std::move(payload));
    co_await show.Settled();
    ++m_currentLevelIntersCount;
    m_lastAdShowTime = Now();

    co_await popup.CloseAsync();
    co_return show.Take();
}

}
