#include "Game/Flow/GameProgram.h"

#include <chrono>
#include <thread>

#include "Engine/Application/Program.h"
#include "Engine/Crypto/Hash.h"
#include "Engine/Frame/Worker.h"
#include "Game/Flow/GameApplication.h"
#include "Game/Services/Content/Levels/ShippedLevels.h"
#include "Game/Session/PlayedLevel.h"
#include "Game/SingleLevel/SolverPlayer.h"
#include "Modules/Logging/LogManager.h"
#include "Modules/Utils/NativeHeapControl.h"
#include "Platform/Device/Device.h"

namespace Game::Flow {

namespace {

// Reserved at the start, so that the heap does not grow in the middle of a level.
constexpr size_t ReservedMemory = 8 << 20;

struct TemporaryPlayer {
    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("quillbrook-" + Engine::Crypto::NewGuid());
    ~TemporaryPlayer() {
        std::error_code ignored;
        std::filesystem::remove_all(folder, ignored);
    }
};

// Writes the errors that no caller could handle to the log, because testers send it with their reports.
class ErrorsInLog {
public:
    ErrorsInLog(Engine::Program& program, Velmora::Logging::ILogger& log, bool isQuiet) : m_program(program) {
        program.onError = [&log, isQuiet](const std::exception_ptr& error) {
            log.Error(error, "Unhandled exception");
            if (isQuiet) Engine::Program::PrintError(error);
        };
    }
    ~ErrorsInLog() { m_program.onError = Engine::Program::PrintError; }

private:
    Engine::Program& m_program;
};

int32_t FindLevel(const std::string& language, const std::string& levelId) {
    const Services::Levels::ShippedLevels levels(language);
    return static_cast<int32_t>(&levels.Find(levelId) - levels.Map().data());
}

Platform::MaxStandIn::Supply SupplyOf(const std::string& name) {
    using enum Platform::MaxStandIn::Supply;
    if (name == "plenty") return Plenty;
    if (name == "none") return None;
    if (name == "broken") return Broken;
    throw std::runtime_error("--ads must be plenty, none or broken, not '" + name + "'.");
}

bool IsNewLook(const std::string& name) {
    if (name == "new" || name == "classic") return name == "new";
    throw std::runtime_error("--look must be classic or new, not '" + name + "'.");
}

// Sleeps between frames, because the backend needs real time to answer.
void WaitForLevel(Engine::Program& program, const Session::CurrentLevel& table) {
    constexpr auto Frame = std::chrono::milliseconds(2);
    constexpr auto MostFrames = std::chrono::seconds(30) / Frame;
    for (int frame = 0; frame < MostFrames && !table.level; ++frame) {
        program.application.RunWithoutDrawing(1.0 / 60);
        program.afterFrame();
        std::this_thread::sleep_for(Frame);
    }
}

}

void EnterProjectFolder() {
    auto folder = std::filesystem::canonical("/proc/self/exe");
    while (!std::filesystem::exists(folder / "Assets" / "Templates")) {
        if (folder == folder.root_path())
            throw std::runtime_error("The folder Assets was not found next to the program or above it.");
        folder = folder.parent_path();
    }
    std::filesystem::current_path(folder);
}

int RunGame(const Engine::Arguments& arguments, const std::function<void(Engine::Container&)>& change,
            std::filesystem::path dataFolder) {
    if (arguments.Has("--level") && arguments.Has("--data")) {
        throw std::runtime_error("--data cannot be used with --level, which starts with a new player and keeps no data.");
    }
    Velmora::Utils::ReserveMemory(ReservedMemory);
    Engine::Program program(arguments);
    if (!program.OpensWindow() && !program.TakesPicture()) {
        std::fputs("There is no display to open a window on. Add --screenshot FILE to save a picture instead.\n", stderr);
        return 1;
    }
    if (dataFolder.empty()) dataFolder = arguments.File("--data");
    GameSettings settings{.dataFolder = dataFolder.empty() ? Platform::DataFolder() : dataFolder,
                          .backend = arguments.Value("--backend"),
                          .language = arguments.Value("--language"),
                          .isQuiet = program.TakesPicture()};
    if (arguments.Has("--look")) settings.useNewUI = IsNewLook(arguments.Value("--look"));
    std::optional<TemporaryPlayer> player;
    if (arguments.Has("--level")) {
        settings.language = arguments.Value("--language", "en");
        settings.level = FindLevel(settings.language, arguments.Value("--level", "1"));
        settings.dataFolder = player.emplace().folder;
    }
    if (!settings.level) settings.ads = SupplyOf(arguments.Value("--ads", "plenty"));
    GameApplication game(program.application, settings, [&](Engine::Container& services) {
        services.Single<ErrorsInLog>([&](Engine::Container& c) {
            return std::make_unique<ErrorsInLog>(program, c.Get<Velmora::Logging::LogManager>().Logger(), settings.isQuiet);
        });
        services.Get<ErrorsInLog>();
        if (change) change(services);
    });
    std::optional<SingleLevel::SolverPlayer> solver;
    if (arguments.Has("--solver")) solver.emplace(game.Services());

    program.afterFrame = [&worker = game.Services().Get<Engine::Worker>()] { worker.Finish(); };
    if (!program.TakesPicture()) {
        program.application.Run();
        return 0;
    }
    if (settings.level) WaitForLevel(program, game.Services().Get<Session::CurrentLevel>());
    program.TakePicture();
    return 0;
}

}
