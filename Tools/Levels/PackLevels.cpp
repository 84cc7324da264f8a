// pack-levels ASSETS EMOJI-FOLDER FONTS OUTPUT: converts ASSETS/Levels into the levels that the application contains
// and those that a server offers. Also writes OUTPUT/levels.d, a dependency file for the build.

#include "Engine/Files/Files.h"
#include "Engine/Records/RecordJson.h"
#include "Game/Services/Content/Levels/LevelFile.h"
#include "Game/Services/Foundation/Configuration/RemoteConfiguration.h"
#include "Tools/Levels/AllCores.h"
#include "Tools/Levels/CardPictures.h"
#include "Tools/Levels/ContentWriter.h"
#include "Tools/Levels/LevelRules.h"

#include <algorithm>
#include <cstdio>
#include <set>
#include <stdexcept>

namespace {

using namespace Tools::Levels;
using Game::Core::Levels::LockerPattern;
namespace fs = std::filesystem;

template <class T>
T ReadSettings(const fs::path& file) {
    auto settings = Engine::FromJson<T>(Engine::Files::Read(file).value_or(""));
    if (!settings) throw std::runtime_error(file.string() + ": not a valid settings file");
    return *std::move(settings);
}

void RefuseBrokenRules(const Language& language, CardWords& words) {
    std::string faults;
    for (const BrokenRule& rule : FindBrokenRules(language, words)) {
        if (!rule.isRefused) continue;
        for (const std::string& fault : rule.faults) faults += fault + "\n";
    }
    if (!faults.empty()) throw std::runtime_error(faults + "Assets/Levels/README.md explains the rules");
}

std::vector<FinishedLevel> Finish(const std::vector<LevelText>& texts, std::span<const LockerPattern> lockerPatterns,
                                  const KeptDeals& keptDeals, const CardPictures& pictures) {
    std::vector<FinishedLevel> levels(texts.size());
    OnAllCores(texts.size(),
               [&](size_t i) { levels[i] = {DealLevel(texts[i], lockerPatterns, keptDeals), pictures.Draw(texts[i])}; });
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

    // The dependencies of the levels, besides the level texts, which the build knows already.
    std::set<fs::path> files{guardFile, lockersFile, assets / "Settings/TextStyles.xml",
                             assets / "Templates/Board/WordCard.xml", assets / "Templates/Board/CategoryCard.xml"};
    CardWords words(assets, fonts);
    const CardPictures pictures(emojiFolder);
    fs::remove_all(folders.shipped / Game::Services::Levels::SharedPicturesFolder);
    const KeptDeals keptDeals = ReadDeals(assets / "Levels/Deals.txt");
    KeptDeals deals;
    for (const fs::path& folder : FindLanguages(assets / "Levels")) {
        const Language language = ReadLanguage(folder);
        const std::vector<LevelText>& texts = language.levels;
        files.insert(NotesOf(folder));
        RefuseBrokenRules(language, words);
        const auto levels = Finish(texts, configs.lockersConfig.patterns, keptDeals, pictures);
        WriteContent(folders, folder.filename(), levels, guard);
        for (const LevelText& text : texts) files.merge(pictures.SourceFilesOf(text));
        for (const auto& [dealt, atlas] : levels) {
            if (!dealt.key.empty()) deals[dealt.key] = dealt.deal;
        }
    }
    WriteDeals(output / "deals.txt", deals);

    std::string needs = (output / "levels.stamp").string() + ":";
    for (const fs::path& file : files) needs += " \\\n  " + file.string();
    Engine::Files::Write(output / "levels.d", needs + "\n");
    Engine::Files::Write(output / "levels.stamp", "");
}

}

int main(int count, char** arguments) {
    if (count != 5) {
        std::fputs("Usage: pack-levels ASSETS EMOJI-FOLDER FONTS OUTPUT\n", stderr);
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
