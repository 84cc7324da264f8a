#include "Modules/Analytics/InHouse/InHouseAnalyticsElementWithoutFile.h"

#include <algorithm>

#include "Modules/Http/AuthorizedHttpRequestService.h"
#include "Modules/Logging/ModuleLoggers.h"

namespace Velmora::Analytics::InHouse {

static constexpr double RetrySeconds[] = {10, 30, 60, 120};

static size_t AtLeastOne(int32_t size, int32_t otherwise) { return static_cast<size_t>(size < 1 ? otherwise : size); }

InHouseAnalyticsElementWithoutFile::InHouseAnalyticsElementWithoutFile(Engine::Container& services,
                                                                       const InHouseAnalyticsConfig& config)
    : ServiceUser(services), m_bufferSize(AtLeastOne(config.bufferSize, InHouseAnalyticsConfig().bufferSize)),
      m_maxBatchSize(AtLeastOne(config.maxBatchSize, InHouseAnalyticsConfig().maxBatchSize)),
      m_requests(m_user, Get<Platform::Device>()), m_work(m_frame.Errors()) {}

void InHouseAnalyticsElementWithoutFile::SendEvent(const EventParams& event) {
    if (m_queue.size() >= m_bufferSize) {
        ++m_droppedCount;
        return;
    }
    if (m_droppedCount > 0) {
        Get<Logging::InHouseAnalyticsLogger>().Warning("[InHouseAnalytics] The queue was full, {0} events were dropped",
                                                       std::exchange(m_droppedCount, 0));
    }
    PoolEventInfo taken = PoolEventInfo::Take(event, m_frame.Clock().UtcNow());
    taken.event.Add("session_id", m_sessionId).Add("config_hash", m_configHash);
    m_queue.push_back(taken.ToEventInfo());
}

void InHouseAnalyticsElementWithoutFile::Initialize(const BaseParams& params) {
    m_sessionId = params.sessionId;
    m_requests.Initialize(params);
    m_work.Run(Update());
}

Engine::Task<> InHouseAnalyticsElementWithoutFile::Update() {
    for (;;) {
        if (!m_queue.empty() && m_user.IsAuthorized()) {
            const auto end = m_queue.begin() + static_cast<std::ptrdiff_t>(std::min(m_queue.size(), m_maxBatchSize));
            std::vector<EventInfo> batch(m_queue.begin(), end);
            m_queue.erase(m_queue.begin(), end);
            co_await Deliver(std::move(batch));
        }
        co_await m_frame.Frames(3);
    }
}

Engine::Task<> InHouseAnalyticsElementWithoutFile::Deliver(std::vector<EventInfo> batch) {
    const auto& builder = Get<Http::AuthorizedRequestBuilder>();
    auto& backend = Get<Http::AuthorizedHttpRequestService>();
    for (size_t retry = 0;;) {
        if (!m_user.IsAuthorized()) {
            co_await m_frame.Frames(3);
            continue;
        }
        const auto answer = co_await backend.Request([&] { return builder.Build(m_requests.BuildEvent(batch)); });
        if (answer.IsSuccess()) co_return;
        co_await m_frame.Seconds(RetrySeconds[std::min(retry++, std::size(RetrySeconds) - 1)]);
    }
}

}
