#pragma once

#include "Engine/Tasks/TaskScope.h"
#include "Game/Testers/EndToEnd/ComponentsContainer.h"
#include "Game/Testers/EndToEnd/Recording.h"
#include "Game/Testers/EndToEnd/TestFolder.h"

namespace Game::Testers::EndToEnd {

// Writes down what the player touches, and what analytics hears of it. An event belongs to the step that is the last one at
// the end of its frame.
class Recorder : Engine::ServiceUser {
public:
    Recorder(Engine::Container& services, ComponentsContainer& components, EventsBlackList blackList);

    Engine::Signal<const RecordingEntry&> InteractionReceived;
    Engine::Signal<const AnalyticsEntry&> EventReceived;

    void SubscribeToAnalytics(Velmora::Analytics::IAnalyticsEventInfoInvoker& source);

    // Whether there is anything to play.
    bool HasTouched() const { return m_recording.entries.size() > 1; }
    // What has happened so far, with its end.
    Recording Finish() const;

private:
    std::string GetRecordingId() const { return "event_" + std::to_string(m_currentEventId); }
    int64_t MillisecondsSinceLast() const;
    void OnInteracted(const ComponentsContainer::InteractionPayload& touched);
    void OnEventReceived(const Velmora::Analytics::AnalyticEventInfo& event);
    Engine::Task<> Capture(AnalyticsEntry event);

    Engine::Frame& m_frame = Get();
    const EventsBlackList m_blackList;
    Recording m_recording;
    double m_lastActionTime;  // of the game, which stands still while the tester is elsewhere
    int32_t m_currentEventId = 0;
    std::vector<Engine::Subscription> m_listening;
    Engine::TaskScope m_work;
};

}
