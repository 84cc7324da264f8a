/*
 * Starts the ads and shows them on request. Init stores the floor settings and hands control to
 * the derived class, which calls OnInitComplete to load the three formats. A rewarded request goes
 * through m_comparer first, so an interstitial may take its place; both kinds of request then
 * share Show, which sends the analytics event and marks the session while the ad runs.
 */
#include "Modules/Ads/BaseAdsService.h"

#include <algorithm>
#include <stdexcept>

namespace Velmora::Ads {

RECORD_MEMBERS(AdsSettings, "Velmora.Ads.AdsSettings", defaultSelectActiveAds, defaultSelectProfitable,
               defaultShowSelectAnalytics)

static constexpr const char* AdPlacementTypeInter = "inter";
static constexpr const char* AdPlacementTypeReward = "reward";

// With an empty excludedNetworks the active exclusion still covers Facebook and Meta, so by
// default their revenue is not compared.
BaseAdsService::BaseAdsService(Engine::Container& services, const AdsSettings& settings)
    : ServiceUser(services), m_interstitial(FindElement(AdElementType::Interstitial)),
      m_rewarded(FindElement(AdElementType::Rewarded)), m_banner(FindElement(AdElementType::Banner)),
      m_comparer({.selectActiveAds = settings.defaultSelectActiveAds,
                  .selectProfitable = settings.defaultSelectProfitable,
                  .showSelectAnalytics = settings.defaultShowSelectAnalytics,
                  .isExcludeNetworksLogicActive = true},
                 Get<Analytics::IAnalyticsService>(), m_interstitial, m_rewarded) {}

// The first registered element of the format is taken. If there is none, the exception leaves the
// constructor, because the reference members must be bound.
IAdsElement& BaseAdsService::FindElement(AdElementType type) const {
    for (auto* element : Services().All<IAdsElement>()) {
        if (element->Type() == type) return *element;
    }
    throw std::logic_error("No IAdsElement is registered for the ad format " + std::string(Engine::NameOf(type)));
}

// Without floors the defaults apply: floor logic off and NoFloor for both formats. InternalInit
// comes last, so the derived class finds the config already stored.
void BaseAdsService::Init(std::optional<AdsFloorLogicConfig> floors) {
    m_floorLogicConfig = floors.value_or(AdsFloorLogicConfig());
    m_followingSessions = Get<Lifecycle::ApplicationEventsInvoker>().AddListener(Get<AdsSessionTracker>(),
                                                                                 Lifecycle::ListenerPriorityLevel::Normal);
    InternalInit();
}

void BaseAdsService::OnInitComplete() {
    for (IAdsElement* element : {&m_interstitial, &m_rewarded, &m_banner}) element->Load();
}

void BaseAdsService::NotifyApplicationLocaleChange(const std::string& languageCode) {
    for (IAdsElement* element : {&m_interstitial, &m_rewarded, &m_banner}) element->OnApplicationLocaleChange(languageCode);
}

Engine::Task<bool> BaseAdsService::ShowRewardedVideoAsync(AdsShowPayload payload) {
    // The placement type stays "reward" even if the comparer returns the interstitial.
    return Show(m_comparer.GetActiveAds(m_rewarded), payload.AddPlacementType(AdPlacementTypeReward));
}

Engine::Task<bool> BaseAdsService::ShowInterstitialAsync(AdsShowPayload payload) {
    return Show(m_interstitial, payload.AddPlacementType(AdPlacementTypeInter));
}

Engine::Task<bool> BaseAdsService::Show(IAdsElement& element, AdsShowPayload payload) {
    if (!element.IsReady()) co_return false;
    auto& analytics = Get<AdsAnalyticsTracker>();
    const auto needed = element.GetAdNeededAnalyticsParams(payload.placement);
    // The event follows the chosen ad, not the request: a rewarded request answered by an
    // interstitial is tracked with TrackInterNeeded.
    if (element.Type() == AdElementType::Rewarded) {
        analytics.TrackRewardedNeeded(needed);
    } else {
        analytics.TrackInterNeeded(needed);
    }
    // The platform reports a pause during an ad, but the player has not left the game.
    auto& sessions = Get<AdsSessionTracker>();
    sessions.SetAdsState(true);
    // Resets the flag when this coroutine ends, also by an exception. The co_await below keeps the
    // object alive until ShowAsync has ended; returning its task directly would reset the flag too
    // early.
    const Engine::DisposableAction over([&sessions] { sessions.SetAdsState(false); });
    co_return co_await element.ShowAsync(std::move(payload));
}

void BaseAdsService::ShowBanner() {
    // A repeated call does not reach the element until HideBanner has cleared the flag.
    if (!std::exchange(m_isBannerActive, true)) m_banner.Show({.placement = "banner"});
}

void BaseAdsService::HideBanner() {
    if (std::exchange(m_isBannerActive, false)) m_banner.Hide();
}

}
