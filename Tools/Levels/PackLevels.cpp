// pack-levels ASSETS EMOJI-FOLDER FONTS OUTPUT: turns ASSETS/Levels into the content that the application ships and that a server
// offers, and writes OUTPUT/levels.d, which tells the build what it was made from.

#include "Engine/Files/Files.h"
#include "Engine/Records/RecordJson.h"
#include "Game/Services/Configuration/RemoteConfiguration.h"
#include "Game/Services/Levels/LevelFile.h"
#include "Tools/Levels/AllCores.h"
#include "Tools/Levels/CardPictures.h"
#include "Tools/Levels/CardWords.h"
#include "Tools/Levels/ContentWriter.h"
#include "Tools/Levels/LevelOrder.h"

#include <algorithm>
#include <cstdio>
#include <map>
#include <set>
#include <stdexcept>

namespace {

using namespace Tools::Levels;
using Game::Core::Levels::LockerPattern;
namespace fs = std::filesystem;

template <class T>
T ReadSettings(const fs::path& file) {
    auto settings = Engine::FromJson<T>(Engine::Files::Read(file).value_or(""));
    if (!settings) throw std::runtime_error(file.string() + ": these are no settings");
    return *std::move(settings);
}

std::vector<fs::path> Sorted(const fs::path& folder) {
    std::vector<fs::path> entries(fs::directory_iterator(folder), {});
    std::ranges::sort(entries);
    return entries;
}

// All levels of a language, in the order of play: that of the files and of the levels in them.
std::vector<LevelText> ReadLanguage(const fs::path& folder) {
    std::vector<LevelText> levels;
    std::map<std::string, int> categories;
    for (const fs::path& file : Sorted(folder)) {
        for (LevelText& level : ReadLevels(file)) {
            if (std::ranges::find(levels, level.number, &LevelText::number) != levels.end()) {
                throw std::runtime_error(level.place + ": there is a level " + std::to_string(level.number) + " already");
            }
            for (const CategoryText& category : level.categories) {
                const auto [first, isNew] = categories.emplace(ToCard(category.name), level.number);
                if (isNew) continue;
                throw std::runtime_error(level.place + ": players know \"" + category.name + "\" from level " +
                                         std::to_string(first->second));
            }
            levels.push_back(std::move(level));
        }
    }
    return levels;
}

void RefuseSmallWords(const std::vector<LevelText>& levels, CardWords& words) {
    std::string small;
    for (const LevelText& level : levels) {
        for (const std::string& word : words.FindSmall(level)) small += level.place + ": \"" + word + "\"\n";
    }
    if (small.empty()) return;
    throw std::runtime_error(small + "These get too small on their cards. Say where they may break: \"Thermo|meter\"");
}

void RefuseRepetitions(const std::vector<LevelText>& levels) {
    std::string repetitions;
    for (const std::string& line : FindRepetitions(levels)) repetitions += line + "\n";
    if (!repetitions.empty())
        throw std::runtime_error(repetitions + "Players would tire of these. Change a word or a difficulty");
}

// Deals each level, which plays it two hundred times, and draws its pictures.
std::vector<FinishedLevel> Finish(const std::vector<LevelText>& texts, std::span<const LockerPattern> lockerPatterns,
                                  const CardPictures& pictures) {
    std::vector<FinishedLevel> levels(texts.size());
    OnAllCores(texts.size(), [&](size_t i) { levels[i] = {DealLevel(texts[i], lockerPatterns), pictures.Draw(texts[i])}; });
    return levels;
}

void PackLevels(const fs::path& assets, const fs::path& emojiFolder, const fs::path& fonts, const fs::path& output) {
    const fs::path guardFile = assets / "Settings/JsonGuard.json";
    const fs::path lockersFile = assets / "Settings/Configuration/Lockers.json";
    const Engine::Crypto::JsonAesCbcHmacCrypto guard(ReadSettings<Engine::Crypto::KeySetting>(guardFile));
    Game::Services::Configuration::GameplayRemoteConfigs configs;
    ReadSections(lockersFile, configs);
    const ContentFolders folders{.shipped = output / "assets/TallowmereGameContent",
                                 .served = output / "server/quillbrook/android"};

    // What a change makes the build deal anew, besides the texts, which it knows itself.
    std::set<fs::path> files{guardFile, lockersFile, assets / "Settings/TextStyles.xml",
                             assets / "Templates/Board/WordCard.xml", assets / "Templates/Board/CategoryCard.xml"};
    CardWords words(assets, fonts);
    const CardPictures pictures(emojiFolder);
    fs::remove_all(folders.shipped / Game::Services::Levels::SharedPicturesFolder);
    for (const fs::path& language : Sorted(assets / "Levels")) {
        if (!fs::is_directory(language)) continue;
        const std::vector<LevelText> texts = ReadLanguage(language);
        RefuseSmallWords(texts, words);
        RefuseRepetitions(texts);
        WriteContent(folders, language.filename(), Finish(texts, configs.lockersConfig.patterns, pictures), guard);
        for (const LevelText& text : texts) files.merge(pictures.FilesOf(text));
    }

    std::string needs = (output / "levels.stamp").string() + ":";
    for (const fs::path& file : files) {
        needs += " \\\n  ";
        for (const char letter : file.string()) needs += letter == ' ' ? "\\ " : std::string(1, letter);
    }
    Engine::Files::Write(output / "levels.d", needs + "\n");
    Engine::Files::Write(output / "levels.stamp", "");
}

}

int main(int count, char** arguments) {
    if (count != 5) {
        std::fputs("pack-levels ASSETS EMOJI-FOLDER FONTS OUTPUT\n", stderr);
        return 2;
    }
    try {
        PackLevels(arguments[1], arguments[2], arguments[3], arguments[4]);
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
