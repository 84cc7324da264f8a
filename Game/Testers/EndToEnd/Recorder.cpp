/*
 * Builds a recording from two streams, the player's touches and the analytics events. A touch
 * raises the event counter and adds an entry; an event waits for the late update of the frame and
 * then joins the batch of the id that is current by then. Finish closes a copy, so the recorder's
 * own data stays open.
 */
#include "Game/Testers/EndToEnd/Recorder.h"

#include <cmath>

namespace Game::Testers::EndToEnd {

Recorder::Recorder(Engine::Container& services, ComponentsContainer& components, EventsBlackList blackList)
    : ServiceUser(services), m_blackList(std::move(blackList)), m_lastActionTime(m_frame.Time()), m_work(m_frame.Errors()) {
    // The counter is still 0, so this entry is event_0. Events that arrive before the first touch
    // are filed under it.
    m_recording.entries.push_back({.id = GetRecordingId(), .elementUniqueId = StartStep, .actionType = ActionType::System});
    m_listening.push_back(components.Interacted.Subscribe(
        [this](const ComponentsContainer::InteractionPayload& touched) { OnInteracted(touched); }));
    components.Listen();
}

void Recorder::SubscribeToAnalytics(Velmora::Analytics::IAnalyticsEventInfoInvoker& source) {
    m_listening.push_back(source.EventInvoked.Subscribe(
        [this](const Velmora::Analytics::AnalyticEventInfo& event) { OnEventReceived(event); }));
}

int64_t Recorder::MillisecondsSinceLast() const { return std::llrint((m_frame.Time() - m_lastActionTime) * 1000); }

void Recorder::OnInteracted(const ComponentsContainer::InteractionPayload& touched) {
    const int64_t passed = MillisecondsSinceLast();
    // Raised before the id is built, so the first touch becomes event_1.
    ++m_currentEventId;
    m_recording.entries.push_back({GetRecordingId(), touched.containerId, passed, ActionType::User, touched.payload});
    m_lastActionTime = m_frame.Time();
    InteractionReceived.Fire(m_recording.entries.back());
}

void Recorder::OnEventReceived(const Velmora::Analytics::AnalyticEventInfo& event) {
    if (std::ranges::find(m_blackList.ignoringEventsList, event.name) != m_blackList.ignoringEventsList.end()) {
        Get<Velmora::Logging::IGlobalLogger>().Warning("Event with name {0} will be ignored.", event.name);
        return;
    }
    // The event is copied into an entry before the wait starts, because the task goes on after
    // this callback and its reference have ended.
    m_work.Run(Capture(AnalyticsEntry::Of(event)));
}

Engine::Task<> Recorder::Capture(AnalyticsEntry event) {
    // Waits until the touch that caused the event has been recorded as a step.
    co_await m_frame.Next(Engine::FramePhase::PostLateUpdate);
    auto& batches = m_recording.analyticsEntryBatches;
    // A batch is opened only when the id has changed. Two events after event_3 share one batch,
    // and a step without events gets none.
    if (batches.empty() || batches.back().startPoint != GetRecordingId()) batches.push_back({GetRecordingId(), {}});
    EventReceived.Fire(batches.back().analyticsEntries.emplace_back(std::move(event)));
}

Recording Recorder::Finish() const {
    Recording recording = m_recording;
    recording.entries.push_back({"event_" + std::to_string(m_currentEventId + 1), EndStep, MillisecondsSinceLast(),
                                 ActionType::System, std::nullopt});
    return recording;
}

}
