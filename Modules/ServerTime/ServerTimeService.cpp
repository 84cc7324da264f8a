#include "Modules/ServerTime/ServerTimeService.h"

#include <charconv>

namespace Velmora::ServerTime {

RECORD_MEMBERS(ServerTimeRequestSettings, "Velmora.ServerTime.ServerTimeRequestSettings", configRoute, defaultTimeoutSeconds)

namespace {

struct ServerTimeResponse {
    double microtime = 0;
    RECORD(ServerTimeResponse);
};
RECORD_MEMBERS(ServerTimeResponse, "Velmora.ServerTime.ServerTimeResponse", microtime)

std::optional<int64_t> ParseNumber(const std::string& text) {
    int64_t number = 0;
    const char* end = text.data() + text.size();
    const auto read = std::from_chars(text.data(), end, number);
    return read.ec == std::errc() && read.ptr == end ? std::optional(number) : std::nullopt;
}

}

ServerTimeService::ServerTimeService(Keys keys, Engine::Files::Preferences& preferences, Engine::Frame& frame,
                                     Logging::ILogger& logger)
    : m_keys(keys), m_preferences(preferences), m_frame(frame), m_logger(logger), m_update(frame.Errors()) {
    RestoreCache();
}

ServerTimeService::Centiseconds ServerTimeService::Uptime() const {
    return Centiseconds(static_cast<int64_t>(m_frame.Clock().SecondsSinceBoot() * 100));
}

// If the device's uptime is shorter than the saved one, the device was restarted.
void ServerTimeService::RestoreCache() {
    m_cachingStatus = ServerTimeCachingStatus::NotCached;
    if (!m_preferences.Has(m_keys.time) || !m_preferences.Has(m_keys.uptime)) return;
    const auto time = ParseNumber(m_preferences.GetText(m_keys.time));
    const auto uptime = ParseNumber(m_preferences.GetText(m_keys.uptime));
    if (time && uptime && *time > 0 && *uptime > 0 && Uptime().count() >= *uptime) {
        m_synced = {Centiseconds(*time), Centiseconds(*uptime)};
        m_cachingStatus = ServerTimeCachingStatus::UsingOldCache;
    } else {
        m_cachingStatus = ServerTimeCachingStatus::CacheInvalidated;
        m_preferences.Delete(m_keys.time);
        m_preferences.Delete(m_keys.uptime);
        m_preferences.Save();
    }
}

std::optional<Engine::Ticks> ServerTimeService::Time() const {
    if (!m_synced) return std::nullopt;
    return m_synced->time + Uptime() - m_synced->uptime + shift;
}

Engine::Task<ServerTimeStatus> ServerTimeService::UpdateServerTimeAsync(Http::RequestRetryService retryService,
                                                                        Engine::CancellationToken token) {
    return m_update.StartOrJoin({}, [this, retryService] { return Update(retryService); }, std::move(token));
}

Engine::Task<ServerTimeStatus> ServerTimeService::Update(Http::RequestRetryService retryService) {
    m_stop = Engine::CancellationSource();
    m_status = ServerTimeStatus::Updating;
    const auto before = m_synced;
    try {
        const bool isSynced = co_await TryUpdate(std::move(retryService), m_stop.Token());
        m_status = isSynced ? ServerTimeStatus::Synced : ServerTimeStatus::Failed;
    } catch (const Engine::Cancelled&) {
        m_status = ServerTimeStatus::Stopped;
    }
    m_logger.Information("{0} The update has ended. Status: {1}", "[ServerTimeService]", m_status);
    const bool isAnotherTime =
        m_status == ServerTimeStatus::Synced &&
        (!before || std::chrono::abs(m_synced->BootTime() - before->BootTime()) > std::chrono::minutes(1));
    if (isAnotherTime) m_frame.Errors().Guard([this] { OnTimeSynced.Fire(); });
    co_return m_status;
}

Engine::Task<bool> ServerTimeService::TryUpdate(Http::RequestRetryService retryService, Engine::CancellationToken stop) {
    static constexpr double Year10000 = 253402300800;
    for (int32_t retries = 0;; ++retries) {
        const double seconds = co_await RequestTime(retryService, stop);
        stop.ThrowIfCancelled();
        if (seconds > 0 && seconds < Year10000) {
            m_synced = {Centiseconds(static_cast<int64_t>(seconds * 100)), Uptime()};
            m_preferences.SetText(m_keys.time, std::to_string(m_synced->time.count()));
            m_preferences.SetText(m_keys.uptime, std::to_string(m_synced->uptime.count()));
            m_preferences.Save();
            m_cachingStatus = ServerTimeCachingStatus::UsingNewCache;
            co_return true;
        }
        const auto delay = retryService(retries);
        if (!delay) co_return false;
        co_await m_frame.Seconds(*delay / 1000.0, stop);
    }
}

UtcServerTimeService::UtcServerTimeService(ServerTimeRequestSettings settings, Http::HttpService& http,
                                           const Http::AuthorizedRequestBuilder& builder,
                                           Engine::Files::Preferences& preferences, Engine::Frame& frame,
                                           Logging::ILogger& logger)
    : ServerTimeService({"m_st_t", "m_st_u"}, preferences, frame, logger), m_settings(std::move(settings)), m_http(http),
      m_builder(builder) {}

Engine::Task<double> UtcServerTimeService::RequestTime(Http::RequestRetryService retryService,
                                                       Engine::CancellationToken token) {
    const auto request = m_builder.Build({.route = m_settings.configRoute,
                                          .requestMethod = Http::RequestMethod::Get,
                                          .timeoutSeconds = m_settings.defaultTimeoutSeconds,
                                          .retryService = std::move(retryService)});
    const auto answer = DataOf(co_await m_http.Request<Http::ResponseData<ServerTimeResponse>>(request, std::move(token)));
    co_return answer.response ? answer.response->microtime : 0;
}

LocalServerTimeService::LocalServerTimeService(ServerTimeRequestSettings settings, Http::AuthorizedHttpRequestService& http,
                                               const Http::AuthorizedRequestBuilder& builder, const User::UserService& user,
                                               Engine::Files::Preferences& preferences, Engine::Frame& frame,
                                               Logging::ILogger& logger)
    : ServerTimeService({"m_local_st_t", "m_local_st_u"}, preferences, frame, logger), m_settings(std::move(settings)),
      m_http(http), m_builder(builder), m_user(user) {}

Engine::Task<double> LocalServerTimeService::RequestTime(Http::RequestRetryService retryService,
                                                         Engine::CancellationToken token) {
    const auto build = [this, retryService] {
        return m_builder.Build({.accessToken = m_user.AccessToken(),
                                .route = m_settings.configRoute,
                                .timeoutSeconds = m_settings.defaultTimeoutSeconds,
                                .retryService = retryService});
    };
    const auto answer = co_await m_http.Request<ServerTimeResponse>(build, std::move(token));
    co_return answer.response ? answer.response->microtime : 0;
}

}
