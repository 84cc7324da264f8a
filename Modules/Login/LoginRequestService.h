#pragma once

#include "Modules/Http/AuthorizedHttpRequestService.h"
#include "Modules/Login/InstallationTokenProvider.h"
#include "Modules/Login/LoginResults.h"

namespace Velmora::Login {

struct LoginInfo {
    std::string externalAnalyticsId;
    std::string campaign;
    std::string trafficType;
    bool isFirstSession = false;
    double interEcpm = 0;  // revenue per thousand interstitial ads; 0 while unknown
};

struct RequestConfiguration {
    Http::RequestRetryService retryService = Http::NoRetry;
    int32_t timeoutSeconds = 0;  // 0: the default timeout
};

struct LoginCoreSettings {
    std::string route = "api/secure/login/device";
    std::string checkUserRoute = "api/health/ping-with-auth";
    std::string deleteUserRoute = "api/gdpr/create";
    std::string mergeRoute = "api/secure/merge-account";
    RECORD(LoginCoreSettings);
};

class LoginRequestService {
public:
    LoginRequestService(LoginCoreSettings settings, Http::HttpService& http, Http::AuthorizedHttpRequestService& authorized,
                        const Http::AuthorizedRequestBuilder& builder, const User::UserService& user,
                        const Platform::Device& device, InstallationTokenProvider& installation, Logging::ILogger& logger);

    const LoginCoreSettings& Settings() const { return m_settings; }

    // `socialId` is empty if the player signs in with the device alone.
    Engine::Task<AuthorizeResult> SignIn(AuthAdapterId adapterId, std::string route, std::string socialId,
                                         LoginInfo loginInfo, RequestConfiguration configuration,
                                         Engine::CancellationToken token);
    Engine::Task<UnlinkResult> Unlink(std::string route, RequestConfiguration configuration,
                                      Engine::CancellationToken token);
    Engine::Task<AuthorizeResult> Merge(int32_t mainUserId, int32_t secondUserId, RequestConfiguration configuration);
    Engine::Task<DeleteAccountResult> DeleteUser(RequestConfiguration configuration);
    Engine::Task<SessionAliveResult> CheckSessionAlive(RequestConfiguration configuration);

private:
    static constexpr const char* Tag = "[LoginRequestService]";

    struct AuthorizationRequestData;
    struct AuthorizationResponseData;

    Http::HttpRequest Build(std::string accessToken, std::string route, Http::AuthorizedHttpRequestData::Content content,
                            const RequestConfiguration& configuration) const;
    AuthorizeResult Process(const Http::HttpResponse<AuthorizationResponseData>& response, const AuthAdapterId& adapterId);

    LoginCoreSettings m_settings;
    Http::HttpService& m_http;
    Http::AuthorizedHttpRequestService& m_authorized;
    const Http::AuthorizedRequestBuilder& m_builder;
    const User::UserService& m_user;
    const Platform::Device& m_device;
    InstallationTokenProvider& m_installation;
    Logging::ILogger& m_logger;
};

}
