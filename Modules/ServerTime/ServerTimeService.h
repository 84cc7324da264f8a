#pragma once

#include "Engine/Files/Preferences.h"
#include "Engine/Frame/Frame.h"
#include "Engine/Tasks/SharedTasks.h"
#include "Modules/Http/AuthorizedHttpRequestService.h"

namespace Velmora::ServerTime {

enum class ServerTimeStatus : int32_t { NotSynced, Updating, Synced, Failed, Stopped };
ENUM_NAMES(ServerTimeStatus, NotSynced, Updating, Synced, Failed, Stopped)

// Where the time comes from that was kept on the device: nowhere yet, an earlier run, or an answer in this one.
enum class ServerTimeCachingStatus : int32_t { Unknown, NotCached, UsingOldCache, UsingNewCache, CacheInvalidated };
ENUM_NAMES(ServerTimeCachingStatus, Unknown, NotCached, UsingOldCache, UsingNewCache, CacheInvalidated)

// A clock that shows the backend's time, so that nobody gains anything by setting the device's. It asks for the time once,
// and from then on counts how long the device has been running since. What it knows is kept: when the application is
// started again the clock is right at once, unless the device was restarted as well.
class ServerTimeService {
public:
    virtual ~ServerTimeService() = default;

    // How the last update ended, or that one is under way.
    ServerTimeStatus Status() const { return m_status; }
    ServerTimeCachingStatus CachingStatus() const { return m_cachingStatus; }

    // What the clock shows, counted from 1970. None as long as the backend has never been heard.
    std::optional<Engine::Ticks> Time() const;

    // Asks the backend, once for all who call meanwhile, and gives how that ended. A clock that could not be set runs on as
    // before. Without `retryService` it is tried every ten seconds until it succeeds; `token` ends this caller's wait only.
    Engine::Task<ServerTimeStatus> UpdateServerTimeAsync(Http::RequestRetryService retryService = EveryTenSeconds,
                                                         Engine::CancellationToken token = {});

    // Ends an update that is under way, for all who wait for it.
    void StopUpdate() { m_stop.Cancel(); }

    // Fires whenever the backend has set the clock.
    Engine::Signal<> OnTimeSynced;

    // For testers: the clock shows so much more.
    Engine::Ticks shift{};

protected:
    // The preferences keep the clock under these keys.
    struct Keys {
        const char* time;
        const char* uptime;
    };

    ServerTimeService(Keys keys, Engine::Files::Preferences& preferences, Engine::Frame& frame, Logging::ILogger& logger);

    // The time in seconds since 1970, or 0 if there was no answer.
    virtual Engine::Task<double> RequestTime(Http::RequestRetryService retryService, Engine::CancellationToken token) = 0;

private:
    using Centiseconds = std::chrono::duration<int64_t, std::centi>;

    // What the backend's clock showed, and how long the device had been running then.
    struct Synced {
        Centiseconds time;
        Centiseconds uptime;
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

// The time in UTC, which the backend tells everybody.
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

// What a clock on the wall shows where the backend has the player's account. Testers watch it.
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
