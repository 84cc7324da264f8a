#include "Modules/Http/AuthorizedHttpRequestService.h"

namespace Velmora::Http {

namespace {

struct RefreshTokenRequestData : AuthorizedRequest {
    std::string refresh_token;
    bool is_unique_session = true;
    RECORD(RefreshTokenRequestData);
};
RECORD_MEMBERS_OF(RefreshTokenRequestData, AuthorizedRequest, "Velmora.Http.RefreshTokenRequestData", refresh_token,
                  is_unique_session)

struct RefreshTokenResponseData {
    std::string accessToken;
    std::string refreshToken;
    RECORD(RefreshTokenResponseData);
};
RECORD_MEMBERS(RefreshTokenResponseData, "Velmora.Http.RefreshTokenResponseData", accessToken, refreshToken)

struct ErrorAnswer {
    ResponseError error;
    RECORD(ErrorAnswer);
};
RECORD_MEMBERS(ErrorAnswer, "Velmora.Http.ErrorAnswer", error)

// HttpService returns the body of an error answer as `errorMessage`.
void DetectErrorCode(HttpResult& result) {
    if (result.errorType != ErrorType::WebRequestError || result.errorMessage.empty()) return;
    ErrorAnswer answer;
    if (const auto fault = Engine::OverwriteFromJson(answer, result.errorMessage)) {
        result.errorCode = ServerErrorCode::Undefined;
        result.errorMessage = *fault;
    } else {
        result.errorCode = answer.error.code;
    }
}

}

Engine::Task<HttpResponse<std::string>> AuthorizedHttpRequestService::Request(BuildRequest buildRequest,
                                                                              Engine::CancellationToken token) {
    if (!m_user.IsAuthorized()) {
        co_return {{.errorType = ErrorType::Unknown,
                    .errorCode = ServerErrorCode::ApiJwtException,
                    .errorMessage = "Not authorized user"},
                   std::nullopt};
    }
    // False once the player has a new token, from the refresh or from signing in again.
    const auto isExpired = [this] { return m_user.AccessToken() == m_expired; };
    if (m_refresh.IsRunning({}) && isExpired()) {
        const HttpResult refreshed = co_await StartOrJoinRefresh(token);
        if (!refreshed.IsSuccess() && isExpired()) co_return {refreshed, std::nullopt};
    }

    const HttpRequest request = buildRequest();
    HttpResponse<std::string> response = co_await m_http.Request(request, token);
    if (response.IsSuccess()) co_return response;
    DetectErrorCode(response);
    if (response.errorCode == ServerErrorCode::MultiplyAccountException) {
        try {
            OnAuthenticationInvalid.Fire(response.errorCode);
        } catch (const std::exception& error) {
            response.errorCode = ServerErrorCode::Undefined;
            response.errorMessage = error.what();
        }
    }
    if (response.errorCode != ServerErrorCode::ApiJwtException) co_return response;
    if (!m_user.IsAuthorized()) {
        response.errorCode = ServerErrorCode::Undefined;
        response.errorMessage = "Signed out while the request was under way";
        co_return response;
    }

    // Another request may have refreshed the token since this one was sent.
    if (request.accessToken == m_user.AccessToken()) {
        HttpResult refreshed = co_await StartOrJoinRefresh(token);
        refreshed.responseCode = response.responseCode;
        if (!refreshed.IsSuccess() && isExpired()) co_return {refreshed, std::nullopt};
    }
    co_return co_await m_http.Request(buildRequest(), token);
}

// The refresh goes on if the caller is cancelled. A refresh token can only be used once, so the answer must not be lost.
Engine::Task<HttpResult> AuthorizedHttpRequestService::StartOrJoinRefresh(Engine::CancellationToken token) {
    return m_refresh.StartOrJoin({}, [this] { return RefreshToken(); }, std::move(token));
}

Engine::Task<HttpResult> AuthorizedHttpRequestService::RefreshToken() {
    const std::string expired = m_expired = m_user.AccessToken();
    RefreshTokenRequestData content;
    content.refresh_token = m_user.RefreshToken();
    content.is_unique_session = m_user.IsUniqueSession();
    const auto answer = DataOf(co_await m_http.Request<ResponseData<RefreshTokenResponseData>>(
        m_builder.Build({.accessToken = expired, .route = "api/secure/refresh-token", .content = content})));
    if (!answer.IsSuccess()) co_return HttpResult{.errorType = answer.errorType, .errorMessage = answer.errorMessage};
    if (!answer.response || answer.response->accessToken.empty()) {
        co_return HttpResult{.errorType = ErrorType::WebRequestError,
                             .errorCode = ServerErrorCode::Undefined,
                             .errorMessage = "The answer to the refresh has no token."};
    }
    // If the player has signed out or signed in again in the meantime, the current tokens are kept.
    if (m_user.AccessToken() == expired) {
        const std::string& refreshToken = answer.response->refreshToken;
        m_user.UpdateToken(
            User::TokenPair{answer.response->accessToken, refreshToken.empty() ? m_user.RefreshToken() : refreshToken});
    }
    co_return HttpResult{};
}

}
