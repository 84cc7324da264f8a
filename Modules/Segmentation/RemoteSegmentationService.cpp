#include "Modules/Segmentation/RemoteSegmentationService.h"

#include "Engine/Json/JsonReader.h"
#include "Engine/Records/RecordJson.h"

namespace Velmora::Segmentation {

RECORD_MEMBERS(UserData, "Velmora.Segmentation.UserData", id)
RECORD_MEMBERS(AbTest, "Velmora.Segmentation.AbTest", id, segmentTitle)
RECORD_MEMBERS(ParameterGroup, "Velmora.Segmentation.ParameterGroup", id, title)
RECORD_MEMBERS(RemoteSegmentationSettings, "Velmora.Segmentation.RemoteSegmentationSettings", configRoute,
               configurationChangeCheckRoute, disableConfigApplyOnFetch)

namespace {

// An empty configuration, for reading only the other parts of an answer.
struct NoSections {
    RECORD(NoSections);
};
RECORD_MEMBERS(NoSections, "Velmora.Segmentation.NoSections")

struct SegmentationCheckResponse {
    bool isChanged = false;
    RECORD(SegmentationCheckResponse);
};
RECORD_MEMBERS(SegmentationCheckResponse, "Velmora.Segmentation.SegmentationCheckResponse", isChanged)

}

// Older versions of the game also cached the configuration that they were shipped with. It must not replace the newer
// one of this version.
static bool IsShipped(const std::string& kept) {
    const auto answer = Engine::FromJson<RemoteData<NoSections>>(kept);
    return answer && answer->data.user.id == 0 && answer->data.configHash.empty();
}

// The JSON text of the configuration in an answer of the backend. Empty if there is none.
static std::string_view FindConfigs(std::string_view answer) {
    if (answer.empty()) return {};
    Engine::JsonReader::Validate(answer);
    Engine::JsonReader reader(answer);
    reader.Next();
    for (const std::string_view name : {"data", "configs"}) {
        if (reader.Token() != Engine::JsonToken::StartObject) return {};
        while (reader.Next() == Engine::JsonToken::Name && reader.Text() != name) reader.Skip();
        if (reader.Token() != Engine::JsonToken::Name) return {};
        reader.Next();
    }
    return reader.Token() == Engine::JsonToken::StartObject ? reader.Skip() : std::string_view();
}

RemoteSegmentationService::RemoteSegmentationService(const Engine::RecordType& type, void* configuration,
                                                     RemoteSegmentationSettings settings,
                                                     Http::AuthorizedHttpRequestService& http,
                                                     const Http::AuthorizedRequestBuilder& builder,
                                                     const User::UserService& user, SegmentationCache cache,
                                                     Engine::Worker& worker, const Engine::ErrorReporter& errors,
                                                     Logging::ILogger& logger, std::function<void()> adapt)
    : m_type(type), m_configuration(configuration), m_settings(std::move(settings)), m_http(http), m_builder(builder),
      m_user(user), m_cache(std::move(cache)), m_worker(worker), m_logger(logger), m_adapt(std::move(adapt)),
      m_isBlocked(m_settings.disableConfigApplyOnFetch), m_queue(errors) {
    m_queue.Run(RunTaskQueue());
}

Engine::Task<> RemoteSegmentationService::Initialize() {
    m_logger.Information("{0} Initialize", Tag);
    if (m_adapt) m_adapt();
    const std::string cached = co_await m_worker.Run([cache = m_cache] { return cache.Load(); });
    if (!ApplyCached(cached)) {
        m_logger.Information("{0} Can't find local configs will be using default", Tag);
    }
}

bool RemoteSegmentationService::ApplyCached(const std::string& cached) {
    return !cached.empty() && !IsShipped(cached) && Apply(cached);
}

bool RemoteSegmentationService::Apply(const std::string& text) {
    const auto fault = Engine::OverwriteFromJson(m_type, m_configuration, text);
    if (fault) m_logger.Error("{0} Invalid configuration: {1}", Tag, *fault);
    if (!fault && m_adapt) m_adapt();
    return !fault;
}

Engine::Task<> RemoteSegmentationService::Save(std::string text) {
    m_logger.Information("{0} Save and cache config", Tag);
    m_logger.Information("{0} With data {1}", Tag, text);
    co_await m_worker.Run([cache = m_cache, text = std::move(text)] { cache.Save(text); });
}

Engine::Task<bool> RemoteSegmentationService::Fetch(Http::AuthorizedHttpRequestData::Content content,
                                                    RemoteSegmentationConfiguration configuration,
                                                    Engine::CancellationToken token) {
    const Engine::TaskSource<bool> done;
    m_requests.Write({std::move(content), std::move(configuration), std::move(token), done});
    co_return co_await done.Wait();
}

Engine::Task<> RemoteSegmentationService::RunTaskQueue() {
    while (auto request = co_await m_requests.Read()) {
        if (request->token.IsCancelled()) {
            request->done.Cancel();
            continue;
        }
        Engine::Task<bool> fetch = FetchNow(*request);
        const bool hasEnded = co_await fetch.Settled() == Engine::TaskStatus::Succeeded;
        if (!hasEnded) m_logger.Error(fetch.Error(), "{0} Request failed in segmentation queue", Tag);
        request->done.SetValue(hasEnded && fetch.Take());
    }
}

Engine::Task<bool> RemoteSegmentationService::FetchNow(const FetchRequest& request) {
    m_logger.Debug("{0} Fetch", Tag);
    const auto response = co_await m_http.Request(
        [&] { return Build(m_settings.configRoute, request.content, request.configuration); }, request.token);
    if (!response.IsSuccess()) {
        m_logger.Warning("{0} Fetch un successful. Error type : {1}", Tag, response.errorType);
        ConfigUpdated.Fire(ConfigUpdateResult::Error);
        co_return false;
    }
    m_logger.Information("{0} Fetch success", Tag);
    m_logger.Information("{0} Deserialize config", Tag);
    // `FindConfigs` throws if the answer isn't valid JSON, so such an answer is never saved for the next start.
    const std::string& text = *response.response;
    const std::string_view configs = FindConfigs(text);
    if (configs.empty()) {
        m_logger.Information("{0} Empty config from server", Tag);
    } else {
        ConfigReceived.Fire(configs);
        if (!m_isBlocked && !Apply(text)) co_return false;
        co_await Save(text);
    }
    ConfigUpdated.Fire(ConfigUpdateResult::Success);
    co_return true;
}

Engine::Task<bool> RemoteSegmentationService::IsUpdateRequired(RemoteSegmentationConfiguration configuration,
                                                               Engine::CancellationToken token) {
    m_logger.Debug("{0} IsUpdateRequired Check", Tag);
    const auto response = co_await m_http.Request<SegmentationCheckResponse>(
        [&] { return Build(m_settings.configurationChangeCheckRoute, {}, configuration); }, std::move(token));
    const bool isRequired = response.response && response.response->isChanged;
    m_logger.Debug("{0} IsUpdateRequired result: {1}", Tag, isRequired);
    co_return isRequired;
}

Http::HttpRequest RemoteSegmentationService::Build(const std::string& route,
                                                   const Http::AuthorizedHttpRequestData::Content& content,
                                                   const RemoteSegmentationConfiguration& configuration) const {
    Http::AuthorizedHttpRequestData data{
        .accessToken = m_user.AccessToken(), .route = route, .content = content, .retryService = configuration.retryService};
    if (configuration.timeoutSeconds != 0) data.timeoutSeconds = configuration.timeoutSeconds;
    return m_builder.Build(data);
}

void RemoteSegmentationService::BlockConfigUpdate(bool isBlocked) {
    m_logger.Debug("{0} Configuration apply set to {1} ", Tag, isBlocked);
    m_isBlocked = isBlocked;
}

bool RemoteSegmentationService::ApplyConfig() {
    if (m_isBlocked) return false;
    const std::string cached = m_worker.RunNow([cache = m_cache] { return cache.Load(); });
    return ApplyCached(cached);
}

void RemoteSegmentationService::Clear() {
    m_worker.RunNow([cache = m_cache] { cache.Delete(); });
}

}
