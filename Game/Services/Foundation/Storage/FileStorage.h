#pragma once

#include <filesystem>

#include "Engine/Crypto/JsonAesCbcHmacCrypto.h"
#include "Engine/Events/Signal.h"
#include "Game/Services/Foundation/Storage/IStorageService.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Services::Storage {

// Stores each record as the file "Data/KEY.bin" below `dataFolder`.
class FileStorage : public IStorageService {
public:
    FileStorage(std::filesystem::path dataFolder, Velmora::FileStorage::IFileStorage& fileStorage,
                Velmora::Logging::ILogger& logger, const Engine::Crypto::JsonAesCbcHmacCrypto& crypto)
        : m_dataFolder(std::move(dataFolder)), m_fileStorage(fileStorage), m_logger(logger), m_crypto(crypto) {}

    Engine::Signal<> NotWritten;

    Engine::Task<StorageResult<bool>> DeleteAsync(std::string key, Engine::CancellationToken token = {}) override;
    Engine::Task<StorageResult<bool>> RestoreAsync(std::string key) override;

    Engine::Task<StorageResult<bool>> Read(std::string key, FormatType format, const Engine::RecordType& type, void* record,
                                           Engine::CancellationToken token, LoadOptions options) override;
    Engine::Task<StorageResult<bool>> Write(std::string key, FormatType format, const Engine::RecordType& type,
                                            const void* record, Engine::CancellationToken token) override;
    Engine::Task<StorageResult<bool>> WriteTogether(std::vector<RecordToWrite> records) override;
    Engine::Task<StorageResult<std::unique_ptr<IPendingWrite>>> WriteDeferred(std::string key, FormatType format,
                                                                              const Engine::RecordType& type,
                                                                              const void* record,
                                                                              Engine::CancellationToken token) override;

private:
    class PendingWrite;

    std::string GetFilePath(const std::string& key) const;
    std::string Serialize(FormatType format, const Engine::RecordType& type, const void* record) const;
    // Returns false if the record was saved as null.
    bool Deserialize(FormatType format, const Engine::RecordType& type, void* record, std::string_view payload) const;

    std::filesystem::path m_dataFolder;
    Velmora::FileStorage::IFileStorage& m_fileStorage;
    Velmora::Logging::ILogger& m_logger;
    const Engine::Crypto::JsonAesCbcHmacCrypto& m_crypto;
};

}
