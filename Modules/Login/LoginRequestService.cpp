#include "Modules/Login/LoginRequestService.h"

#include <charconv>

namespace Velmora::Login {

using Http::ErrorType;

RECORD_MEMBERS(LoginCoreSettings, "Velmora.Login.LoginCoreSettings", route, checkUserRoute, deleteUserRoute, mergeRoute)

struct LoginRequestService::AuthorizationRequestData : Http::AuthorizedRequest {
    std::string installation_token;
    std::string device_id;
    std::string application_id;
    std::string appsflyer_id;
    std::string version;
    std::string language;
    std::string platform;
    int64_t install_date = 0;
    bool is_old = false;
    std::string campaign;
    std::string traffic_type;
    std::string inter_ecpm;
    std::string social_id;
    bool is_unique_session = true;
    RECORD(AuthorizationRequestData);
};
RECORD_MEMBERS_OF(LoginRequestService::AuthorizationRequestData, Http::AuthorizedRequest,
                  "Velmora.Login.AuthorizationRequestData", installation_token, device_id, application_id, appsflyer_id,
                  version, language, platform, install_date, is_old, campaign, traffic_type, inter_ecpm, social_id,
                  is_unique_session)

struct LoginRequestService::AuthorizationResponseData {
    std::string accessToken;
    std::string refreshToken;
    std::vector<User::UserInfo> accounts;
    RECORD(AuthorizationResponseData);
};
RECORD_MEMBERS(LoginRequestService::AuthorizationResponseData, "Velmora.Login.AuthorizationResponseData", accessToken,
               refreshToken, accounts)

namespace {

struct MergeRequest : Http::AuthorizedRequest {
    int32_t main_user_id = 0;
    int32_t second_user_id = 0;
    RECORD(MergeRequest);
};
RECORD_MEMBERS_OF(MergeRequest, Http::AuthorizedRequest, "Velmora.Login.MergeRequest", main_user_id, second_user_id)

struct DeleteRequest : Http::AuthorizedRequest {
    std::string type = "delete";
    RECORD(DeleteRequest);
};
RECORD_MEMBERS_OF(DeleteRequest, Http::AuthorizedRequest, "Velmora.Login.DeleteRequest", type)

std::string TextOf(double number) {
    char digits[32];
    return {digits, std::to_chars(digits, std::end(digits), number).ptr};
}

}

LoginRequestService::LoginRequestService(LoginCoreSettings settings, Http::HttpService& http,
                                         Http::AuthorizedHttpRequestService& authorized,
                                         const Http::AuthorizedRequestBuilder& builder, const User::UserService& user,
                                         const Platform::Device& device, InstallationTokenProvider& installation,
                                         Logging::ILogger& logger)
    : m_settings(std::move(settings)), m_http(http), m_authorized(authorized), m_builder(builder), m_user(user),
      m_device(device), m_installation(installation), m_logger(logger) {}

Http::HttpRequest LoginRequestService::Build(std::string accessToken, std::string route,
                                             Http::AuthorizedHttpRequestData::Content content,
                                             const RequestConfiguration& configuration) const {
    Http::AuthorizedHttpRequestData data{.accessToken = std::move(accessToken),
                                         .route = std::move(route),
                                         .content = std::move(content),
                                         .retryService = configuration.retryService};
    if (configuration.timeoutSeconds > 0) data.timeoutSeconds = configuration.timeoutSeconds;
    return m_builder.Build(data);
}

Engine::Task<AuthorizeResult> LoginRequestService::SignIn(AuthAdapterId adapterId, std::string route, std::string socialId,
                                                          LoginInfo loginInfo, RequestConfiguration configuration,
                                                          Engine::CancellationToken token) {
    AuthorizationRequestData request;
    request.installation_token = m_installation.GetToken();
    request.device_id = m_device.id;
    request.application_id = m_device.applicationId;
    request.appsflyer_id = loginInfo.externalAnalyticsId;
    request.version = m_device.applicationVersion;
    request.language = m_device.language;
    request.platform = m_device.platform;
    request.install_date = m_installation.GetInstallDate();
    request.is_old = !loginInfo.isFirstSession;
    request.campaign = loginInfo.campaign;
    request.traffic_type = loginInfo.trafficType;
    request.inter_ecpm = TextOf(loginInfo.interEcpm);
    request.social_id = std::move(socialId);
    request.is_unique_session = m_user.IsUniqueSession();
    const auto response = co_await m_http.Request<Http::ResponseData<AuthorizationResponseData>>(
        Build({}, std::move(route), std::move(request), configuration), token);
    co_return Process(Http::DataOf(response), adapterId);
}

AuthorizeResult LoginRequestService::Process(const Http::HttpResponse<AuthorizationResponseData>& response,
                                             const AuthAdapterId& adapterId) {
    const auto ended = [&](AuthResult result) { return AuthorizeResult{.result = result, .adapterId = adapterId}; };
    switch (response.errorType) {
        case ErrorType::None:
            break;
        case ErrorType::RequestCanceled:
            m_logger.Information("{0} Authorization request canceled.", Tag);
            return ended(AuthResult::Canceled);
        case ErrorType::WebRequestError:
            m_logger.Error("{0} Authorization request failed with web request error. Message: {1}", Tag,
                           response.errorMessage);
            return ended(AuthResult::HttpError);
        default:
            m_logger.Error("{0} Authorization failed with error {1}", Tag, response.errorType);
            return ended(AuthResult::Fail);
    }
    if (!response.response || response.response->accounts.empty()) {
        m_logger.Warning("{0} No accounts found.", Tag);
        return ended(AuthResult::Fail);
    }
    const AuthorizationResponseData& data = *response.response;
    if (data.accounts.size() > 1) {
        m_logger.Warning("{0} Multiple accounts found.", Tag);
        AuthorizeResult conflict = ended(AuthResult::Conflict);
        conflict.conflict = data.accounts;
        return conflict;
    }
    if (data.accessToken.empty() || data.refreshToken.empty()) {
        m_logger.Error("{0} {1} token is missing. Adapter: {2}.", Tag, data.accessToken.empty() ? "Access" : "Refresh",
                       adapterId.Id());
        return ended(AuthResult::TokenNotReceived);
    }
    AuthorizeResult success = ended(AuthResult::Success);
    success.token = {data.accessToken, data.refreshToken};
    success.user = data.accounts[0];
    return success;
}

Engine::Task<AuthorizeResult> LoginRequestService::Merge(int32_t mainUserId, int32_t secondUserId,
                                                         RequestConfiguration configuration) {
    MergeRequest request;
    request.main_user_id = mainUserId;
    request.second_user_id = secondUserId;
    const auto build = [&] { return Build(m_user.AccessToken(), m_settings.mergeRoute, request, configuration); };
    // If the first sign-in has led to a conflict, there is no access token yet.
    if (!m_user.IsAuthorized()) {
        const auto response = co_await m_http.Request<Http::ResponseData<AuthorizationResponseData>>(build());
        co_return Process(Http::DataOf(response), AnonymousAdapterId);
    }
    co_return Process(co_await m_authorized.Request<AuthorizationResponseData>(build), AnonymousAdapterId);
}

Engine::Task<UnlinkResult> LoginRequestService::Unlink(std::string route, RequestConfiguration configuration,
                                                       Engine::CancellationToken token) {
    const auto response =
        co_await m_authorized.Request([&] { return Build(m_user.AccessToken(), route, {}, configuration); }, token);
    switch (response.errorType) {
        case ErrorType::None:
            co_return UnlinkResult::Success;
        case ErrorType::RequestCanceled:
            m_logger.Information("{0} Unlink request canceled.", Tag);
            co_return UnlinkResult::Canceled;
        case ErrorType::WebRequestError:
            m_logger.Error("{0} Unlink request failed with web request error", Tag);
            co_return UnlinkResult::HttpError;
        default:
            m_logger.Error("{0} Unlink request failed with unknown error", Tag);
            co_return UnlinkResult::Fail;
    }
}

Engine::Task<DeleteAccountResult> LoginRequestService::DeleteUser(RequestConfiguration configuration) {
    const auto response = co_await m_authorized.Request(
        [&] { return Build(m_user.AccessToken(), m_settings.deleteUserRoute, DeleteRequest(), configuration); });
    if (response.IsSuccess()) co_return DeleteAccountResult::Success;
    co_return response.errorType == ErrorType::RequestCanceled ? DeleteAccountResult::Canceled
                                                               : DeleteAccountResult::HttpError;
}

Engine::Task<SessionAliveResult> LoginRequestService::CheckSessionAlive(RequestConfiguration configuration) {
    const auto response = co_await m_authorized.Request(
        [&] { return Build(m_user.AccessToken(), m_settings.checkUserRoute, {}, configuration); });
    if (response.IsSuccess()) co_return SessionAliveResult::Alive;
    if (response.errorType == ErrorType::RequestCanceled) co_return SessionAliveResult::Canceled;
    if (response.errorCode == Http::ServerErrorCode::MultiplyAccountException) co_return SessionAliveResult::Terminated;
    co_return SessionAliveResult::HttpError;
}

}
