#pragma once

#include "Engine/Events/Signal.h"
#include "Engine/Tasks/SharedTasks.h"
#include "Modules/Http/AuthorizedRequest.h"
#include "Modules/Http/HttpService.h"
#include "Modules/User/UserService.h"

namespace Velmora::Http {

// Calls the backend for a player who is signed in. When the access token has expired it gets a new one, once for all who
// wait, and sends again what was refused.
class AuthorizedHttpRequestService {
public:
    // Makes the request; called again when it has to be sent with a new token. So read the token in it.
    using BuildRequest = std::function<HttpRequest()>;

    AuthorizedHttpRequestService(HttpService& http, const AuthorizedRequestBuilder& builder, User::UserService& user,
                                 const Engine::ErrorReporter& errors)
        : m_http(http), m_builder(builder), m_user(user), m_refresh(errors) {}

    // The session is lost: the player went on elsewhere. Tells the backend's error code.
    Engine::Signal<const std::string&> OnAuthenticationInvalid;

    // The body of the answer as it came. Nothing is sent when nobody is signed in.
    Engine::Task<HttpResponse<std::string>> Request(BuildRequest buildRequest, Engine::CancellationToken token = {});

    // What the answer holds as its data.
    template <class Record>
    Engine::Task<HttpResponse<Record>> Request(BuildRequest buildRequest, Engine::CancellationToken token = {}) {
        co_return DataOf(ReadAs<ResponseData<Record>>(co_await Request(std::move(buildRequest), std::move(token))));
    }

private:
    Engine::Task<HttpResult> RefreshToken();
    Engine::Task<HttpResult> StartOrJoinRefresh(Engine::CancellationToken token);

    HttpService& m_http;
    const AuthorizedRequestBuilder& m_builder;
    User::UserService& m_user;
    Engine::SharedTasks<std::monostate, HttpResult> m_refresh;
    std::string m_expired;  // the access token that was refreshed last
};

}
