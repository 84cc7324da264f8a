#include "Tools/Levels/LevelRules.h"

#include "Tools/Levels/AmbiguousWords.h"
#include "Tools/Levels/LevelOrder.h"

#include <map>

namespace Tools::Levels {

namespace {

std::vector<std::string> FindSmallWords(std::span<const LevelText> levels, CardWords& words) {
    std::vector<std::string> found;
    for (const LevelText& level : levels) {
        for (const std::string& word : words.FindSmall(level)) {
            found.push_back(level.place + ": \"" + word +
                            "\" is too small on its card. Mark where it may break, such as \"Thermo|meter\", or shorten it");
        }
    }
    return found;
}

std::vector<std::string> FindThreeS(std::span<const LevelText> levels) {
    std::vector<std::string> found;
    const auto look = [&](const LevelText& level, std::string text) {
        std::erase(text, '|');
        if (text.find("ßs") != std::string::npos) {
            found.push_back(level.place + ": \"" + text + "\" has three S in a row when its card shows it in capitals");
        }
    };
    for (const LevelText& level : levels) {
        for (const CategoryText& category : level.categories) {
            look(level, category.name);
            for (const WordText& word : category.words) look(level, word.text);
        }
    }
    return found;
}

std::vector<std::string> FindKnownCategories(std::span<const LevelText> levels) {
    std::vector<std::string> found;
    std::map<std::string, int> categories;
    for (const LevelText& level : levels) {
        for (const CategoryText& category : level.categories) {
            const auto [first, isNew] = categories.emplace(ToUnbrokenCard(category.name), level.number);
            if (isNew) continue;
            found.push_back(level.place + ": the category \"" + category.name + "\" is already in level " +
                            std::to_string(first->second));
        }
    }
    return found;
}

}

std::vector<BrokenRule> FindBrokenRules(const Language& language, CardWords& words) {
    const auto& levels = language.levels;
    const RefusedRules& refuses = language.notes.refuses;
    std::vector<BrokenRule> rules{
        {"words", true, FindSmallWords(levels, words)},
        {"categories", true, FindKnownCategories(levels)},
        {"repetitions", true, FindRepetitions(levels)},
        {"gaps", refuses.gaps, FindGapsInARow(levels)},
        {"snacks", refuses.snacks, FindMissingSnacks(levels)},
        {"feasts", refuses.feasts, FindMissingFeasts(levels)},
        {"surprises", refuses.surprises, FindMissingSurprises(levels)},
        {"capitals", refuses.capitals, FindThreeS(levels)},
        {"doubles", refuses.doubles, FindAmbiguousWords(language)},
        {"renamed", refuses.renamed, FindRenamedCategories(levels)},
    };
    std::erase_if(rules, [](const BrokenRule& rule) { return rule.faults.empty(); });
    return rules;
}

}
