#pragma once

#include <deque>

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Frame/Frame.h"
#include "Engine/Tasks/TaskScope.h"
#include "Modules/Analytics/IAnalyticsService.h"
#include "Modules/Analytics/InHouse/InHouseSending.h"

namespace Velmora::Analytics::InHouse {

struct InHouseAnalyticsConfig {
    int32_t bufferSize = 500;
    int32_t maxBatchSize = 30;
};

// Sends events to our own backend. Never writes to the disk, so unsent events are lost when the game ends. Register
// it in place of InHouseAnalyticsElement.
class InHouseAnalyticsElementWithoutFile : public IAnalyticsElement,
                                           public IInHouseAnalyticsInitializer,
                                           Engine::ServiceUser {
public:
    InHouseAnalyticsElementWithoutFile(Engine::Container& services, const InHouseAnalyticsConfig& config);

    AnalyticsType Type() const override { return AnalyticsType::InHouse; }
    // Drops the event if the queue is full. The next event that has room reports how many were dropped.
    void SendEvent(const EventParams& event) override;
    void Initialize(const BaseParams& params) override;
    void ConfigureParams(const RuntimeParams& params) override { m_configHash = params.configHash; }

private:
    Engine::Task<> Update();
    Engine::Task<> Deliver(std::vector<EventInfo> batch);

    const User::UserService& m_user = Get();
    Engine::Frame& m_frame = Get();
    const size_t m_bufferSize;
    const size_t m_maxBatchSize;
    InHouseAnalyticsRequestBuilder m_requests;
    std::deque<EventInfo> m_queue;
    int32_t m_droppedCount = 0;  // since the last event that was not dropped
    int32_t m_sessionId = 0;
    std::string m_configHash;
    Engine::TaskScope m_work;
};

}
