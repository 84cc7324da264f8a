#pragma once

#include "Engine/Assets/AtlasFile.h"
#include "Engine/Crypto/JsonAesCbcHmacCrypto.h"
#include "Tools/Levels/LevelDealer.h"

#include <filesystem>

namespace Tools::Levels {

struct FinishedLevel {
    DealtLevel dealt;
    Engine::Assets::AtlasFile pictures;
};

// Where levels go: into the application, where nobody can read or change them, and to the server that brings newer ones.
struct ContentFolders {
    std::filesystem::path shipped;
    std::filesystem::path served;
};

// Writes all levels of a language, given by its code such as "en", in the order of play. What was there goes.
void WriteContent(const ContentFolders& folders, const std::string& language, const std::vector<FinishedLevel>& levels,
                  const Engine::Crypto::JsonAesCbcHmacCrypto& guard);

}
