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

    RECORD(RulesKept);
};

// What the build knows of a language, from a file beside its folder such as Assets/Levels/En.json.
struct LanguageNotes {
    RulesKept refuses;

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
