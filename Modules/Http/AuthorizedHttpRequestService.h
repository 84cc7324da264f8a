#pragma once

#include "Engine/Events/Signal.h"
#include "Engine/Tasks/SharedTasks.h"
#include "Modules/Http/AuthorizedRequest.h"
#include "Modules/Http/HttpService.h"
#include "Modules/User/UserService.h"

namespace Velmora::Http {

// Sends requests to the backend for a signed-in player. If the access token has expired, it is refreshed once for all
// waiting requests, and the rejected requests are sent again.
class AuthorizedHttpRequestService {
public:
    // Creates the request. It is called again after the token was refreshed, so it must read the current token itself.
    using BuildRequest = std::function<HttpRequest()>;

    AuthorizedHttpRequestService(HttpService& http, const AuthorizedRequestBuilder& builder, User::UserService& user,
                                 const Engine::ErrorReporter& errors)
        : m_http(http), m_builder(builder), m_user(user), m_refresh(errors) {}

    // Fires when the backend rejects a request because the player has signed in on another device. The argument is the
    // backend's error code.
    Engine::Signal<const std::string&> OnAuthenticationInvalid;

    // If the player is not signed in, nothing is sent and the response is an error.
    Engine::Task<HttpResponse<std::string>> Request(BuildRequest buildRequest, Engine::CancellationToken token = {});

    // Returns the member `data` of the answer (see ResponseData).
    template <class Record>
    Engine::Task<HttpResponse<Record>> Request(BuildRequest buildRequest, Engine::CancellationToken token = {}) {
        co_return DataOf(m_http.Read<ResponseData<Record>>(co_await Request(std::move(buildRequest), std::move(token))));
    }

private:
    Engine::Task<HttpResult> RefreshToken();
    Engine::Task<HttpResult> StartOrJoinRefresh(Engine::CancellationToken token);

    HttpService& m_http;
    const AuthorizedRequestBuilder& m_builder;
    User::UserService& m_user;
    Engine::SharedTasks<std::monostate, HttpResult> m_refresh;
    std::string m_expired;  // the access token at the start of the last refresh
};

}
