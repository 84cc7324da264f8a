#include <cstdio>
#include <exception>

#include "Game/Gallery/GalleryProgram.h"
#include "Game/Services/Backend/BackendPrograms.h"
#include "Game/SimulationServer/SimulationServer.h"
#include "Game/Services/Levels/LevelList.h"
#include "Engine/Application/Arguments.h"

namespace {

using Engine::Arguments;

// What the program can do besides the game itself. The first one whose option was given is run.
struct Command {
    const char* option;
    const char* usage;
    const char* help;
    int (*run)(const Arguments&);
};

constexpr Command Commands[] = {
    {"--gallery", "--gallery [NAME]", "lists everything that can be seen, or opens one of it", Game::Gallery::RunGallery},
    {"--level", "--level N", "opens one level alone", Game::Gallery::RunLevel},
    {"--account", "--account", "signs in to the backend and shows your account there", Game::Services::Backend::ShowAccount},
    {"--backend-server", "--backend-server", "runs the backend alone, for others to use", Game::Services::Backend::ServeBackend},
    {"--simulation-server", "--simulation-server [-port N]", "deals and simulates levels for the tools that make them",
     Game::SimulationServer::RunSimulationServer},
    {"--levels", "--levels [de]", "lists the levels of a language with their moves and how they play",
     Game::Services::Levels::ListLevels},
};

constexpr const char* FurtherHelp =
    "\n"
    "with the game or --account:\n"
    "  --backend URL        the backend to talk to; without it, one runs inside the program\n"
    "\n"
    "with --level N:\n"
    "  --look classic|new   which of the two boards\n"
    "  --language de        in which language\n"
    "  --solver             plays it by itself\n"
    "\n"
    "with --gallery NAME and --level N:\n"
    "  --screenshot FILE    takes a picture and ends, also without a display\n"
    "  --size WxH           size of the window, 1080x1920 unless said\n"
    "  --at SECONDS         when to take the picture\n"
    "  --film FILE          one sheet with a picture every 50 ms, until --at; --from SECONDS leaves out the beginning\n";

int ShowHelp() {
    std::puts("./run                  opens the game");
    for (const auto& command : Commands) std::printf("./run %-16s %s\n", command.usage, command.help);
    std::fputs(FurtherHelp, stdout);
    return 0;
}

}

int main(int count, char** values) {
    const Arguments arguments(count, values);
    if (arguments.Has("--help") || arguments.Has("-h")) return ShowHelp();
    try {
        for (const auto& command : Commands) {
            if (arguments.Has(command.option)) return command.run(arguments);
        }
        return Game::Gallery::RunGallery(arguments);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
