#pragma once

#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Crypto/JsonAesCbcHmacCrypto.h"
#include "Game/Core/Levels/LevelDto.h"
#include "Game/Services/Content/Levels/ILevelProvider.h"
#include "Game/Services/Foundation/Configuration/Sections/Gameplay.h"

namespace Game::Services::Levels {

// Reads the levels that are built with the game, for tools and tests that do not need the rest of the game. If a level
// or a file is missing or invalid, the functions throw an exception.
class ShippedLevels {
public:
    // `language` is "en", "de" and so on.
    explicit ShippedLevels(const std::string& language);

    // The list of levels in the order of play.
    const std::vector<LevelMapElement>& Map() const { return m_map.levels; }
    const LevelMapElement& Find(std::string_view id) const;

    LevelToPlay Read(const LevelMapElement& entry) const;
    // If the level has lockers, shuffles its cards and places the lockers.
    Core::Levels::LevelDto Prepare(const Core::Levels::Level& level, const LevelMapElement& entry) const;

private:
    std::filesystem::path m_folder;
    Engine::Crypto::JsonAesCbcHmacCrypto m_guard;
    Configuration::LockersConfig m_lockers;
    LevelMapData m_map;
};

}
