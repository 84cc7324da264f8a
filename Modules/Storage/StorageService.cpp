#include "Modules/Storage/StorageService.h"

namespace Velmora::Storage {

using CloudStorage::CloudStorageResult;

StorageService::StorageService(Engine::Files::Preferences& preferences, const std::filesystem::path& dataFolder,
                               const IAsyncFileAdapter& adapter, CloudStorage::ICloudStorage* cloud, Engine::Worker& worker,
                               Logging::ILogger& logger)
    : m_sync{SyncStorage(nullptr, logger), SyncStorage(&preferences, logger), SyncStorage(&preferences, logger)},
      m_files(dataFolder, adapter, worker, logger), m_none(m_sync.front()), m_cloud(cloud), m_noCloud(logger) {}

IAsyncStorage& StorageService::Async(AsyncStorageType type) {
    if (type == AsyncStorageType::FileStorage) return m_files;
    return m_none;
}

CloudStorage::ICloudStorage& StorageService::Cloud(CloudStorageType type) {
    if (type == CloudStorageType::InternalBackend && m_cloud) return *m_cloud;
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
