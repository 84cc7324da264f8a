#include "Modules/BackendAccess.h"

#include "Engine/Composition/ServiceUser.h"
#include "Modules/AdditionalPayment/AppChargeAdditionalPaymentService.h"
#include "Modules/CloudStorage/CloudStorage.h"
#include "Modules/Login/LoginService.h"
#include "Modules/Login/SocialAuthAdapter.h"
#include "Modules/NetworkQuality/NetworkQualityService.h"
#include "Modules/ServerTime/ServerTimeService.h"

namespace Velmora {

using Engine::Container;

static void InstallHttp(Container& container, Http::AuthorizedRequestBuilderConfiguration backend) {
    using namespace Http;
    Register<Engine::Web::Client>(container);
    container.Single<HttpService>([](Container& c) {
        return std::make_unique<HttpService>(c.Get<Engine::Web::Client>(), c.Get<Engine::Frame>(),
                                             c.Get<Logging::HttpLogger>());
    });
    Register<User::UserService>(container);
    container.Single<AuthorizedRequestBuilder>([backend = std::move(backend)](Container& c) {
        return std::make_unique<AuthorizedRequestBuilder>(backend, c.Get<Engine::Frame>().Clock());
    });
    Register<AuthorizedHttpRequestService>(container);
    container
        .Single<CloudStorage::CloudStorage>([](Container& c) {
            return std::make_unique<CloudStorage::CloudStorage>(
                c.Get<BackendSettings>().cloudStorage, c.Get<AuthorizedHttpRequestService>(),
                c.Get<AuthorizedRequestBuilder>(), c.Get<User::UserService>(), c.Get<Logging::CloudStorageLogger>());
        })
        .As<CloudStorage::ICloudStorage>();
    container.Single<NetworkQuality::NetworkQualityService>([](Container& c) {
        return std::make_unique<NetworkQuality::NetworkQualityService>(
            c.Get<HttpService>(), c.Get<AuthorizedRequestBuilder>(), c.Get<BackendSettings>().networkQuality,
            c.Get<Platform::Device>(), c.Get<Logging::NetworkQualityLogger>());
    });
}

static void InstallServerTime(Container& container) {
    using namespace ServerTime;
    container.Single<UtcServerTimeService>([](Container& c) {
        return std::make_unique<UtcServerTimeService>(
            c.Get<BackendSettings>().utcServerTime, c.Get<Http::HttpService>(), c.Get<Http::AuthorizedRequestBuilder>(),
            c.Get<Engine::Files::Preferences>(), c.Get<Engine::Frame>(), c.Get<Logging::ServerTimeLogger>());
    });
    container.Single<LocalServerTimeService>([](Container& c) {
        return std::make_unique<LocalServerTimeService>(
            c.Get<BackendSettings>().localServerTime, c.Get<Http::AuthorizedHttpRequestService>(),
            c.Get<Http::AuthorizedRequestBuilder>(), c.Get<User::UserService>(), c.Get<Engine::Files::Preferences>(),
            c.Get<Engine::Frame>(), c.Get<Logging::ServerTimeLogger>());
    });
}

template <class Sdk>
static void InstallSocialAdapter(Container& container, Login::AuthAdapterId id, std::string logTag,
                                 Login::SocialAdapterSettings BackendSettings::* settings) {
    container
        .Single<Login::SocialAuthAdapter>([=](Container& c) {
            return std::make_unique<Login::SocialAuthAdapter>(
                id, logTag, c.Get<BackendSettings>().*settings, c.Get<Sdk>(), c.Get<Login::LoginRequestService>(),
                c.Get<Engine::Files::Preferences>(), c.Get<Logging::LoginLogger>());
        })
        .template As<Login::AuthAdapter>();
}

static void InstallLogin(Container& container) {
    using namespace Login;
    container.Single<InstallationTokenProvider>([](Container& c) {
        return std::make_unique<InstallationTokenProvider>(c.Get<Engine::Files::Preferences>(), c.Get<Platform::Device>(),
                                                           c.Get<Engine::Frame>().Clock(), c.Get<Logging::LoginLogger>());
    });
    container.Single<LoginRequestService>([](Container& c) {
        return std::make_unique<LoginRequestService>(
            c.Get<BackendSettings>().login, c.Get<Http::HttpService>(), c.Get<Http::AuthorizedHttpRequestService>(),
            c.Get<Http::AuthorizedRequestBuilder>(), c.Get<User::UserService>(), c.Get<Platform::Device>(),
            c.Get<InstallationTokenProvider>(), c.Get<Logging::LoginLogger>());
    });

    container
        .Single<AnonymousLoginAdapter>([](Container& c) {
            return std::make_unique<AnonymousLoginAdapter>(c.Get<LoginRequestService>(), c.Get<Engine::Files::Preferences>(),
                                                           c.Get<Logging::LoginLogger>());
        })
        .As<AuthAdapter>();
    Register<GoogleSdkAdapter>(container);
    container.Single<FacebookSdkAdapter>([](Container& c) {
        return std::make_unique<FacebookSdkAdapter>(c.Get<BackendSettings>().facebook.permissions,
                                                    c.Get<Platform::FacebookSdk>(), c.Get<Logging::LoginLogger>());
    });
    Register<SocialSdkAdapter>(container);
    // The order matters. If the automatic sign-in can choose between several social networks, it uses the one that is
    // registered first.
    InstallSocialAdapter<GoogleSdkAdapter>(container, GoogleAdapterId, "[GoogleAuthAdapter]", &BackendSettings::google);
    InstallSocialAdapter<FacebookSdkAdapter>(container, FacebookAdapterId, "[FacebookAuthAdapter]",
                                             &BackendSettings::facebook);
    InstallSocialAdapter<SocialSdkAdapter>(container, AppleAdapterId, "[AppleAuthAdapter]", &BackendSettings::apple);

    // The default listener, which an application can replace with its own.
    Register<ILoginStatusListener>(container);
    container.Single<LoginService>([](Container& c) {
        return std::make_unique<LoginService>(c.All<AuthAdapter>(), c.Get<LoginRequestService>(), c.Get<User::UserService>(),
                                              c.Get<ILoginStatusListener>(), c.Get<Engine::Frame>().Errors(),
                                              c.Get<Logging::LoginLogger>());
    });
}

static void InstallAdditionalPayment(Container& container) {
    using namespace AdditionalPayment;
    container.Single<NullAdditionalPaymentListener>([](Container& c) {
        return std::make_unique<NullAdditionalPaymentListener>(c.Get<Logging::AppChargeMediationLogger>());
    });
    container
        .Single<AppChargeAdditionalPaymentService>([](Container& c) {
            const auto& settings = c.Get<BackendSettings>().appCharge;
            auto* listener = settings.useCustomStatusListener ? c.Try<IAdditionalPaymentListener>() : nullptr;
            if (!listener) listener = &c.Get<NullAdditionalPaymentListener>();
            return std::make_unique<AppChargeAdditionalPaymentService>(
                settings, c.Get<Http::AuthorizedHttpRequestService>(), c.Get<Http::AuthorizedRequestBuilder>(),
                c.Get<User::UserService>(), c.Get<Platform::WebShop::PaymentLinksController>(), *listener,
                c.Get<Engine::Frame>(), c.Get<Logging::AppChargeMediationLogger>());
        })
        .As<IAdditionalPaymentService>();
}

void InstallBackendAccess(Container& container, Http::AuthorizedRequestBuilderConfiguration backend,
                          BackendSettings settings) {
    container.Single<BackendSettings>(
        [settings = std::move(settings)](Container&) { return std::make_unique<BackendSettings>(settings); });
    InstallHttp(container, std::move(backend));
    InstallServerTime(container);
    InstallLogin(container);
    InstallAdditionalPayment(container);
}

}
