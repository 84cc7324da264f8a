#include "Game/Services/Content/Levels/LevelList.h"

#include <algorithm>
#include <cstdio>

#include "Game/Core/Simulation/SimulationController.h"
#include "Game/Services/Content/Levels/ShippedLevels.h"

namespace Game::Services::Levels {

static std::string PlayOut(const Core::Levels::LevelDto& level) {
    Core::LogicDataContext context;
    context.levelData = &level;
    const auto result = Core::SimulationController(context).TryToWinLevel();
    return result.isWon ? std::to_string(result.stepsAmount) : "lost";
}

int ListLevels(const Engine::Arguments& arguments) {
    constexpr const char* Difficulties[] = {"easy", "medium", "hard", "very hard", "super hard"};
    const ShippedLevels levels(arguments.Value("--levels", "en"));

    std::puts("level  difficulty  categories  cards  moves  solver  lockers");
    for (const LevelMapElement& entry : levels.Map()) {
        const Core::Levels::Level level = levels.Read(entry).level;
        const Core::Levels::LevelDto prepared = levels.Prepare(level, entry);
        std::printf("%5s  %-10s  %10zu  %5zu  %5d  %6s  %s\n", entry.id.c_str(),
                    Difficulties[std::clamp(std::atoi(entry.type.c_str()), 0, 4)], level.categories.size(),
                    prepared.layout.allCards.size(), level.movesLimit, PlayOut(prepared).c_str(),
                    entry.lockerSeeds.empty() ? "" : std::to_string(entry.lockerPattern + 1).c_str());
    }
    return 0;
}

}
