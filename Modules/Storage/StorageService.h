#pragma once

#include <array>
#include <set>

#include "Modules/CloudStorage/ICloudStorage.h"
#include "Modules/Storage/AsyncStorage.h"

namespace Velmora::Storage {

enum class CloudStorageType : int32_t { None, InternalBackend };
ENUM_NAMES(CloudStorageType, None, InternalBackend)

// If a storage is not available, the functions return one whose operations all fail. The first such call for each type is
// logged as an error.
class StorageService {
public:
    StorageService(Engine::Files::Preferences& preferences, const std::filesystem::path& dataFolder,
                   const IAsyncFileAdapter& adapter, CloudStorage::ICloudStorage* cloud, Engine::Worker& worker,
                   Logging::ILogger& logger);

    SyncStorage& Sync(SyncStorageType type);
    IAsyncStorage& Async(AsyncStorageType type);
    CloudStorage::ICloudStorage& Cloud(CloudStorageType type);

    // Deletes the folder "Data", including the game's saves, and all preferences. The file of the preferences only
    // changes when `Preferences::Save` is called. Data at the backend is kept.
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

    template <class Type>
    void LogMissing(Type type, const char* replacement);

    Logging::ILogger& m_logger;
    std::set<std::pair<std::string_view, int32_t>> m_loggedTypes;
    std::array<SyncStorage, 3> m_sync;
    FileStorage m_files;
    AsyncPlayerPrefsStorage m_none;
    CloudStorage::ICloudStorage* m_cloud;
    NullCloudStorage m_noCloud;
};

}
