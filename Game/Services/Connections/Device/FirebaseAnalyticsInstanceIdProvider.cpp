#include "Game/Services/Connections/Device/FirebaseAnalyticsInstanceIdProvider.h"

#include "Engine/Tasks/Together.h"

namespace Game::Services::Device {

using Engine::Task;

static constexpr const char* LogKey = "FirebaseId | AnalyticsInstanceIdProvider";
static constexpr double RequestTimeout = 10;

FirebaseAnalyticsInstanceIdProvider::FirebaseAnalyticsInstanceIdProvider(Platform::FirebaseAnalyticsSdk& sdk,
                                                                         Engine::Frame& frame,
                                                                         Velmora::Logging::ILogger& logger)
    : m_sdk(sdk), m_frame(frame), m_logger(logger), m_request(frame.Errors()) {}

Task<std::string> FirebaseAnalyticsInstanceIdProvider::GetIdAsync(Engine::CancellationToken token) {
    if (!m_cachedId.empty()) co_return m_cachedId;
    co_return co_await m_request.StartOrJoin({}, [this] { return Request(); }, std::move(token));
}

Task<std::string> FirebaseAnalyticsInstanceIdProvider::Request() {
    Task<std::string> id = m_sdk.GetAnalyticsInstanceIdAsync();
    Task<> timeout = Wait(RequestTimeout);
    co_await Engine::FirstOf(id, timeout);
    if (!id.IsDone()) {
        m_logger.Warning("{0} | Analytics instance id request timed out after '{1}'s", LogKey, RequestTimeout);
    } else if (id.Status() != Engine::TaskStatus::Succeeded) {
        m_logger.Error(id.Error(), "{0} | Analytics instance id request failed", LogKey);
    } else if (m_cachedId = id.Take(); m_cachedId.empty()) {
        m_logger.Warning("{0} | Firebase returned an empty analytics instance id", LogKey);
    } else {
        m_logger.Information("{0} | Analytics instance id received", LogKey);
    }
    co_return m_cachedId;
}

Task<> FirebaseAnalyticsInstanceIdProvider::Wait(double seconds) {
    co_await m_frame.Seconds(seconds, {}, Engine::TimeKind::Unscaled);
}

}
