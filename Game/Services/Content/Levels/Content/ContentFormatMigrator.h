#pragma once

#include <filesystem>
#include <memory>

#include "Engine/Crypto/JsonAesCbcHmacCrypto.h"
#include "Engine/Frame/Worker.h"
#include "Game/Services/Foundation/Storage/PlayerPrefsStorage.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Services::Levels::Content {

// Migrates files of earlier versions of the game. Runs once per installation, before these files are read. Moves saves
// and content from the former folder, deletes old bundles, and encrypts the content files that are still plain JSON.
class ContentFormatMigrator {
public:
    // `dataFolder` is the current data folder. The former folder is next to it.
    ContentFormatMigrator(std::filesystem::path dataFolder, const Engine::Crypto::JsonAesCbcHmacCrypto& guard,
                          Engine::Worker& worker, Storage::PlayerPrefsStorage& preferences,
                          Velmora::Logging::ILogger& logger);

    // If the task fails, the next start of the game tries again.
    Engine::Task<> RunInitialContentMigrationAsync();

private:
    Engine::Task<> TransferLegacyDataIfNeeded();

    const std::filesystem::path m_dataFolder;
    const std::shared_ptr<const Engine::Crypto::JsonAesCbcHmacCrypto> m_guard;
    Engine::Worker& m_worker;
    Storage::PlayerPrefsStorage& m_preferences;
    Velmora::Logging::ILogger& m_logger;
};

}
