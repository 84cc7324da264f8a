#pragma once

#include <concepts>
#include <memory>
#include <optional>

#include "Engine/Frame/Clock.h"
#include "Engine/Records/RecordJson.h"
#include "Modules/Http/HttpRequest.h"
#include "Modules/Http/HttpResponse.h"

namespace Velmora::Http {

// The content of a request. Other records derive from it and add their members.
struct AuthorizedRequest {
    std::string ts;  // Unix milliseconds; set when the request is built
    RECORD(AuthorizedRequest);
};

struct AuthorizedHttpRequestData {
    class Content {
    public:
        // A default argument of the constructor below would do the same. But if the caller is a coroutine, clang 19 may
        // destroy a default argument that it has never created.
        Content() : Content(AuthorizedRequest()) {}
        template <std::derived_from<AuthorizedRequest> Record>
        Content(Record record)
            : m_write([record = std::make_shared<Record>(std::move(record))](std::string ts) {
                  record->ts = std::move(ts);
                  return Engine::ToJson(*record);
              }) {}

        std::string ToJson(std::string ts) const { return m_write(std::move(ts)); }

    private:
        std::function<std::string(std::string ts)> m_write;
    };

    std::string accessToken;
    std::string route;
    std::optional<Content> content = Content();  // GET requests send only its `ts`; nullopt sends nothing
    std::optional<std::vector<Header>> headers;  // if set, sent instead of "X-API-KEY" and "accept-encoding"
    RequestMethod requestMethod = RequestMethod::Post;
    int32_t timeoutSeconds = 5;
    RequestRetryService retryService = RetryAfter({3000, 10000});
};

enum class Environment : int32_t { Development, Production };

struct EnvironmentConfiguration {
    Environment environment = Environment::Development;
    std::string serverUrl;
    std::string secret;  // the key of the signatures; it is never sent
    RECORD(EnvironmentConfiguration);
};

// The first production environment is used.
struct AuthorizedRequestBuilderConfiguration {
    std::vector<EnvironmentConfiguration> environments;
    std::string gameEndPoint;  // the first part of the path of every request
    RECORD(AuthorizedRequestBuilderConfiguration);

    EnvironmentConfiguration* Actual();
};

class AuthorizedRequestBuilder {
public:
    // Throws std::invalid_argument if no production environment is configured.
    AuthorizedRequestBuilder(AuthorizedRequestBuilderConfiguration configuration, const Engine::Clock& clock);

    const std::string& ServerUrl() const { return m_environment.serverUrl; }

    HttpRequest Build(const AuthorizedHttpRequestData& data) const;

private:
    EnvironmentConfiguration m_environment;
    std::string m_gameEndPoint;
    const Engine::Clock& m_clock;
};

struct ResponseError {
    std::string message;
    std::string code;
    std::vector<std::string> validation;
    std::string trace;
    RECORD(ResponseError);
};

// The structure around every answer. Only the HTTP status tells whether a request has succeeded, not `success`.
template <class T>
struct ResponseData {
    std::optional<T> data;
    ResponseError error;
    std::string sig;
    bool success = false;
    RECORD(ResponseData);
};
template <class T>
RECORD_MEMBERS(ResponseData<T>, "Velmora.Http.ResponseData", data, error, sig, success)

template <class T>
HttpResponse<T> DataOf(HttpResponse<ResponseData<T>> answer) {
    HttpResponse<T> data{std::move(answer), std::nullopt};
    if (answer.response) data.response = std::move(answer.response->data);
    return data;
}

namespace ServerErrorCode {
inline constexpr const char* Undefined = "Undefined";
inline constexpr const char* ApiJwtException = "ApiJwtException";  // the access token has expired
inline constexpr const char* ApiSigException = "ApiSigException";
inline constexpr const char* ApiValidationException = "ApiValidationException";
inline constexpr const char* ApiFacebookException = "ApiFacebookException";
inline constexpr const char* ApiSecurityException = "ApiSecurityException";
inline constexpr const char* ApiRateLimitException = "ApiRateLimitException";
inline constexpr const char* MultiplyAccountException = "MultiplyAccountException";  // signed in on another device
}

}
