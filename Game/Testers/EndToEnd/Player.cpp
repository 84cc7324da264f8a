/*
 * Replays a recording step by step while analytics events arrive and are checked in parallel. Play
 * loads the data and starts ProcessReplay, which waits for each element, swaps in the events
 * expected after the step, and then touches. Each incoming event runs through ValidateWithDelay
 * against `m_eventContainers`, the list that both sides share. Issues from both sides collect in
 * `m_currentTestResult` until FinalizeReplay hands it to the report and to the subscribers.
 * SubscribeToAnalytics has to come before Play, or early events are missed.
 */
#include "Game/Testers/EndToEnd/Player.h"

#include <cmath>

#include "Engine/Application/Application.h"

namespace Game::Testers::EndToEnd {

using namespace Report;
using Engine::Task;

// This machine may be slower than the one that recorded the test.
static constexpr double LongestWaitForStepInSeconds = 10;
static constexpr double DelayForFinalizingMissingEventsInSeconds = 5;

Player::Player(Engine::Container& services, const ComponentsContainer& components, HtmlReportService& report)
    : ServiceUser(services), m_components(components), m_report(report), m_work(m_frame.Errors()) {}

void Player::SubscribeToAnalytics(Velmora::Analytics::IAnalyticsEventInfoInvoker& source) {
    m_listening = source.EventInvoked.Subscribe([this](const Velmora::Analytics::AnalyticEventInfo& event) {
        // Each event gets its own task, so several can be waiting at the same time.
        m_work.Run(ValidateWithDelay(AnalyticsEntry::Of(event)));
    });
}

void Player::Play(RecordingData test) {
    m_currentTestResult.name = test.name;
    m_ignoringEvents = test.ignoringEvents;
    m_replayStartTime = m_frame.Clock().UtcNow();
    m_report.StartTest(test.name, test.TryGetReporterData());
    if (test.record) m_recording = Recording::FromJson(*test.record);
    if (m_recording.entries.empty()) {
        // The report has already started this test, so the failure is recorded and the test
        // finished before the exception leaves. Subscribers of PlayingCompleted thus hear of it
        // first.
        m_currentTestResult.AddNewIssue(IssueType::Error);
        FinalizeReplay();
        throw std::runtime_error("[EndToEnd] Recording : " + test.name + ". Raw recording data is empty, nothing to play");
    }
    m_work.Run(ProcessReplay());
}

Task<> Player::ProcessReplay() {
    // The steps and the expected events are used by reference, so `m_recording` must stay
    // unchanged while the replay runs.
    for (const RecordingEntry& step : m_recording.entries) {
        InteractionReceived.Fire(step);
        // Repeats the recorded pause: 1500 ms become 1.5 seconds. Waiting for the element comes on
        // top of it.
        co_await m_frame.Seconds(static_cast<double>(step.msFromPrevious) / 1000);
        const bool isUser = step.actionType == ActionType::User;
        const bool isPossible = !isUser || co_await BecomesPossible(step);
        // Runs after the waits, to count events that arrived meanwhile, and before
        // FillEventsContainer can replace the list.
        SettleEvents();
        if (isUser && !m_isEventsCompleted && !m_components.TryGetContainer(step.elementUniqueId)) {
            LogFailure("missing_object_interaction",
                       IssueSummaryGenerator::GenerateMissingSceneObjectSummary(step, m_components));
        }
        if (!isPossible) {
            LogFailure("ui_click_error", IssueSummaryGenerator::GenerateImpossibleUserClick(step, m_components));
            co_return FinalizeReplay();
        }
        // Must come before the touch, because the events it causes are compared with the list of
        // this step.
        FillEventsContainer(step);
        if (isUser && !co_await Touch(step)) co_return FinalizeReplay();
    }
    co_await TryReportMissingEvents();
    FinalizeReplay();
}

Task<bool> Player::BecomesPossible(const RecordingEntry& step) const {
    // Checks at least once and then about every 0.1 seconds. The element is looked up each time,
    // because its window may open later.
    for (const double end = m_frame.Time() + LongestWaitForStepInSeconds;;) {
        const auto element = m_components.TryGetContainer(step.elementUniqueId);
        if (element && element->IsActive() && element->IsUIObjectClickable(step.payload.value_or(""))) co_return true;
        if (m_frame.Time() >= end) co_return false;
        co_await m_frame.Seconds(0.1);
    }
}

Task<bool> Player::Touch(const RecordingEntry& step) {
    std::string error;
    try {
        const auto element = m_components.TryGetContainer(step.elementUniqueId);
        co_await element->PlayHighlightAnimation();
        if (co_await element->TryMakeUserInteraction(step.payload.value_or(""))) co_return true;
    } catch (const std::exception& thrown) {
        error = thrown.what();
    }
    // Tells a touch that was refused from one that threw, so that the report names them
    // differently.
    if (error.empty()) {
        LogFailure("ui_click_error", IssueSummaryGenerator::GenerateImpossibleUserClick(step, m_components));
    } else {
        LogFailure("user_interaction_error",
                   IssueSummaryGenerator::GenerateExceptionDuringUserClick(step, m_components, error));
    }
    co_return false;
}

// ---- Analytics events

void Player::SettleEvents() {
    if (m_isEventsCompleted) return;
    for (EventContainer& event : m_eventContainers) {
        // Only events that have not been processed can be ignored.
        if (!event.isProcessed && m_ignoringEvents && m_ignoringEvents->Find(event.analyticsEntry->eventName)) {
            event.isIgnored = true;
        }
    }
    // An empty list counts as completed.
    m_isEventsCompleted =
        std::ranges::all_of(m_eventContainers, [](const EventContainer& event) { return event.isIgnored || event.isValid; });
}

// Replaces the expected events with those that were recorded after this step. If there are none, the old ones stay,
// because the game may still send them.
void Player::FillEventsContainer(const RecordingEntry& step) {
    // A batch belongs to the step whose id is its start point.
    const auto batch = std::ranges::find(m_recording.analyticsEntryBatches, step.id, &AnalyticsEntryBatch::startPoint);
    m_isEventsCompleted = batch == m_recording.analyticsEntryBatches.end();
    if (m_isEventsCompleted) return;
    m_eventContainers.clear();
    // Stores pointers into `m_recording`, not copies.
    for (const AnalyticsEntry& event : batch->analyticsEntries) m_eventContainers.push_back({&event});
}

// Takes the event by value, because the task goes on after the signal's call has returned.
Task<> Player::ValidateWithDelay(AnalyticsEntry event) {
    co_await m_frame.Next(Engine::FramePhase::PostLateUpdate);
    EventReceived.Fire(event);
    TestGroupedIssues group(event.eventName);
    Validate(group, event, m_eventContainers, m_ignoringEvents);
    m_report.Log({group.Name(), group.LogStatusType(), group.ToString()});
    for (const ValidationIssue& issue : group.Issues()) m_currentTestResult.AddNewIssue(issue.type);
}

Task<> Player::TryReportMissingEvents() {
    const auto missing = RetrieveMissingEvents(m_eventContainers);
    for (const AnalyticsEntry* event : missing) {
        LogFailure("Missing Event", IssueSummaryGenerator::GenerateMissingEvent(*event));
    }
    // The subscription is still active during this wait, so late events still reach the report
    // before it is finished.
    if (!missing.empty()) co_await m_frame.Seconds(DelayForFinalizingMissingEventsInSeconds);
}

// ---- The end

void Player::LogFailure(const std::string& name, IssueSummaryResult summary) {
    const ValidationIssue issue{std::move(summary), IssueType::Error};
    m_report.Log({name, EndToEndLogStatusType::Error, issue.ToString(),
                  m_report.TryCaptureTestScreenshot(Get<Engine::Application>(), Get<Engine::Worker>(), m_work)});
    m_currentTestResult.AddNewIssue(issue.type);
}

void Player::FinalizeReplay() {
    // Covers the events in the list at the end, not those of batches that were replaced earlier.
    for (const EventContainer& event : m_eventContainers) {
        if (event.isIgnored) m_currentTestResult.blackListEvents.push_back(event.analyticsEntry->eventName);
    }
    const std::chrono::duration<double, std::milli> passed = m_frame.Clock().UtcNow() - m_replayStartTime;
    // Whole milliseconds, rounded to the nearest: 1499.6 becomes 1500.
    m_currentTestResult.duration = static_cast<int32_t>(std::lrint(passed.count()));
    // Ends the subscription first, so that no further event starts a validation while the result
    // is handed out.
    m_listening.End();
    m_report.FinishTest(m_currentTestResult);
    PlayingCompleted.Fire(m_currentTestResult);
}

}
