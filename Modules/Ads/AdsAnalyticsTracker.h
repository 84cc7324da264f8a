#pragma once

#include "Engine/Events/Signal.h"
#include "Engine/Files/Preferences.h"
#include "Modules/Analytics/IAnalyticsService.h"
#include "Modules/Sessions/SessionService.h"

namespace Velmora::Ads {

namespace EventsNames {
inline constexpr const char* InterNeeded = "inter_needed";
inline constexpr const char* RewardedNeeded = "rewarded_needed";
inline constexpr const char* ADRevenuePaid = "ad_revenue_paid";
inline constexpr const char* ADImpression = "ad_impression";
inline constexpr const char* ADCumulativeRoasValue = "ad_cumulative_roas_value";
inline constexpr const char* ADECPMValue = "ad_first_ecpm";
inline constexpr const char* ADIntLoadFailed = "ad_interstitial_load_failed";
inline constexpr const char* ADRWLoadFailed = "ad_rewarded_load_failed";
inline constexpr const char* ADIntDisplayFailed = "ad_interstitial_display_failed";
inline constexpr const char* ADRWDisplayFailed = "ad_rewarded_display_failed";
}

class IRevenueTracker {
public:
    virtual ~IRevenueTracker() = default;
    virtual void Initialize() = 0;
    virtual void ProcessTracker() = 0;
    virtual void Track(const Analytics::EventValues& revenue) = 0;
};

class RevenueTrackerProvider {
public:
    void AddRevenueTracker(IRevenueTracker& tracker) { m_trackers.push_back(&tracker); }
    void Initialize() {
        for (auto* tracker : m_trackers) tracker->Initialize();
    }
    void Track(const Analytics::EventValues& revenue) {
        for (auto* tracker : m_trackers) tracker->Track(revenue);
    }

private:
    std::vector<IRevenueTracker*> m_trackers;
};

class AdsAnalyticsTracker {
public:
    using Values = Analytics::EventValues;

    AdsAnalyticsTracker(Analytics::IAnalyticsService& analytics, RevenueTrackerProvider& trackers)
        : m_analytics(analytics), m_trackers(trackers) {}

    void TrackInterNeeded(const Values& values) { Send(EventsNames::InterNeeded, values, InHouse | Type::Firebase); }
    void TrackRewardedNeeded(const Values& values) { Send(EventsNames::RewardedNeeded, values, InHouse | Type::Firebase); }
    void TrackAdRevenue(const Values& values) { Send(EventsNames::ADRevenuePaid, values, Type::Firebase); }
    void TrackAdImpression(const Values& values) { Send(EventsNames::ADImpression, values, Type::Firebase); }
    void TrackAdImpressionFacebook(const std::string& name, const Values& values) { Send(name, values, Type::Facebook); }
    void TrackRevenueToTracker(const Values& values) { m_trackers.Track(values); }
    void TrackCumulativeRoas(const Values& values) { Send(EventsNames::ADCumulativeRoasValue, values, Type::All); }
    void TrackECPM(const Values& values) { Send(EventsNames::ADECPMValue, values, InHouse); }
    void TrackFailedIntLoad(const Values& values) { Send(EventsNames::ADIntLoadFailed, values, InHouse); }
    void TrackFailedRWLoad(const Values& values) { Send(EventsNames::ADRWLoadFailed, values, InHouse); }
    void TrackFailedIntDisplay(const Values& values) { Send(EventsNames::ADIntDisplayFailed, values, InHouse); }
    void TrackFailedRWDisplay(const Values& values) { Send(EventsNames::ADRWDisplayFailed, values, InHouse); }

private:
    using Type = Analytics::AnalyticsType;
    static constexpr Type InHouse = Type::InHouse;

    void Send(std::string_view name, const Values& values, Type types) {
        m_analytics.SendEvent(Analytics::EventParams(name, values), types);
    }

    Analytics::IAnalyticsService& m_analytics;
    RevenueTrackerProvider& m_trackers;
};

// Has two counters that start at the installation. `EventId` counts the InterNeeded and RewardedNeeded events.
// `FailedEventId` counts the events for ads that failed to load or to be displayed.
class AnalyticsEventIdProvider {
public:
    explicit AnalyticsEventIdProvider(Engine::Files::Preferences& preferences) : m_preferences(preferences) {}

    void Init() {
        m_eventId = m_preferences.GetInt(EventIdKey);
        m_failedEventId = m_preferences.GetInt(FailedEventIdKey);
    }
    int32_t EventId() const { return m_eventId; }
    int32_t FailedEventId() const { return m_failedEventId; }
    void IncreaseId() { Keep(EventIdKey, ++m_eventId); }
    void IncreaseFailedId() { Keep(FailedEventIdKey, ++m_failedEventId); }

private:
    static constexpr const char* EventIdKey = "AdsUniqueEventId";
    static constexpr const char* FailedEventIdKey = "AdsFailedEventId";

    void Keep(const char* key, int32_t id) {
        m_preferences.SetInt(key, id);
        m_preferences.Save();
    }

    Engine::Files::Preferences& m_preferences;
    int32_t m_eventId = 0;
    int32_t m_failedEventId = 0;
};

struct AdsSessionInfo {
    int32_t sessionNum = 0;
    int64_t sessionStart = 0;     // Unix seconds
    int32_t sessionDuration = 0;  // of the last session that has ended, in seconds
};

// Notices when the player leaves the game. A pause for an ad does not count.
class AdsSessionTracker : public Lifecycle::IApplicationEventsListener {
public:
    AdsSessionTracker(const Sessions::SessionService& sessions, const Engine::Clock& clock)
        : m_sessions(sessions), m_clock(clock) {}

    Engine::Signal<> SessionEnd;

    void SetAdsState(bool isActive) { m_isAdsActive = isActive; }
    AdsSessionInfo GetSessionInfo() const;

    Engine::Task<> OnPause(bool isPaused) override;
    Engine::Task<> OnFocus(bool hasFocus) override { return OnPause(!hasFocus); }

private:
    const Sessions::SessionService& m_sessions;
    const Engine::Clock& m_clock;
    bool m_isAdsActive = false;
    bool m_isOnBackground = false;
    int32_t m_sessionDuration = 0;
};

}
