#pragma once

#include <optional>

#include "Engine/Assets/BundleFile.h"
#include "Engine/Crypto/JsonAesCbcHmacCrypto.h"
#include "Engine/Records/Record.h"
#include "Game/Core/Levels/Level.h"

// A level as JSON.
namespace Game::Core::Levels {

OUTSIDE_RECORD(WordData);
OUTSIDE_RECORD(Category);
OUTSIDE_RECORD(CardColumn);
OUTSIDE_RECORD(Level);

}

namespace Game::Services::Levels {

// The level that a bundle brings, without what the level map adds to it. None when the bundle has no level; throws a
// CryptographicException when somebody has changed it.
std::optional<Core::Levels::Level> ReadLevel(const Engine::Assets::BundleFile& bundle,
                                             const Engine::Crypto::JsonAesCbcHmacCrypto& guard);

}
