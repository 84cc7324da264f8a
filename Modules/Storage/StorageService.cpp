#include "Modules/Storage/StorageService.h"

namespace Velmora::Storage {

StorageService::StorageService(Engine::Files::Preferences& preferences, const std::filesystem::path& dataFolder,
                               Engine::Worker& worker, Logging::ILogger& logger)
    : m_sync{SyncStorage(nullptr, logger), SyncStorage(&preferences, logger), SyncStorage(&preferences, logger)},
      m_files(dataFolder, worker, logger), m_none(m_sync.front()) {}

IAsyncStorage& StorageService::Async(AsyncStorageType type) {
    if (type == AsyncStorageType::FileStorage) return m_files;
    return m_none;
}

Engine::Task<> StorageService::ClearAllStorages() {
    for (SyncStorage& storage : m_sync) storage.TryDeleteAll();
    co_await m_files.TryDeleteAll();
}

}
