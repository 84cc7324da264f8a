#pragma once

#include "Engine/Records/Record.h"
#include "Tools/Levels/LevelText.h"

namespace Tools::Levels {

// Rules for levels, which Assets/Levels/README.md explains. The build refuses levels that break one of these rules,
// unless the language's file sets the rule to false.
struct RefusedRules {
    bool gaps = true;
    bool snacks = true;
    bool feasts = true;
    bool surprises = true;
    bool capitals = true;
    bool doubles = true;
    bool renamed = true;

    RECORD(RefusedRules);
};

// A pattern for names of categories that describe the letters of their words, such as "* hides inside". The star stands
// for any thing, such as "an animal".
struct LetterRiddle {
    std::string name;
    std::string place;  // of the thing in each word: "inside", "start", "end", or "rhyme"

    RECORD(LetterRiddle);
};

// The words that a hidden thing such as "an animal" can be: "ant ape bat".
struct ThingsInWords {
    std::string name;
    std::string words;

    RECORD(ThingsInWords);
};

// The word list for categories with a gap. "Key" fits "___board" if the list contains "keyboard".
struct JoinedWords {
    std::string list;           // a file with one word a line; empty: no check
    bool acrossSpaces = false;  // true: also checks gaps beside a space, as in "___ boat"
    bool withCapitals = false;  // true: also uses the list's words with a capital, such as German nouns

    RECORD(JoinedWords);
};

// Notes on a language, from a file such as Assets/Levels/En.json.
struct LanguageNotes {
    RefusedRules refuses;
    std::vector<LetterRiddle> riddles;
    std::vector<ThingsInWords> things;
    JoinedWords joined;

    RECORD(LanguageNotes);
};

struct Language {
    LanguageNotes notes;
    std::vector<LevelText> levels;  // in the order of play, which is the order in the files
};

// Throws std::runtime_error with the place of the fault.
Language ReadLanguage(const std::filesystem::path& folder);

std::filesystem::path NotesOf(const std::filesystem::path& folder);

// The folders of all languages that have levels.
std::vector<std::filesystem::path> FindLanguages(const std::filesystem::path& levels);

}
