#pragma once

#include "Modules/Storage/AsyncStorage.h"

namespace Velmora::Storage {

// Hands out the stores of the device by their kind. Who asks for none of them gets one that refuses everything.
class StorageService {
public:
    StorageService(Engine::Files::Preferences& preferences, const std::filesystem::path& dataFolder, Engine::Worker& worker,
                   Logging::ILogger& logger);

    SyncStorage& Sync(SyncStorageType type) { return m_sync[static_cast<size_t>(type)]; }
    IAsyncStorage& Async(AsyncStorageType type);

    // Deletes everything that is kept on the device, the game's saves included.
    Engine::Task<> ClearAllStorages();

private:
    std::array<SyncStorage, 3> m_sync;
    FileStorage m_files;
    AsyncPlayerPrefsStorage m_none;
};

}
