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

// Settings for a single request.
struct RemoteSegmentationConfiguration {
    int32_t timeoutSeconds = 0;  // 0 for the default timeout
    Http::RequestRetryService retryService = Http::RetryAfter({4000, 4000});
};

// Changes the game's configuration to the one that the backend has chosen for the player, and caches it for the next
// start. `configuration` is a record of the type `type`. It is changed in place, so code that reads it always gets the
// current values. `adapt` is called by `Initialize` and after every change.
class RemoteSegmentationService {
public:
    RemoteSegmentationService(const Engine::RecordType& type, void* configuration, RemoteSegmentationSettings settings,
                              Http::AuthorizedHttpRequestService& http, const Http::AuthorizedRequestBuilder& builder,
                              const User::UserService& user, SegmentationCache cache, Engine::Worker& worker,
                              const Engine::ErrorReporter& errors, Logging::ILogger& logger,
                              std::function<void()> adapt = {});

    // Applies the cached configuration.
    Engine::Task<> Initialize();

    // Fires when a configuration has arrived, before it is applied. The argument is its JSON text.
    Engine::Signal<std::string_view> ConfigReceived;

    // Fires when a fetch has ended. On success, the new configuration is already in use, unless updates are blocked.
    // Does not fire if the answer is invalid, or if the fetch was cancelled before its request.
    Engine::Signal<ConfigUpdateResult> ConfigUpdated;

    // `content` can tell the backend more about the player. An answer without a configuration changes nothing and
    // counts as a success.
    Engine::Task<bool> Fetch(Http::AuthorizedHttpRequestData::Content content = {},
                             RemoteSegmentationConfiguration configuration = {}, Engine::CancellationToken token = {});

    // Asks the backend whether it now has another configuration for the player. Returns false if the request fails.
    Engine::Task<bool> IsUpdateRequired(RemoteSegmentationConfiguration configuration = {},
                                        Engine::CancellationToken token = {});

    // While updates are blocked, a fetched configuration is only cached. It is applied by `ApplyConfig` once updates
    // are allowed again, or at the next start.
    void BlockConfigUpdate(bool isBlocked);
    bool ApplyConfig();

    // Deletes the cached configuration.
    void Clear();

private:
    static constexpr const char* Tag = "[RemoteSegmentationService]";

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
    bool ApplyCached(const std::string& cached);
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

// Adjusts a configuration at the start and after each change.
template <class Config>
class ConfigAdapter {
public:
    virtual ~ConfigAdapter() = default;
    virtual void AdaptConfig(Config& config) = 0;
};

template <class Config>
class RemoteConfigsAdapter : public ConfigAdapter<Config> {
public:
    void AdaptConfig(Config&) override {}
};

}
