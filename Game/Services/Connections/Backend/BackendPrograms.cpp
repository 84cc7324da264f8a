#include "Game/Services/Connections/Backend/BackendPrograms.h"

#include <unistd.h>

#include <cstdio>
#include <thread>

#include "Engine/Application/Arguments.h"
#include "Engine/Files/Files.h"
#include "Game/Services/Connections/Backend/BackendChoice.h"
#include "Modules/BackendAccess.h"
#include "Modules/Logging/LoggingInstaller.h"
#include "Modules/Login/LoginService.h"
#include "Platform/StandIns.h"

namespace Game::Services::Backend {

namespace {

template <class T>
T Finish(Engine::Frame& frame, Engine::Task<T> task) {
    static constexpr double FrameTime = 1.0 / 60;
    while (!task.IsDone()) {
        frame.Run(FrameTime);
        std::this_thread::sleep_for(std::chrono::duration<double>(FrameTime));
    }
    return task.Take();
}

}

int ShowAccount(const Engine::Arguments& arguments) {
    using namespace Velmora;
    const std::filesystem::path folder = Platform::DataFolder();
    const Engine::Files::FolderLock lock(folder);
    BackendChoice backend(arguments.Value("--backend"), folder);

    Engine::Container logging;
    Logging::InstallLogging(logging, folder);
    const Engine::ErrorReporter errors([&](const std::exception_ptr& error) {
        logging.Get<Logging::LogManager>().Logger().Error(error, "Unhandled exception");
    });
    const Engine::SystemClock clock;
    Engine::Frame frame(clock, errors);
    Engine::Files::Preferences preferences(folder / "preferences.json", errors);

    Engine::Container container(&logging);
    container.Instance(frame);
    container.Instance(preferences);
    Platform::InstallDesktop(container, folder,
                             backend.IsLocal() ? Platform::BackendPlace::Inside : Platform::BackendPlace::Elsewhere);
    InstallBackendAccess(container, backend.Configuration(), backend.Settings());

    auto& login = container.Get<Login::LoginService>();
    Finish(frame, login.InitializeAsync());
    const auto result = Finish(frame, login.SignInAutomaticallyAsync({}));
    if (result.result != Login::AuthResult::Success) {
        const Logging::LogValue values[] = {backend.Url(), result.result};
        std::puts(Logging::Fill("Could not sign in at {0}: {1}", values).c_str());
        return 1;
    }
    std::printf("Signed in at %s: %s\n", backend.Url().c_str(), result.user->ToString().c_str());
    return 0;
}

int ServeBackend(const Engine::Arguments&) {
    BackendChoice backend("", Platform::DataFolder(), AllowFaults::Yes);
    if (!backend.IsLocal())
        throw std::runtime_error("Assets/Settings/Backend.json selects a backend on another machine: " + backend.Url());
    std::printf("The backend runs until you press Ctrl+C. Use it with --backend %s\n", backend.Url().c_str());
    std::fflush(stdout);
    pause();
    return 0;
}

}
