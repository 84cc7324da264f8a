#include "Modules/Http/AuthorizedRequest.h"

#include <algorithm>
#include <chrono>
#include <stdexcept>

#include "Engine/Crypto/Hash.h"
#include "Engine/Json/JsonWriter.h"

namespace Velmora::Http {

RECORD_MEMBERS(AuthorizedRequest, "Velmora.Http.AuthorizedRequest", ts)
RECORD_MEMBERS(EnvironmentConfiguration, "Velmora.Http.EnvironmentConfiguration", environment, serverUrl, secret)
RECORD_MEMBERS(AuthorizedRequestBuilderConfiguration, "Velmora.Http.AuthorizedRequestBuilderConfiguration", environments,
               gameEndPoint)
RECORD_MEMBERS(ResponseError, "Velmora.Http.ResponseError", message, code, validation, trace)

EnvironmentConfiguration* AuthorizedRequestBuilderConfiguration::Actual() {
    const auto found = std::ranges::find(environments, Environment::Production, &EnvironmentConfiguration::environment);
    return found == environments.end() ? nullptr : &*found;
}

AuthorizedRequestBuilder::AuthorizedRequestBuilder(AuthorizedRequestBuilderConfiguration configuration,
                                                   const Engine::Clock& clock)
    : m_gameEndPoint(std::move(configuration.gameEndPoint)), m_clock(clock) {
    const auto* environment = configuration.Actual();
    if (!environment) throw std::invalid_argument("no production environment of the backend is configured");
    m_environment = *environment;
}

HttpRequest AuthorizedRequestBuilder::Build(const AuthorizedHttpRequestData& data) const {
    HttpRequest request;
    request.method = data.requestMethod;
    request.url = m_environment.serverUrl + "/" + m_gameEndPoint + "/" + data.route;
    request.headers =
        data.headers.value_or(std::vector<Header>{{"X-API-KEY", data.accessToken}, {"accept-encoding", "gzip"}});
    request.timeoutSeconds = data.timeoutSeconds;
    request.retryService = data.retryService;
    request.accessToken = data.accessToken;

    if (!data.content) return request;
    const auto now = std::chrono::floor<std::chrono::milliseconds>(m_clock.UtcNow().time_since_epoch());
    const std::string ts = std::to_string(now.count());
    if (data.requestMethod == RequestMethod::Get) {
        request.url += "?ts=" + ts;
    } else {
        // The body must contain exactly the text that was signed.
        const std::string content = data.content->ToJson(ts);
        Engine::JsonWriter body;
        body.StartObject();
        body.Name("request_data");
        body.Json(content);
        body.Name("sig");
        body.Text(Engine::Crypto::Md5(m_environment.secret + content));
        body.EndObject();
        request.body = body.Take();
    }
    return request;
}

}
