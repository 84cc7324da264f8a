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

// Output folders: `shipped` for the levels in the application, `served` for those that a server offers.
struct ContentFolders {
    std::filesystem::path shipped;
    std::filesystem::path served;
};

// Writes all levels of a language and deletes its old files first. `levels` must be in the order of play.
void WriteContent(const ContentFolders& folders, const std::string& language, const std::vector<FinishedLevel>& levels,
                  const Engine::Crypto::JsonAesCbcHmacCrypto& guard);

}
