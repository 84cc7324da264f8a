#pragma once

#include "Engine/Events/Signal.h"
#include "Engine/Frame/Worker.h"
#include "Engine/Tasks/Channel.h"
#include "Modules/Http/AuthorizedHttpRequestService.h"
#include "Modules/Segmentation/RemoteData.h"
#include "Modules/Segmentation/SegmentationCache.h"

namespace Velmora::Segmentation {

enum class ConfigUpdateResult : int32_t { Success, Error };

struct RemoteSegmentationSettings {
    std::string configRoute = "api/configuration";
    std::string configurationChangeCheckRoute = "api/configuration-change/check";
    bool disableConfigApplyOnFetch = false;
    RECORD(RemoteSegmentationSettings);
};

// How a single request is made.
struct RemoteSegmentationConfiguration {
    int32_t timeoutSeconds = 0;  // 0: the usual one
    Http::RequestRetryService retryService = Http::RetryAfter({4000, 4000});
};

// Lays what the backend has chosen for the player over a configuration, whatever the game has in it, and keeps it for
// the next start. The configuration is a record of the given type that stays in its place: whoever reads it always reads
// what holds now. `adapt` is called after every change of it.
class RemoteSegmentationService {
public:
    RemoteSegmentationService(const Engine::RecordType& type, void* configuration, RemoteSegmentationSettings settings,
                              Http::AuthorizedHttpRequestService& http, const Http::AuthorizedRequestBuilder& builder,
                              const User::UserService& user, SegmentationCache cache, Engine::Worker& worker,
                              const Engine::ErrorReporter& errors, Logging::ILogger& logger,
                              std::function<void()> adapt = {});

    // Brings back what was kept at an earlier time.
    Engine::Task<> Initialize();

    // The backend has sent this configuration: the text of its sections as it came, before it is used.
    Engine::Signal<std::string_view> ConfigReceived;

    // A fetch has ended. On success the new configuration is in place.
    Engine::Signal<ConfigUpdateResult> ConfigUpdated;

    // Asks for the configuration and lays it over the one in use; `content` can tell the backend more about the player.
    // One fetch runs at a time, in the order of the calls. Says whether it brought something usable.
    Engine::Task<bool> Fetch(Http::AuthorizedHttpRequestData::Content content = {},
                             RemoteSegmentationConfiguration configuration = {}, Engine::CancellationToken token = {});

    // Whether the backend has another configuration for the player by now.
    Engine::Task<bool> IsUpdateRequired(RemoteSegmentationConfiguration configuration = {},
                                        Engine::CancellationToken token = {});

    // While updates are blocked, what is fetched waits for `ApplyConfig`, or for the next start.
    void BlockConfigUpdate(bool isBlocked) { m_isBlocked = isBlocked; }
    bool ApplyConfig();

    // Forgets what was kept for the next start.
    void Clear();

private:
    struct FetchRequest {
        Http::AuthorizedHttpRequestData::Content content;
        RemoteSegmentationConfiguration configuration;
        Engine::CancellationToken token;
        Engine::TaskSource<bool> done;
    };

    Engine::Task<> RunTaskQueue();
    Engine::Task<bool> FetchNow(const FetchRequest& request);
    Http::HttpRequest Build(const std::string& route, const Http::AuthorizedHttpRequestData::Content& content,
                            const RemoteSegmentationConfiguration& configuration) const;
    // Lays a text over the configuration. False, and nothing has changed, if it is no JSON object.
    bool Apply(const std::string& text);
    Engine::Task<> Save(std::string text);

    const Engine::RecordType& m_type;
    void* const m_configuration;
    const RemoteSegmentationSettings m_settings;
    Http::AuthorizedHttpRequestService& m_http;
    const Http::AuthorizedRequestBuilder& m_builder;
    const User::UserService& m_user;
    const SegmentationCache m_cache;
    Engine::Worker& m_worker;
    Logging::ILogger& m_logger;
    const std::function<void()> m_adapt;

    bool m_isBlocked;
    Engine::Channel<FetchRequest> m_requests;
    Engine::TaskScope m_queue;
};

// The service for one configuration. There may be several, each for its own.
template <class Config>
class RemoteSegmentationServiceOf : public RemoteSegmentationService {
public:
    template <class... Arguments>
    explicit RemoteSegmentationServiceOf(Config& config, Arguments&&... arguments)
        : RemoteSegmentationService(Config::Describe(), &config, std::forward<Arguments>(arguments)...), m_config(config) {}

    Config& GetConfig() const { return m_config; }

private:
    Config& m_config;
};

// May put a configuration right whenever it has changed. It is registered by whoever needs one.
template <class Config>
class ConfigAdapter {
public:
    virtual ~ConfigAdapter() = default;
    virtual void AdaptConfig(Config& config) = 0;
};

// Takes every configuration as it comes.
template <class Config>
class RemoteConfigsAdapter : public ConfigAdapter<Config> {
public:
    void AdaptConfig(Config&) override {}
};

}
