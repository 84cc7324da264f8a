/*
 * Builds the world in which the backend tests run: TestBackend owns a temporary folder, a real
 * server and the frame that moves tasks forward, and each Phone is one start of the game against
 * that server. Hardware holds what a device keeps in its own folder, and Phone installs the
 * services on top of it. Tests start tasks on the services and pass them to Finish, which runs the
 * shared frame until the result is there. A Phone refers to its TestBackend and must not outlive
 * it.
 */
#pragma once

#include "Engine/Files/Preferences.h"
#include "Modules/BackendAccess.h"
#include "Modules/CloudStorage/CloudStorage.h"
#include "Modules/Login/LoginService.h"
#include "Platform/Backend/Server.h"
#include "Platform/SignIn/FacebookSdk.h"
#include "Platform/SignIn/PlayGamesPlatform.h"
#include "Platform/StandIns.h"
#include "Tests/Engine/Files/TemporaryFolder.h"
#include "Tests/Engine/Frame/LiveFrame.h"

namespace Velmora {

struct TestBackend {
    // The production secret and the end point must equal those in settings, or the server would
    // refuse the signatures. The development entry differs in both address and secret, so using it
    // by mistake makes the tests fail.
    static Http::AuthorizedRequestBuilderConfiguration ConfigurationFor(const std::string& url) {
        return {.environments = {{Http::Environment::Development, "http://nowhere", "another secret"},
                                 {Http::Environment::Production, url, "a secret"}},
                .gameEndPoint = "game"};
    }

    Engine::TemporaryFolder folder;
    // The value itself is not needed. The member creates the folder while the members are
    // initialized in their order, so it has to stand after folder and before server.
    const bool hasContent = std::filesystem::create_directory(folder / "content");
    const Platform::Backend::ServerSettings settings{.gameEndPoint = "game",
                                                     .secret = "a secret",
                                                     .accounts = folder / "accounts.json",
                                                     .configuration = folder / "configuration.json",
                                                     .content = folder / "content",
                                                     .webShop = "Assets/Backend/WebShop"};
    Platform::Backend::Server server{settings};
    Engine::LiveFrame live;
};

// A base class and not part of Phone, so that the preferences, loggers and worker exist before the
// container that refers to them and are destroyed after it.
struct Hardware {
    Hardware(TestBackend& testBackend, const std::string& id) : backend(testBackend), folder(testBackend.folder / id) {}

    TestBackend& backend;
    std::filesystem::path folder;
    Engine::Files::Preferences preferences{folder / "preferences.json", backend.live.errors};
    Logging::LogManager logs{folder, Logging::InTerminal::No};
    Logging::LoggingSettings logging;
    Logging::ModuleLoggers loggers{logs, logging};
    Engine::Worker worker{backend.live.frame};
};

// A device with the game's services for the backend, installed in the same way as in the application. A second Phone
// with the same id is the game after a restart.
struct Phone : Hardware {
    explicit Phone(TestBackend& testBackend, const std::string& id = "phone")
        : Phone(testBackend, id, testBackend.server.Url()) {}
    Phone(TestBackend& testBackend, const std::string& id, const std::string& url)
        : Hardware(testBackend, id), container(Install(url)) {}

    template <class T>
    T Finish(Engine::Task<T> task) {
        return backend.live.Finish(std::move(task));
    }
    Login::AuthorizeResult SignIn() {
        // Initializes on the first call only, so a test can call SignIn repeatedly, for example
        // after a failed attempt.
        if (login.CurrentState() == Login::LoginState::NotInitialized) Finish(login.InitializeAsync());
        return Finish(login.SignInAutomaticallyAsync({}));
    }
    // Returns a function instead of a request because the token is read at each call: a repeat
    // after a refresh gets the new token. The function refers to this Phone, which must live as
    // long as the call.
    Http::AuthorizedHttpRequestService::BuildRequest BuildPing(std::string route = "api/health/ping-with-auth") {
        return
            [this, route = std::move(route)] { return builder.Build({.accessToken = user.AccessToken(), .route = route}); };
    }

    // Must stay above the references, which are taken from it during the initialization.
    std::unique_ptr<Engine::Container> container;
    const Http::AuthorizedRequestBuilder& builder = container->Get<Http::AuthorizedRequestBuilder>();
    Http::HttpService& http = container->Get<Http::HttpService>();
    Http::AuthorizedHttpRequestService& authorized = container->Get<Http::AuthorizedHttpRequestService>();
    User::UserService& user = container->Get<User::UserService>();
    Login::LoginService& login = container->Get<Login::LoginService>();
    Platform::Device& device = container->Get<Platform::Device>();
    Platform::PlayGamesStandIn& playGames = container->Get<Platform::PlayGamesStandIn>();
    Platform::FacebookStandIn& facebook = container->Get<Platform::FacebookStandIn>();

private:
    // Runs while container is being initialized, so it may use the members of Hardware but not the
    // references declared above, which are not bound yet.
    std::unique_ptr<Engine::Container> Install(const std::string& url) {
        auto parts = std::make_unique<Engine::Container>();
        parts->Instance(backend.live.frame);
        parts->Instance(preferences);
        parts->Instance(logs);
        parts->Instance(loggers);
        parts->Instance(loggers.Global()).As<Logging::ILogger>();
        Logging::InstallModuleLoggers(*parts);
        parts->Instance(worker);
        Platform::InstallStandIns(*parts, folder);
        InstallBackendAccess(*parts, TestBackend::ConfigurationFor(url));
        return parts;
    }
};

}
