#pragma once

#include "Modules/CloudStorage/ICloudStorage.h"
#include "Modules/Storage/AsyncStorage.h"

namespace Velmora::Storage {

enum class CloudStorageType : int32_t { None, InternalBackend };

// Hands out the stores by their kind. Who asks for one that there is not gets one that refuses everything.
class StorageService {
public:
    // `cloud` is null where there is no backend.
    StorageService(Engine::Files::Preferences& preferences, const std::filesystem::path& dataFolder,
                   const IAsyncFileAdapter& adapter, CloudStorage::ICloudStorage* cloud, Engine::Worker& worker,
                   Logging::ILogger& logger);

    SyncStorage& Sync(SyncStorageType type) { return m_sync[static_cast<size_t>(type)]; }
    IAsyncStorage& Async(AsyncStorageType type);
    CloudStorage::ICloudStorage& Cloud(CloudStorageType type);

    // Deletes everything that is kept on the device, the game's saves included. What the backend keeps stays.
    Engine::Task<> ClearAllStorages();

private:
    class NullCloudStorage : public CloudStorage::ICloudStorage {
    public:
        explicit NullCloudStorage(Logging::ILogger& logger) : m_logger(logger) {}

    protected:
        Engine::Task<CloudStorage::CloudStorageResult<std::string>> Send(Operation operation, std::string endpoint,
                                                                         Http::AuthorizedHttpRequestData::Content content,
                                                                         CloudStorage::CloudRetryConfig retry,
                                                                         Engine::CancellationToken token) override;

    private:
        Logging::ILogger& m_logger;
    };

    std::array<SyncStorage, 3> m_sync;
    FileStorage m_files;
    AsyncPlayerPrefsStorage m_none;
    CloudStorage::ICloudStorage* m_cloud;
    NullCloudStorage m_noCloud;
};

}
