#pragma once

#include <optional>

#include "Engine/Assets/BundleFile.h"
#include "Engine/Assets/SpriteStore.h"
#include "Engine/Crypto/JsonAesCbcHmacCrypto.h"
#include "Engine/Records/Record.h"
#include "Game/Core/Levels/Level.h"

namespace Game::Core::Levels {

OUTSIDE_RECORD(WordData);
OUTSIDE_RECORD(Category);
OUTSIDE_RECORD(CardColumn);
OUTSIDE_RECORD(Level);

}

namespace Game::Services::Levels {

// Reads the level from a bundle. The members that come from the list of levels, such as `difficulty`, keep their
// defaults. Returns nullopt if the bundle contains no level. Throws a CryptographicException if the level has been
// tampered with.
std::optional<Core::Levels::Level> ReadLevel(const Engine::Assets::BundleFile& bundle,
                                             const Engine::Crypto::JsonAesCbcHmacCrypto& guard);

// Folder of the card pictures that the shipped levels share. It is next to the folders of the languages.
inline constexpr const char* SharedPicturesFolder = "Pictures";

// Adds the pictures of a level's cards: those in the bundle, and the shared ones that the bundle names. Throws
// std::runtime_error if a picture is missing or damaged.
void AddPictures(Engine::Assets::SpriteStore& pictures, Engine::Assets::BundleFile bundle,
                 const std::filesystem::path& shared);

}
