#include "Game/Services/Content/Levels/ShippedLevels.h"

#include <algorithm>
#include <cctype>
#include <stdexcept>

#include "Engine/Assets/BuiltFolder.h"
#include "Engine/Assets/BundleFile.h"
#include "Engine/Assets/SpriteStore.h"
#include "Engine/Files/Files.h"
#include "Engine/Records/RecordJson.h"
#include "Game/Core/Levels/LevelDataHandler.h"
#include "Game/Services/Content/Levels/LevelFile.h"
#include "Game/Services/Foundation/Configuration/RemoteConfiguration.h"

namespace Game::Services::Levels {

using namespace Core::Levels;

static std::string ReadFile(const std::filesystem::path& file) {
    if (auto bytes = Engine::Files::Read(file)) return *std::move(bytes);
    throw std::runtime_error(file.string() + ": there is no such file");
}

static std::filesystem::path FindFolder(const std::string& language) {
    std::string name = language;
    std::ranges::transform(name, name.begin(), [](unsigned char letter) { return std::toupper(letter); });
    auto folder = Engine::Assets::BuiltFolder / "TallowmereGameContent" / name;
    if (name.empty() || !std::filesystem::exists(folder)) {
        throw std::runtime_error("There are no levels in the language '" + language + "'.");
    }
    return folder;
}

ShippedLevels::ShippedLevels(const std::string& language)
    : m_folder(FindFolder(language)),
      m_guard(Engine::FromJson<Engine::Crypto::KeySetting>(ReadFile("Assets/Settings/JsonGuard.json")).value()),
      m_lockers(Configuration::ReadShippedConfiguration().lockersConfig),
      m_map(Engine::FromJson<LevelMapData>(m_guard.DecryptJsonFromBase64(ReadFile(m_folder / "IncludedBasicLevelMap.json")))
                .value()) {}

const LevelMapElement& ShippedLevels::Find(std::string_view id) const {
    const auto found = std::ranges::find(m_map.levels, id, &LevelMapElement::id);
    if (found == m_map.levels.end()) throw std::runtime_error("there is no level " + std::string(id));
    return *found;
}

LevelToPlay ShippedLevels::Read(const LevelMapElement& entry) const {
    const auto file = m_folder / (entry.id + ".assetbundle");
    const std::string bytes = ReadFile(file);
    std::string problem = "it contains no level";
    auto bundle = Engine::Assets::BundleFile::Read(std::as_bytes(std::span(bytes)), problem);
    auto level = bundle ? ReadLevel(*bundle, m_guard) : std::nullopt;
    if (!level) throw std::runtime_error(file.string() + ": " + problem);
    auto pictures = std::make_shared<Engine::Assets::SpriteStore>();
    AddPictures(*pictures, *std::move(bundle), m_folder.parent_path() / SharedPicturesFolder);
    return {*std::move(level), std::move(pictures)};
}

LevelDto ShippedLevels::Prepare(const Level& level, const LevelMapElement& entry) const {
    auto converted = LevelDataHandler::Convert(level);
    if (const auto* fault = std::get_if<LevelFault>(&converted)) throw std::runtime_error(fault->text);
    auto prepared = std::get<LevelDto>(std::move(converted));
    if (!entry.lockerSeeds.empty()) {
        const bool isDealt = !LevelDataHandler::Shuffle(prepared, entry.lockerSeeds[0], LevelDataHandler::ShuffleIterations,
                                                        LevelDataHandler::CategoryPairs::AnyPlace);
        if (!isDealt || !LevelDataHandler::ApplyLockers(prepared, m_lockers.patterns.at(entry.lockerPattern))) {
            throw std::runtime_error("could not place the lockers of level " + entry.id);
        }
    }
    return prepared;
}

}
