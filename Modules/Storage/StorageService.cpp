#include "Modules/Storage/StorageService.h"

namespace Velmora::Storage {

using CloudStorage::CloudStorageResult;

StorageService::StorageService(Engine::Files::Preferences& preferences, const std::filesystem::path& dataFolder,
                               const IAsyncFileAdapter& adapter, CloudStorage::ICloudStorage* cloud, Engine::Worker& worker,
                               Logging::ILogger& logger)
    : m_logger(logger),
      m_sync{SyncStorage(nullptr, logger), SyncStorage(&preferences, logger), SyncStorage(&preferences, logger)},
      m_files(dataFolder, adapter, worker, logger), m_none(m_sync.front()), m_cloud(cloud), m_noCloud(logger) {}

template <class Type>
void StorageService::LogMissing(Type type, const char* replacement) {
    if (!m_loggedTypes.emplace(replacement, static_cast<int32_t>(type)).second) return;
    m_logger.Error("{0} Storage for type {1} not found. Using {2}", "[StorageService]", type, replacement);
}

SyncStorage& StorageService::Sync(SyncStorageType type) {
    if (type == SyncStorageType::None) LogMissing(type, "NullSyncStorage");
    return m_sync[static_cast<size_t>(type)];
}

IAsyncStorage& StorageService::Async(AsyncStorageType type) {
    if (type == AsyncStorageType::FileStorage) return m_files;
    LogMissing(type, "NullAsyncStorage");
    return m_none;
}

CloudStorage::ICloudStorage& StorageService::Cloud(CloudStorageType type) {
    if (type == CloudStorageType::InternalBackend && m_cloud) return *m_cloud;
    LogMissing(type, "NullCloudStorage");
    return m_noCloud;
}

Engine::Task<> StorageService::ClearAllStorages() {
    for (SyncStorage& storage : m_sync) storage.TryDeleteAll();
    co_await m_files.TryDeleteAll();
}

Engine::Task<CloudStorageResult<std::string>> StorageService::NullCloudStorage::Send(
    Operation, std::string endpoint, Http::AuthorizedHttpRequestData::Content, CloudStorage::CloudRetryConfig,
    Engine::CancellationToken) {
    m_logger.Error("{0} No cloud storage is configured. Endpoint: {1}", "[NullCloudStorage]", endpoint);
    co_return {};
}

}
