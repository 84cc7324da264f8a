#include "Game/Services/Levels/LevelList.h"

#include <algorithm>
#include <cctype>
#include <cstdio>
#include <stdexcept>

#include "Engine/Files/Files.h"
#include "Engine/Records/RecordJson.h"
#include "Game/Core/Levels/LevelDataHandler.h"
#include "Game/Core/Simulation/SimulationController.h"
#include "Game/Services/Configuration/RemoteConfiguration.h"
#include "Game/Services/Levels/ContentRecords.h"
#include "Game/Services/Levels/LevelFile.h"

namespace Game::Services::Levels {

using namespace Core::Levels;
using Engine::Crypto::JsonAesCbcHmacCrypto;

namespace {

std::string ReadFile(const std::filesystem::path& file) {
    if (auto bytes = Engine::Files::Read(file)) return *std::move(bytes);
    throw std::runtime_error(file.string() + ": there is no such file");
}

Level ReadShippedLevel(const std::filesystem::path& file, const JsonAesCbcHmacCrypto& guard) {
    const std::string bytes = ReadFile(file);
    std::string problem = "there is no level in it";
    const auto bundle = Engine::Assets::BundleFile::Read(std::as_bytes(std::span(bytes)), problem);
    auto level = bundle ? ReadLevel(*bundle, guard) : std::nullopt;
    if (!level) throw std::runtime_error(file.string() + ": " + problem);
    return *std::move(level);
}

// As a player first meets it.
LevelDto Prepare(const Level& level, const LevelMapElement& entry, const Configuration::LockersConfig& lockers) {
    auto converted = LevelDataHandler::Convert(level);
    if (const auto* fault = std::get_if<LevelFault>(&converted)) throw std::runtime_error(fault->text);
    auto prepared = std::get<LevelDto>(std::move(converted));
    if (!entry.lockerSeeds.empty()) {
        const bool isDealt = !LevelDataHandler::Shuffle(prepared, entry.lockerSeeds[0], LevelDataHandler::ShuffleIterations,
                                                        LevelDataHandler::CategoryPairs::AnyPlace);
        if (!isDealt || !LevelDataHandler::ApplyLockers(prepared, lockers.patterns.at(entry.lockerPattern))) {
            throw std::runtime_error("level " + entry.id + " has no room for its lockers");
        }
    }
    return prepared;
}

std::string PlayOut(const LevelDto& level) {
    Core::LogicDataContext context;
    context.levelData = &level;
    const auto result = Core::SimulationController(context).TryToWinLevel();
    return result.isWon ? std::to_string(result.stepsAmount) : "lost";
}

}

int ListLevels(const Engine::Arguments& arguments) {
    constexpr const char* Difficulties[] = {"easy", "medium", "hard", "very hard", "super hard"};
    std::string language = arguments.Value("--levels", "en");
    std::ranges::transform(language, language.begin(), [](unsigned char letter) { return std::toupper(letter); });
    const std::filesystem::path folder = "build/default/assets/TallowmereGameContent/" + language;

    const JsonAesCbcHmacCrypto guard(
        Engine::FromJson<Engine::Crypto::KeySetting>(ReadFile("Assets/Settings/JsonGuard.json")).value());
    const auto lockers = Configuration::ReadShippedConfiguration().lockersConfig;
    const auto map =
        Engine::FromJson<LevelMapData>(guard.DecryptJsonFromBase64(ReadFile(folder / "IncludedBasicLevelMap.json"))).value();

    std::puts("level  difficulty  categories  cards  moves  solver  lockers");
    for (const LevelMapElement& entry : map.levels) {
        const Level level = ReadShippedLevel(folder / (entry.id + ".assetbundle"), guard);
        const LevelDto prepared = Prepare(level, entry, lockers);
        std::printf("%5s  %-10s  %10zu  %5zu  %5d  %6s  %s\n", entry.id.c_str(),
                    Difficulties[std::clamp(std::atoi(entry.type.c_str()), 0, 4)], level.categories.size(),
                    prepared.layout.allCards.size(), level.movesLimit, PlayOut(prepared).c_str(),
                    entry.lockerSeeds.empty() ? "" : std::to_string(entry.lockerPattern + 1).c_str());
    }
    return 0;
}

}
