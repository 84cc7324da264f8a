#include "Tools/Levels/LevelOrder.h"

#include <algorithm>
#include <map>

namespace Tools::Levels {

using Game::Core::Levels::LevelDifficulty;

namespace {

// A word of level 1 may not return before level 4.
constexpr size_t LevelsBetweenWords = 3;
constexpr int HardLevelsInARow = 3;
constexpr int GapsInARow = 2;

constexpr size_t CardsOfSnack = 16;
constexpr size_t CategoriesOfFeast = 12;
constexpr size_t LevelsPerFeast = 50;
constexpr size_t LevelsPerSurprise = 10;
constexpr size_t LevelsBeforeSurprises = 30;
constexpr size_t WordsOfLongCategory = 7;

bool HasGap(const LevelText& level) {
    return std::ranges::any_of(level.categories,
                               [](const CategoryText& category) { return category.name.find("___") != std::string::npos; });
}

bool IsSnack(const LevelText& level) {
    size_t cards = level.categories.size();
    for (const CategoryText& category : level.categories) cards += category.words.size();
    return level.difficulty == LevelDifficulty::Easy && cards <= CardsOfSnack;
}

bool IsFeast(const LevelText& level) {
    return level.difficulty == LevelDifficulty::Easy && level.categories.size() >= CategoriesOfFeast;
}

bool IsSurprise(const LevelText& level) {
    const auto isUsual = [](const CategoryText& category) {
        return category.words.size() == 3 || category.words.size() == 4;
    };
    const auto isLong = [](const CategoryText& category) { return category.words.size() >= WordsOfLongCategory; };
    return level.categories.size() <= 2 || std::ranges::none_of(level.categories, isUsual) ||
           std::ranges::any_of(level.categories, isLong) || std::ranges::all_of(level.categories, &CategoryText::isOrdered);
}

std::string Describe(std::span<const LevelText> levels) {
    return levels.front().place + ": levels " + std::to_string(levels.front().number) + " to " +
           std::to_string(levels.back().number);
}

}

std::vector<std::string> FindRepetitions(std::span<const LevelText> levels) {
    std::vector<std::string> found;
    std::map<std::string, size_t> lastLevels;
    int hardLevels = 0;
    for (size_t i = 0; i < levels.size(); ++i) {
        const LevelText& level = levels[i];
        for (const CategoryText& category : level.categories) {
            for (const WordText& word : category.words) {
                const auto [last, isNew] = lastLevels.emplace(ToUnbrokenCard(word.text), i);
                if (!isNew && i - last->second < LevelsBetweenWords) {
                    found.push_back(level.place + ": \"" + word.text + "\" is already in level " +
                                    std::to_string(levels[last->second].number));
                }
                last->second = i;
            }
        }
        hardLevels = level.difficulty >= LevelDifficulty::Hard1 ? hardLevels + 1 : 0;
        if (hardLevels > HardLevelsInARow) {
            found.push_back(level.place + ": " + std::to_string(hardLevels) + " hard levels in a row");
        }
    }
    return found;
}

std::vector<std::string> FindGapsInARow(std::span<const LevelText> levels) {
    std::vector<std::string> found;
    int gaps = 0;
    for (const LevelText& level : levels) {
        gaps = HasGap(level) ? gaps + 1 : 0;
        if (gaps > GapsInARow)
            found.push_back(level.place + ": " + std::to_string(gaps) + " levels in a row with a \"___\"");
    }
    return found;
}

std::vector<std::string> FindMissingSnacks(std::span<const LevelText> levels) {
    std::vector<std::string> found;
    for (size_t i = 0; i + 1 < levels.size(); ++i) {
        if (levels[i].difficulty < LevelDifficulty::Hard2 || IsSnack(levels[i + 1])) continue;
        found.push_back(levels[i + 1].place + ": the " + std::string(NameOf(levels[i].difficulty)) + " level " +
                        std::to_string(levels[i].number) + " is not followed by a snack (an easy level with at most " +
                        std::to_string(CardsOfSnack) + " cards)");
    }
    return found;
}

std::vector<std::string> FindMissingFeasts(std::span<const LevelText> levels) {
    std::vector<std::string> found;
    const std::string feast = "feast (an easy level with at least " + std::to_string(CategoriesOfFeast) + " categories)";
    for (size_t i = 0; i + LevelsPerFeast <= levels.size(); i += LevelsPerFeast) {
        const auto fifty = levels.subspan(i, LevelsPerFeast);
        if (std::ranges::none_of(fifty, IsFeast)) found.push_back(Describe(fifty) + " have no " + feast);
    }
    if (!levels.empty() && !IsFeast(levels.back()))
        found.push_back(levels.back().place + ": the last level is not a " + feast);
    return found;
}

std::vector<std::string> FindMissingSurprises(std::span<const LevelText> levels) {
    std::vector<std::string> found;
    for (size_t i = LevelsBeforeSurprises; i + LevelsPerSurprise <= levels.size(); i += LevelsPerSurprise) {
        const auto ten = levels.subspan(i, LevelsPerSurprise);
        if (std::ranges::none_of(ten, IsSurprise))
            found.push_back(Describe(ten) + " have no board that looks unlike the others");
    }
    return found;
}

}
