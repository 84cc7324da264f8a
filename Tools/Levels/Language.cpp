#include "Tools/Levels/Language.h"

#include "Engine/Files/Files.h"
#include "Engine/Json/JsonComments.h"
#include "Engine/Records/RecordJson.h"

#include <algorithm>
#include <stdexcept>

namespace Tools::Levels {

namespace fs = std::filesystem;

RECORD_MEMBERS(RefusedRules, "RefusedRules", gaps, snacks, feasts, surprises, capitals, doubles, renamed)
RECORD_MEMBERS(LetterRiddle, "LetterRiddle", name, place)
RECORD_MEMBERS(ThingsInWords, "ThingsInWords", name, words)
RECORD_MEMBERS(JoinedWords, "JoinedWords", list, acrossSpaces, withCapitals)
RECORD_MEMBERS(LanguageNotes, "LanguageNotes", refuses, riddles, things, joined)

static std::vector<fs::path> Sorted(const fs::path& folder) {
    std::vector<fs::path> entries(fs::directory_iterator(folder), {});
    std::ranges::sort(entries);
    return entries;
}

Language ReadLanguage(const fs::path& folder) {
    Language language;
    const fs::path notes = NotesOf(folder);
    const auto text = Engine::Files::Read(notes);
    if (!text) throw std::runtime_error(notes.string() + ": the file does not exist");
    if (const auto fault = Engine::OverwriteFromJson(language.notes, Engine::WithoutComments(*text))) {
        throw std::runtime_error(notes.string() + ": " + *fault);
    }
    for (const fs::path& file : Sorted(folder)) {
        if (file.extension() != ".txt") continue;  // such as the backup of an editor
        for (LevelText& level : ReadLevels(file)) {
            if (std::ranges::find(language.levels, level.number, &LevelText::number) != language.levels.end()) {
                throw std::runtime_error(level.place + ": there is already a level " + std::to_string(level.number));
            }
            language.levels.push_back(std::move(level));
        }
    }
    return language;
}

fs::path NotesOf(const fs::path& folder) { return fs::path(folder).replace_extension(".json"); }

std::vector<fs::path> FindLanguages(const fs::path& levels) {
    std::vector<fs::path> folders = Sorted(levels);
    std::erase_if(folders, [](const fs::path& entry) { return !fs::is_directory(entry); });
    return folders;
}

}
