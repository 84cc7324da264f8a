#include "Game/Services/Foundation/Storage/FileStorage.h"

#include "Engine/Files/Files.h"
#include "Engine/Records/AJson.h"
#include "Engine/Records/RecordBinary.h"

namespace Game::Services::Storage {

using Velmora::FileStorage::LoadStatus;

static uint32_t ContentTypeOf(FormatType format) {
    static constexpr uint32_t Types[] = {
        Velmora::FileStorage::ContentTypes::FromTag("MPAC"),
        Velmora::FileStorage::ContentTypes::FromTag("AJSN"),
        Velmora::FileStorage::ContentTypes::FromTag("EJSN"),
    };
    return Types[static_cast<size_t>(format)];
}

// Call this in a catch block.
template <class T>
static StorageResult<T> Failed(Velmora::Logging::ILogger& logger, std::string_view operation, const std::string& key) {
    logger.Error(std::current_exception(), "[StorageService] {1} failed for key {0} with exception.", key, operation);
    return StorageResult<T>::Failure(std::current_exception());
}

class FileStorage::PendingWrite : public IPendingWrite {
public:
    PendingWrite(std::unique_ptr<Velmora::FileStorage::IPendingWrite> pending, std::string key,
                 Velmora::Logging::ILogger& logger)
        : m_pending(std::move(pending)), m_key(std::move(key)), m_logger(logger) {}

    StorageResult<bool> Confirm() override {
        try {
            m_pending->Confirm();
            m_logger.Information("[StorageService] Confirmed pending write for key '{0}'", m_key);
            return StorageResult<bool>::Success(true);
        } catch (const std::exception&) {
            return Failed<bool>(m_logger, "Confirm", m_key);
        }
    }

