#include "Tools/Levels/PlayedLevels.h"

#include "Game/Services/Content/Levels/ShippedLevels.h"
#include "Tools/Levels/SimulatedPlayers.h"

namespace Tools::Levels {

std::vector<PlayedLevel> PlayShippedLevels(const std::string& language, int people) {
    const Game::Services::Levels::ShippedLevels levels(language);
    std::vector<PlayedLevel> played;
    for (const auto& entry : levels.Map()) {
        const auto level = levels.Read(entry).level;
        const auto dealt = levels.Prepare(level, entry);
        Game::Core::LogicDataContext context;
        context.levelData = &dealt;
        std::vector<int> needed = SimulatePlayers(context, people, people);
        needed.resize(static_cast<size_t>(people), 999);
        played.push_back({.difficulty = std::stoi(entry.type),
                          .categories = static_cast<int>(level.categories.size()),
                          .cards = static_cast<int>(dealt.layout.allCards.size()),
                          .movesLimit = level.movesLimit,
                          .needed = std::move(needed)});
    }
    return played;
}

}
