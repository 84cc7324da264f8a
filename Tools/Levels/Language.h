#pragma once

#include "Engine/Records/Record.h"
#include "Tools/Levels/LevelText.h"

namespace Tools::Levels {

// The rules that a language may still break. The build refuses what breaks one, unless the language's file says false.
struct RulesKept {
    bool gaps = true;
    bool snacks = true;
    bool feasts = true;
    bool surprises = true;
    bool capitals = true;
    bool doubles = true;
    bool renamed = true;

    RECORD(RulesKept);
};

// A category whose words have something in their letters, such as "* hides inside". The star is what they have.
struct LetterRiddle {
    std::string name;
    std::string place;  // "inside", "start", "end", or "rhyme"

    RECORD(LetterRiddle);
};

// What "an animal" may be, if it hides in a word: "ant ape bat".
struct ThingsInWords {
    std::string name;
    std::string words;

    RECORD(ThingsInWords);
};

// A list of words that tells which ones can be joined from two, as "boathouse" can.
struct JoinedWords {
    std::string list;           // a file with a word a line, or none
    bool acrossSpaces = false;  // "boat" and "___ house" are one word here
    bool withCapitals = false;  // those with a capital aren't names only

    RECORD(JoinedWords);
};

// What the build knows of a language, from a file beside its folder such as Assets/Levels/En.json.
struct LanguageNotes {
    RulesKept refuses;
    std::vector<LetterRiddle> riddles;
    std::vector<ThingsInWords> things;
    JoinedWords joined;

    RECORD(LanguageNotes);
};

struct Language {
    LanguageNotes notes;
    std::vector<LevelText> levels;  // in the order of play: that of the files and of the levels in them
};

// Throws std::runtime_error with the place of what can't be read.
Language ReadLanguage(const std::filesystem::path& folder);

// The file with what the build knows of the language of a folder.
std::filesystem::path NotesOf(const std::filesystem::path& folder);

// The languages that there are levels in, by their folders.
std::vector<std::filesystem::path> FindLanguages(const std::filesystem::path& levels);

}
