#include "Modules/Analytics/InHouse/InHouseAnalyticsElement.h"

#include <algorithm>

namespace Velmora::Analytics::InHouse {

using Engine::Task;

InHouseAnalyticsElement::InHouseAnalyticsElement(Engine::Container& services, const InHouseAnalyticsSettings& settings,
                                                 const std::filesystem::path& dataFolder)
    : ServiceUser(services), m_settings(settings), m_files(dataFolder, settings, m_frame.Clock(), m_logger),
      m_requests(m_user, Get<Platform::Device>()), m_sending(settings.retryDelaysMs, m_frame.Clock()),
      m_writing(settings.retryDelaysMs, m_frame.Clock()), m_work(m_frame.Errors()) {}

InHouseAnalyticsElement::~InHouseAnalyticsElement() {
    m_work.EndAll();
    if (m_isInitialized) WriteEventsToDisk();
}

void InHouseAnalyticsElement::Initialize(const BaseParams& params) {
    m_sessionId = params.sessionId;
    m_requests.Initialize(params);
    try {
        m_files.Initialize();
    } catch (const std::exception& error) {
        m_logger.Error(error, "[InHouseAnalytics] Could not read the events that are stored on the disk");
    }
    m_isInitialized = true;
    m_listening = Get<Lifecycle::ApplicationEventsInvoker>().AddListener(*this, Lifecycle::ListenerPriorityLevel::Low);
    m_work.Run(Update());
}

void InHouseAnalyticsElement::ForgetPlayer() {
    m_files.DeleteAll();
    m_work.EndAll();
    m_listening.End();
    m_isInitialized = false;
    m_isForgetting = true;
    m_intake.clear();
    m_buffer.clear();
}

void InHouseAnalyticsElement::SendEvent(const EventParams& event) {
    if (m_isForgetting) return;
    if (m_intake.size() + m_buffer.size() >= MaxEventsInMemory) {
        m_buffer.empty() ? m_intake.pop_front() : m_buffer.pop_front();
    }
    PoolEventInfo& taken = m_intake.emplace_back(PoolEventInfo::Take(event, m_frame.Clock().UtcNow()));
    if (m_user.IsAuthorized() && m_user.Account()) taken.userId = m_user.Account()->userId;
    taken.event.Add("session_id", m_sessionId).Add("config_hash", m_configHash);
}

void InHouseAnalyticsElement::FillBuffer() {
    const int32_t setting =
        m_user.IsAuthorized() ? m_settings.maxEventsBufferSize : m_settings.nonAuthorizedMaxEventsBufferSize;
    const auto limit = static_cast<size_t>(std::max(setting, 1));
    if (m_buffer.size() >= limit && m_writing.IsAttemptAllowed()) WriteEventsToDisk();
    for (; m_buffer.size() < limit && !m_intake.empty(); m_intake.pop_front()) {
        m_buffer.push_back(m_intake.front().ToEventInfo());
    }
}

void InHouseAnalyticsElement::WriteEventsToDisk() {
    for (; !m_intake.empty(); m_intake.pop_front()) m_buffer.push_back(m_intake.front().ToEventInfo());
    std::vector<EventInfo> events(std::make_move_iterator(m_buffer.begin()), std::make_move_iterator(m_buffer.end()));
    try {
        m_files.CacheBatches(events);
        m_writing.OnSuccess();
    } catch (const std::exception& error) {
        m_logger.Error(error, "[InHouseAnalytics] Could not write {0} events to the disk", events.size());
        m_writing.OnFailure();
    }
    m_buffer.assign(std::make_move_iterator(events.begin()), std::make_move_iterator(events.end()));
}

Task<> InHouseAnalyticsElement::Update() {
    for (;;) {
        auto sending = TrySendEvents();
        co_await sending.Settled();
        try {
            sending.Take();
        } catch (const std::exception& error) {
            m_logger.Error(error, "[InHouseAnalytics] Updating events failed with exception");
            m_sending.OnFailure();
        }
        co_await m_frame.Seconds(m_settings.eventSystemUpdatePeriod / 1000.0);
    }
}

Task<> InHouseAnalyticsElement::TrySendEvents() {
    if (m_isInBackground && !std::exchange(m_sendsInBackground, false)) co_return;
    FillBuffer();
    if (!m_user.IsAuthorized() || !m_sending.IsAttemptAllowed()) co_return;
    const std::vector<EventInfo> batch = GetBatch();
    if (batch.empty()) co_return;

    const auto& builder = Get<Http::AuthorizedRequestBuilder>();
    m_underWay.emplace();
    auto sending = Get<Http::AuthorizedHttpRequestService>().Request(
        [&] { return builder.Build(m_requests.BuildEvent(batch)); }, m_underWay->Token());
    co_await sending.Settled();
    const bool isCancelled = std::exchange(m_underWay, std::nullopt)->IsCancelled();
    if (isCancelled) co_return;
    if (sending.Take().IsSuccess() && RemoveBatch(batch)) {
        m_sending.OnSuccess();
    } else {
        m_sending.OnFailure();
        WriteEventsToDisk();
    }
}

// Events on the disk are older than those in memory, so they are sent first.
std::vector<EventInfo> InHouseAnalyticsElement::GetBatch() {
    const auto count = static_cast<size_t>(std::max(m_settings.eventCacheSendSize, 1));
    std::vector<EventInfo> batch = m_files.LoadEventsFromFile(count);
    if (!batch.empty()) return batch;
    // The files may still contain unreadable events. Remove them.
    if (!m_files.RemoveBatchFromFile({})) m_sending.OnFailure();
    return {m_buffer.begin(), m_buffer.begin() + static_cast<std::ptrdiff_t>(std::min(count, m_buffer.size()))};
}

bool InHouseAnalyticsElement::RemoveBatch(const std::vector<EventInfo>& sent) {
    if (!m_buffer.empty() && m_buffer.front().uuid == sent.front().uuid) {
        m_buffer.erase(m_buffer.begin(), m_buffer.begin() + static_cast<std::ptrdiff_t>(sent.size()));
        return true;
    }
    return m_files.RemoveBatchFromFile(sent);
}

Task<> InHouseAnalyticsElement::OnPause(bool isPaused) {
    SetInBackground(isPaused);
    co_return;
}

Task<> InHouseAnalyticsElement::OnFocus(bool hasFocus) {
    SetInBackground(!hasFocus);
    co_return;
}

// When the game goes to the background, events are written to the disk at once: the system may end the game without
// notice.
void InHouseAnalyticsElement::SetInBackground(bool isInBackground) {
    if (isInBackground == m_isInBackground) return;
    m_isInBackground = isInBackground;
    if (isInBackground) {
        m_sendsInBackground = m_settings.forceBackgroundSend;
        if (m_underWay) m_underWay->Cancel();
        WriteEventsToDisk();
    } else {
        m_sending.OnForegroundResumed();
    }
}

}
