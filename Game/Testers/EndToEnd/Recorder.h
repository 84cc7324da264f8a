#pragma once

#include "Engine/Tasks/TaskScope.h"
#include "Game/Testers/EndToEnd/ComponentsContainer.h"
#include "Game/Testers/EndToEnd/Recording.h"
#include "Game/Testers/EndToEnd/TestFolder.h"

namespace Game::Testers::EndToEnd {

// Records the player's touches as steps, and the analytics events after each step.
class Recorder : Engine::ServiceUser {
public:
    Recorder(Engine::Container& services, ComponentsContainer& components, EventsBlackList blackList);

    Engine::Signal<const RecordingEntry&> InteractionReceived;
    Engine::Signal<const AnalyticsEntry&> EventReceived;

    void SubscribeToAnalytics(Velmora::Analytics::IAnalyticsEventInfoInvoker& source);

    // Whether the recording has at least one touch.
    bool HasTouched() const { return m_recording.entries.size() > 1; }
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
    double m_lastActionTime;  // in seconds of game time
    int32_t m_currentEventId = 0;
    std::vector<Engine::Subscription> m_listening;
    Engine::TaskScope m_work;
};

}