    StorageResult<bool> Discard() override {
        try {
            m_pending->Discard();
            m_logger.Information("[StorageService] Discarded pending write for key '{0}'", m_key);
            return StorageResult<bool>::Success(true);
        } catch (const std::exception&) {
            return Failed<bool>(m_logger, "Discard", m_key);
        }
    }

private:
    std::unique_ptr<Velmora::FileStorage::IPendingWrite> m_pending;
    std::string m_key;
    Velmora::Logging::ILogger& m_logger;
};

std::string FileStorage::GetFilePath(const std::string& key) const {
    if (!Engine::Files::IsInsideFolder(key)) throw std::invalid_argument("'" + key + "' is not a valid storage key");
    return (m_dataFolder / "Data" / (key + ".bin")).string();
}

std::string FileStorage::Serialize(FormatType format, const Engine::RecordType& type, const void* record) const {
    switch (format) {
        case FormatType::MemoryPack:
            return Engine::ToBinary(type, record);
        case FormatType::Json:
            return Engine::ToJson(type, record);
        case FormatType::EncryptedJson:
            return m_crypto.EncryptBytes(Engine::ToJson(type, record));
    }
    throw std::out_of_range("format");
}

bool FileStorage::Deserialize(FormatType format, const Engine::RecordType& type, void* record,
                              std::string_view payload) const {
    switch (format) {
        case FormatType::MemoryPack:
            return Engine::ReadBinary(type, record, payload);
        case FormatType::Json:
            Engine::AJson::Read(type, record, payload);
            return true;
        case FormatType::EncryptedJson:
            Engine::AJson::Read(type, record, m_crypto.DecryptBytes(payload));
            return true;
    }
    throw std::out_of_range("format");
}

Engine::Task<StorageResult<bool>> FileStorage::Read(std::string key, FormatType format, const Engine::RecordType& type,
                                                    void* record, Engine::CancellationToken token, LoadOptions options) {
    try {
        const auto loaded = co_await m_fileStorage.LoadAsync(GetFilePath(key), ContentTypeOf(format), options, token);
        if (loaded.status != LoadStatus::Ok) {
            m_logger.Warning("[StorageService] LoadAsync failed for key {1} with status {0}", loaded.status, key);
            co_return StorageResult<bool>::Failure();
        }
        const bool hasRecord = Deserialize(format, type, record, loaded.payload);
        m_logger.Information("[StorageService] Loaded key '{0}' (format: {1})", key, format);
        co_return StorageResult<bool>::Success(hasRecord);
    } catch (const std::exception&) {
        co_return Failed<bool>(m_logger, "ReadAsync", key);
    }
}

Engine::Task<StorageResult<bool>> FileStorage::Write(std::string key, FormatType format, const Engine::RecordType& type,
                                                     const void* record, Engine::CancellationToken token) {
    try {
        co_await m_fileStorage.SaveAsync(GetFilePath(key), ContentTypeOf(format), Serialize(format, type, record), token);
        token.ThrowIfCancelled();
        m_logger.Information("[StorageService] Saved key '{0}' (format: {1})", key, format);
        co_return StorageResult<bool>::Success(true);
    } catch (const std::exception&) {
        NotWritten.Fire();
        co_return Failed<bool>(m_logger, "SaveAsync", key);
    }
}

Engine::Task<StorageResult<bool>> FileStorage::WriteTogether(std::vector<RecordToWrite> records) {
    std::string keys;
    for (const RecordToWrite& record : records) keys += (keys.empty() ? "" : ", ") + record.key;
    try {
        std::vector<Velmora::FileStorage::ValueToSave> values;
        for (const auto& [key, format, type, record] : records) {
            values.push_back({GetFilePath(key), ContentTypeOf(format), Serialize(format, type, record)});
        }
        co_await m_fileStorage.SaveTogetherAsync(std::move(values));
        m_logger.Information("[StorageService] Saved keys '{0}' together", keys);
        co_return StorageResult<bool>::Success(true);
    } catch (const std::exception&) {
        NotWritten.Fire();
        co_return Failed<bool>(m_logger, "SaveTogetherAsync", keys);
    }
}

Engine::Task<StorageResult<std::unique_ptr<IPendingWrite>>> FileStorage::WriteDeferred(std::string key, FormatType format,
                                                                                       const Engine::RecordType& type,
                                                                                       const void* record,
                                                                                       Engine::CancellationToken token) {
    using Result = StorageResult<std::unique_ptr<IPendingWrite>>;
    try {
        auto pending = co_await m_fileStorage.SaveDeferredAsync(GetFilePath(key), ContentTypeOf(format),
                                                                Serialize(format, type, record), token);
        token.ThrowIfCancelled();
        m_logger.Information("[StorageService] Staged key '{0}' (format: {1})", key, format);
        co_return Result::Success(std::make_unique<PendingWrite>(std::move(pending), key, m_logger));
    } catch (const std::exception&) {
        NotWritten.Fire();
        co_return Failed<std::unique_ptr<IPendingWrite>>(m_logger, "SaveDeferredAsync", key);
    }
}

Engine::Task<StorageResult<bool>> FileStorage::DeleteAsync(std::string key, Engine::CancellationToken token) {
    try {
        co_await m_fileStorage.DeleteAsync(GetFilePath(key), token);
        token.ThrowIfCancelled();
        m_logger.Information("[StorageService] Deleted key '{0}'", key);
        co_return StorageResult<bool>::Success(true);
    } catch (const std::exception&) {
        co_return Failed<bool>(m_logger, "DeleteAsync", key);
    }
}

Engine::Task<StorageResult<bool>> FileStorage::RestoreAsync(std::string key) {
    try {
        const bool isRestored = co_await m_fileStorage.RestoreAsync(GetFilePath(key));
        if (isRestored) m_logger.Warning("[StorageService] Key '{0}' was damaged and has been restored from a copy", key);
        co_return StorageResult<bool>::Success(isRestored);
    } catch (const std::exception&) {
        co_return Failed<bool>(m_logger, "RestoreAsync", key);
    }
}

}
