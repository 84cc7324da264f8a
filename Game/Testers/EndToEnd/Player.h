#pragma once

#include "Game/Testers/EndToEnd/Report/EventValidator.h"
#include "Game/Testers/EndToEnd/Report/HtmlReportService.h"

namespace Game::Testers::EndToEnd {

// Plays a recorded test: repeats the player's touches at the same pace, and compares the analytics events with the
// recorded ones. A step that is not possible ends the test. A recorded event that the game does not send again is
// reported only if it belongs to the last step that caused events.
class Player : Engine::ServiceUser {
public:
    Player(Engine::Container& services, const ComponentsContainer& components, Report::HtmlReportService& report);

    Engine::Signal<const RecordingEntry&> InteractionReceived;
    Engine::Signal<const AnalyticsEntry&> EventReceived;
    Engine::Signal<const Report::TestResult&> PlayingCompleted;

    void SubscribeToAnalytics(Velmora::Analytics::IAnalyticsEventInfoInvoker& source);
    // Throws if the test has no recorded steps.
    void Play(RecordingData test);

private:
    Engine::Task<> ProcessReplay();
    Engine::Task<bool> BecomesPossible(const RecordingEntry& step) const;
    Engine::Task<bool> Touch(const RecordingEntry& step);
    Engine::Task<> ValidateWithDelay(AnalyticsEntry event);
    Engine::Task<> TryReportMissingEvents();
    void SettleEvents();
    void FillEventsContainer(const RecordingEntry& step);
    void LogFailure(const std::string& name, Report::IssueSummaryResult summary);
    void FinalizeReplay();

    const ComponentsContainer& m_components;
    Report::HtmlReportService& m_report;
    Engine::Frame& m_frame = Get();
    Recording m_recording;
    std::optional<IgnoringEvents> m_ignoringEvents;
    std::vector<Report::EventContainer> m_eventContainers;
    bool m_isEventsCompleted = true;
    Report::TestResult m_currentTestResult;
    Engine::UtcTime m_replayStartTime;
    Engine::Subscription m_listening;
    Engine::TaskScope m_work;
};

}
