#pragma once

#include "Engine/Files/Preferences.h"
#include "Engine/Frame/Frame.h"
#include "Engine/Tasks/SharedTasks.h"
#include "Modules/Http/AuthorizedHttpRequestService.h"

namespace Velmora::ServerTime {

enum class ServerTimeStatus : int32_t { NotSynced, Updating, Synced, Failed, Stopped };
ENUM_NAMES(ServerTimeStatus, NotSynced, Updating, Synced, Failed, Stopped)

// Where the clock got its time. UsingOldCache: from a saved answer of an earlier session. UsingNewCache: from an answer
// in this session.
enum class ServerTimeCachingStatus : int32_t { Unknown, NotCached, UsingOldCache, UsingNewCache, CacheInvalidated };
ENUM_NAMES(ServerTimeCachingStatus, Unknown, NotCached, UsingOldCache, UsingNewCache, CacheInvalidated)

// A clock that shows the backend's time, so that players gain nothing by changing the device's clock. The time is the
// backend's last answer plus the uptime of the device since then.
class ServerTimeService {
public:
    virtual ~ServerTimeService() = default;

    ServerTimeStatus Status() const { return m_status; }
    ServerTimeCachingStatus CachingStatus() const { return m_cachingStatus; }

    // The time since 1970. Nullopt if there is no answer yet, not even a saved one. After a restart of the device, the
    // time can be too early until the next answer.
    std::optional<Engine::Ticks> Time() const;

    // Simultaneous calls share one request. By default, this tries every ten seconds until it succeeds. `token` ends
    // only the wait of this caller.
    Engine::Task<ServerTimeStatus> UpdateServerTimeAsync(Http::RequestRetryService retryService = EveryTenSeconds,
                                                         Engine::CancellationToken token = {});

    // Ends the current update for all callers.
    void StopUpdate() { m_stop.Cancel(); }

    // Fires after an answer if the clock had no time before, or if the answer changes its time by more than a minute.
    Engine::Signal<> OnTimeSynced;

    // Testers use this to move the clock.
    Engine::Ticks shift{};

protected:
    struct Keys {
        const char* time;
        const char* uptime;
    };

    ServerTimeService(Keys keys, Engine::Files::Preferences& preferences, Engine::Frame& frame, Logging::ILogger& logger);

    // Returns the seconds since 1970, or 0 if there was no answer.
    virtual Engine::Task<double> RequestTime(Http::RequestRetryService retryService, Engine::CancellationToken token) = 0;

private:
    using Centiseconds = std::chrono::duration<int64_t, std::centi>;

    struct Synced {
        Centiseconds time;
        Centiseconds uptime;

        Centiseconds BootTime() const { return time - uptime; }
    };

    static std::optional<int32_t> EveryTenSeconds(int32_t) { return 10000; }
    Centiseconds Uptime() const;
    void RestoreCache();
    Engine::Task<ServerTimeStatus> Update(Http::RequestRetryService retryService);
    Engine::Task<bool> TryUpdate(Http::RequestRetryService retryService, Engine::CancellationToken stop);

    const Keys m_keys;
    Engine::Files::Preferences& m_preferences;
    Engine::Frame& m_frame;
    Logging::ILogger& m_logger;

    ServerTimeStatus m_status = ServerTimeStatus::NotSynced;
    ServerTimeCachingStatus m_cachingStatus = ServerTimeCachingStatus::Unknown;
    std::optional<Synced> m_synced;
    Engine::CancellationSource m_stop;
    Engine::SharedTasks<std::monostate, ServerTimeStatus> m_update;
};

struct ServerTimeRequestSettings {
    std::string configRoute;
    int32_t defaultTimeoutSeconds = 5;
    RECORD(ServerTimeRequestSettings);
};

// The time in UTC. The request needs no sign-in.
class UtcServerTimeService : public ServerTimeService {
public:
    UtcServerTimeService(ServerTimeRequestSettings settings, Http::HttpService& http,
                         const Http::AuthorizedRequestBuilder& builder, Engine::Files::Preferences& preferences,
                         Engine::Frame& frame, Logging::ILogger& logger);

private:
    Engine::Task<double> RequestTime(Http::RequestRetryService retryService, Engine::CancellationToken token) override;

    const ServerTimeRequestSettings m_settings;
    Http::HttpService& m_http;
    const Http::AuthorizedRequestBuilder& m_builder;
};

// The player's local time. The backend determines the time zone, which can differ from that of the device. For testers.
class LocalServerTimeService : public ServerTimeService {
public:
    LocalServerTimeService(ServerTimeRequestSettings settings, Http::AuthorizedHttpRequestService& http,
                           const Http::AuthorizedRequestBuilder& builder, const User::UserService& user,
                           Engine::Files::Preferences& preferences, Engine::Frame& frame, Logging::ILogger& logger);

private:
    Engine::Task<double> RequestTime(Http::RequestRetryService retryService, Engine::CancellationToken token) override;

    const ServerTimeRequestSettings m_settings;
    Http::AuthorizedHttpRequestService& m_http;
    const Http::AuthorizedRequestBuilder& m_builder;
    const User::UserService& m_user;
};

}
