#pragma once

#include <set>

#include "Modules/Http/AuthorizedHttpRequestService.h"

namespace Velmora::CloudStorage {

enum class CloudProcessResult : int32_t {
    Success,
    HttpError,
    SessionError,  // the player is not signed in, or the backend accepts the session no more
    Cancelled,
    Error,
    MultipleRequests,  // the same is under way already
};
ENUM_NAMES(CloudProcessResult, Success, HttpError, SessionError, Cancelled, Error, MultipleRequests)

template <class Record>
struct CloudStorageResult {
    CloudProcessResult result = CloudProcessResult::Error;
    std::optional<Record> data;  // of a success
};

// How often a request that got no answer is sent again, and after how long. The default is not at all.
struct CloudRetryConfig {
    int32_t maxRetryNumber = 0;
    int32_t retryIntervalMs = 0;
};

struct CloudStorageSettings {
    int32_t defaultTimeoutSeconds = 5;
    RECORD(CloudStorageSettings);
};

// Keeps records of the player with the backend, each under a route of its own. Every outcome is a result.
class CloudStorage {
public:
    CloudStorage(CloudStorageSettings settings, Http::AuthorizedHttpRequestService& http,
                 const Http::AuthorizedRequestBuilder& builder, const User::UserService& user, Logging::ILogger& logger)
        : m_settings(std::move(settings)), m_http(http), m_builder(builder), m_user(user), m_logger(logger) {}

    template <class Response>
    Engine::Task<CloudStorageResult<Response>> TryLoad(std::string endpoint, CloudRetryConfig retry = {},
                                                       Engine::CancellationToken token = {}) {
        return Send<Response>(m_activeLoads, std::move(endpoint), {}, retry, std::move(token), CloudProcessResult::Error);
    }

    template <class Response, class Record>
    Engine::Task<CloudStorageResult<Response>> TrySave(std::string endpoint, Record data, CloudRetryConfig retry = {},
                                                       Engine::CancellationToken token = {}) {
        SaveRequest<Record> request;
        request.data = std::move(data);
        return Send<Response>(m_activeSaves, std::move(endpoint), std::move(request), retry, std::move(token),
                              CloudProcessResult::HttpError);
    }

private:
    template <class Record>
    struct SaveRequest : Http::AuthorizedRequest {
        Record data;
        RECORD(SaveRequest);
    };

    // An endpoint for as long as it is asked something.
    class Active {
    public:
        Active(std::set<std::string>& endpoints, const std::string& endpoint)
            : m_endpoints(endpoints), m_endpoint(endpoints.insert(endpoint)) {}
        Active(const Active&) = delete;
        ~Active() {
            if (IsFirst()) m_endpoints.erase(m_endpoint.first);
        }
        bool IsFirst() const { return m_endpoint.second; }

    private:
        std::set<std::string>& m_endpoints;
        std::pair<std::set<std::string>::iterator, bool> m_endpoint;
    };

    template <class Response>
    Engine::Task<CloudStorageResult<Response>> Send(std::set<std::string>& active, std::string endpoint,
                                                    Http::AuthorizedHttpRequestData::Content content, CloudRetryConfig retry,
                                                    Engine::CancellationToken token, CloudProcessResult withoutData) {
        const Active request(active, endpoint);
        if (const auto refused = Refuse(request, endpoint)) co_return {*refused, std::nullopt};
        try {
            auto response =
                co_await m_http.Request<Response>([&] { return Build(endpoint, content, retry); }, std::move(token));
            if (response.IsSuccess() && response.response) {
                co_return {CloudProcessResult::Success, std::move(response.response)};
            }
            co_return {response.IsSuccess() ? withoutData : FailureOf(response), std::nullopt};
        } catch (const Engine::Cancelled&) {
            co_return {CloudProcessResult::Cancelled, std::nullopt};
        }
    }

    std::optional<CloudProcessResult> Refuse(const Active& request, const std::string& endpoint);
    static CloudProcessResult FailureOf(const Http::HttpResult& result);
    Http::HttpRequest Build(const std::string& endpoint, const Http::AuthorizedHttpRequestData::Content& content,
                            CloudRetryConfig retry) const;

    const CloudStorageSettings m_settings;
    Http::AuthorizedHttpRequestService& m_http;
    const Http::AuthorizedRequestBuilder& m_builder;
    const User::UserService& m_user;
    Logging::ILogger& m_logger;
    std::set<std::string> m_activeLoads;
    std::set<std::string> m_activeSaves;
};

template <class Record>
RECORD_MEMBERS_OF(CloudStorage::SaveRequest<Record>, Http::AuthorizedRequest, "Velmora.CloudStorage.SaveRequest", data)

}
