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

// The levels that the build made, read on the spot: for whoever wants to see or play one of them without the rest of the game.
// Everything here throws std::runtime_error when a file is missing or wrong.
class ShippedLevels {
public:
    // "en", "de", ...
    explicit ShippedLevels(std::string language);

    // In the order of play.
    const std::vector<LevelMapElement>& Map() const { return m_map.levels; }
    const LevelMapElement& Find(std::string_view id) const;

    LevelToPlay Read(const LevelMapElement& entry) const;
    // As a player first meets it, with its lockers.
    Core::Levels::LevelDto Prepare(const Core::Levels::Level& level, const LevelMapElement& entry) const;

private:
    std::filesystem::path m_folder;
    Engine::Crypto::JsonAesCbcHmacCrypto m_guard;
    Configuration::LockersConfig m_lockers;
    LevelMapData m_map;
};

}
