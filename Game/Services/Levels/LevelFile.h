#pragma once

#include <optional>

#include "Engine/Assets/BundleFile.h"
#include "Engine/Crypto/JsonAesCbcHmacCrypto.h"
#include "Engine/Records/Record.h"
#include "Game/Core/Levels/Level.h"
#include "Game/Core/Levels/LockerPattern.h"

// A level as JSON, and the locker patterns of the configuration.
namespace Game::Core::Levels {

OUTSIDE_RECORD(WordData);
OUTSIDE_RECORD(Category);
OUTSIDE_RECORD(CardColumn);
OUTSIDE_RECORD(Level);

OUTSIDE_RECORD(PatternElement);
OUTSIDE_RECORD(LockerData);
OUTSIDE_RECORD(LockerPattern);

}

namespace Game::Services::Levels {

// The level that a bundle brings, without what the level map adds to it. None when the bundle has no level; throws a
// CryptographicException when somebody has changed it.
std::optional<Core::Levels::Level> ReadLevel(const Engine::Assets::BundleFile& bundle,
                                             const Engine::Crypto::JsonAesCbcHmacCrypto& guard);

// Which levels have lockers, and where these lie.
struct LockersConfig {
    bool enable = false;
    int32_t minLevel = 0;
    std::vector<Core::Levels::LockerPattern> patterns;
    RECORD(LockersConfig);
};

}
