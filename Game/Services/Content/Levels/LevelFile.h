#pragma once

#include <optional>

#include "Engine/Assets/BundleFile.h"
#include "Engine/Assets/SpriteStore.h"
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

// Beside the languages of the levels that are shipped: the pictures of their cards, each in a file of its own.
inline constexpr const char* SharedPicturesFolder = "Pictures";

// Adds the pictures of a level's cards: those that its bundle brings, and the shared ones that it names. Throws
// std::runtime_error when one is missing or damaged.
void AddPictures(Engine::Assets::SpriteStore& pictures, Engine::Assets::BundleFile bundle,
                 const std::filesystem::path& shared);

}
