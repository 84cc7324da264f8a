#include "Tools/Levels/LevelRules.h"

#include "Tools/Levels/LevelOrder.h"

#include <map>

namespace Tools::Levels {

namespace {

std::vector<std::string> FindSmallWords(std::span<const LevelText> levels, CardWords& words) {
    std::vector<std::string> found;
    for (const LevelText& level : levels) {
        for (const std::string& word : words.FindSmall(level)) {
            found.push_back(level.place + ": \"" + word +
                            "\" gets too small on its card. Say where it may break: \"Thermo|meter\"");
        }
    }
    return found;
}

std::vector<std::string> FindKnownCategories(std::span<const LevelText> levels) {
    std::vector<std::string> found;
    std::map<std::string, int> categories;
    for (const LevelText& level : levels) {
        for (const CategoryText& category : level.categories) {
            const auto [first, isNew] = categories.emplace(ToCard(category.name), level.number);
            if (isNew) continue;
            found.push_back(level.place + ": players know \"" + category.name + "\" from level " +
                            std::to_string(first->second));
        }
    }
    return found;
}

}

std::vector<BrokenRule> FindBrokenRules(const Language& language, CardWords& words) {
    const auto& levels = language.levels;
    const RulesKept& refuses = language.notes.refuses;
    std::vector<BrokenRule> rules{
        {"words", true, FindSmallWords(levels, words)},
        {"categories", true, FindKnownCategories(levels)},
        {"repetitions", true, FindRepetitions(levels)},
        {"gaps", refuses.gaps, FindGapsInARow(levels)},
        {"snacks", refuses.snacks, FindMissingSnacks(levels)},
        {"feasts", refuses.feasts, FindMissingFeasts(levels)},
        {"surprises", refuses.surprises, FindMissingSurprises(levels)},
    };
    std::erase_if(rules, [](const BrokenRule& rule) { return rule.faults.empty(); });
    return rules;
}

}
