#include <algorithm>
#include <cstdio>
#include <exception>
#include <fstream>
#include <iterator>
#include <set>
#include <sstream>

#include "Engine/Application/Arguments.h"
#include "Game/Flow/GameProgram.h"
#include "Game/Gallery/GalleryProgram.h"
#include "Game/Services/Connections/Backend/BackendPrograms.h"
#include "Game/Services/Content/Levels/LevelList.h"
#include "Game/SimulationServer/SimulationServer.h"
#include "Game/Testers/EndToEnd/TestersProgram.h"

namespace {

using Engine::Arguments;

// Options that run something other than the normal game. Assets/Help.txt explains these and all other options.
constexpr struct {
    const char* option;
    int (*run)(const Arguments&);
} Commands[] = {
    {"--gallery", Game::Gallery::RunGallery},
    {"--levels", Game::Services::Levels::ListLevels},
    {"--account", Game::Services::Backend::ShowAccount},
    {"--backend-server", Game::Services::Backend::ServeBackend},
    {"--simulation-server", Game::SimulationServer::RunSimulationServer},
    {"--cheats", Game::Testers::EndToEnd::RunForTesters},
    {"--record", Game::Testers::EndToEnd::RunForTesters},
    {"--play", Game::Testers::EndToEnd::RunForTesters},
};

std::string ReadHelp() {
    std::ostringstream help;
    help << std::ifstream("Assets/Help.txt").rdbuf();
    return help.str();
}

// Throws if an option is not in the help text, because it is probably misspelled.
void RejectUnknownOptions(const Arguments& arguments) {
    std::istringstream help(ReadHelp());
    const std::set<std::string> known{std::istream_iterator<std::string>(help), {}};
    for (const auto& word : arguments.Words()) {
        if (!word.starts_with("--") || known.contains(word)) continue;
        throw std::runtime_error("Unknown option " + word + ". ./run --help lists all options.");
    }
}

}

int main(int count, char** values) {
    try {
        const Arguments arguments(count, values);
        Game::Flow::EnterProjectFolder();
        if (arguments.Has("--help") || arguments.Has("-h")) return std::fputs(ReadHelp().c_str(), stdout) < 0;
        RejectUnknownOptions(arguments);
        for (const auto& command : Commands) {
            if (arguments.Has(command.option)) return command.run(arguments);
        }
        return Game::Flow::RunGame(arguments);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
