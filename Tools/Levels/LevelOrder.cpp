#include "Tools/Levels/LevelOrder.h"

#include <map>

namespace Tools::Levels {

namespace {

// A word may come back in the third level after its last one, and no more than three hard levels follow each other.
constexpr size_t LevelsBetweenWords = 3;
constexpr int HardLevelsInARow = 3;

}

std::vector<std::string> FindRepetitions(std::span<const LevelText> levels) {
    std::vector<std::string> found;
    std::map<std::string, size_t> lastLevels;
    int hardLevels = 0;
    for (size_t i = 0; i < levels.size(); ++i) {
        const LevelText& level = levels[i];
        for (const CategoryText& category : level.categories) {
            for (const WordText& word : category.words) {
                const auto [last, isNew] = lastLevels.emplace(ToCard(word.text), i);
                if (!isNew && i - last->second < LevelsBetweenWords) {
                    found.push_back(level.place + ": \"" + word.text + "\" is in level " +
                                    std::to_string(levels[last->second].number) + " already");
                }
                last->second = i;
            }
        }
        hardLevels = level.difficulty >= Game::Core::Levels::LevelDifficulty::Hard1 ? hardLevels + 1 : 0;
        if (hardLevels > HardLevelsInARow) {
            found.push_back(level.place + ": " + std::to_string(hardLevels) + " hard levels in a row");
        }
    }
    return found;
}

}
