#pragma once

#include <filesystem>
#include <memory>

#include "Engine/Crypto/JsonAesCbcHmacCrypto.h"
#include "Engine/Frame/Worker.h"
#include "Game/Services/Foundation/Storage/PlayerPrefsStorage.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Services::Levels::Content {

// Takes over what earlier versions of the game have left on the device, once for an installation and before anybody reads it.
// Saves and content come from the folder that the game had before; old bundles go, and level files of plain JSON are sealed.
class ContentFormatMigrator {
public:
    // `dataFolder` is where everything is kept now. The former folder lies beside it.
    ContentFormatMigrator(std::filesystem::path dataFolder, const Engine::Crypto::JsonAesCbcHmacCrypto& guard,
                          Engine::Worker& worker, Storage::PlayerPrefsStorage& preferences,
                          Velmora::Logging::ILogger& logger);

    // What fails ends the task, and is tried again at the next start.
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
