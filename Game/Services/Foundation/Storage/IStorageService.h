#pragma once

#include <exception>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

#include "Engine/Records/Record.h"
#include "Engine/Tasks/Task.h"
#include "Modules/FileStorage/IFileStorage.h"

namespace Game::Services::Storage {

using Velmora::FileStorage::LoadOptions;

enum class FormatType : int32_t {
    MemoryPack,  // compact binary
    Json,
    EncryptedJson,  // for data that players must not change
};
ENUM_NAMES(FormatType, MemoryPack, Json, EncryptedJson)

class StorageServiceException : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// After a failure, `exception` is the error. It is null if a read failed because the file is missing, incomplete or in
// another format.
template <class T>
struct StorageResult {
    bool isSuccess = false;
    std::exception_ptr exception;
    T data{};

    static StorageResult Success(T data) { return {true, nullptr, std::move(data)}; }
    static StorageResult Failure(std::exception_ptr exception = nullptr) { return {false, std::move(exception), T{}}; }
};

struct RecordToWrite {
    std::string key;
    FormatType format;
    const Engine::RecordType& type;
    const void* record;
};

// A record that has been written next to the current one. `Confirm` replaces the current record with it, `Discard`
// deletes it.
class IPendingWrite {
public:
    virtual ~IPendingWrite() = default;
    virtual StorageResult<bool> Confirm() = 0;
    virtual StorageResult<bool> Discard() = 0;
};

// Errors are logged and returned as results, not thrown. A cancelled token cancels the task.
class IStorageService {
public:
    virtual ~IStorageService() = default;

    // On success, `data` is empty if the record was saved as null.
    template <class T>
    Engine::Task<StorageResult<std::optional<T>>> ReadAsync(std::string key, FormatType format,
                                                            Engine::CancellationToken token = {},
                                                            LoadOptions options = LoadOptions::None) {
        std::optional<T> record(std::in_place);
        const auto read =
            co_await Read(std::move(key), format, Engine::DescribeRecord<T>(), &*record, std::move(token), options);
        if (!read.data) record.reset();
        co_return {read.isSuccess, read.exception, std::move(record)};
    }

    // Writes `data` as it is at the time of the call.
    template <class T>
    Engine::Task<StorageResult<bool>> WriteAsync(std::string key, const T& data, FormatType format,
                                                 Engine::CancellationToken token = {}) {
        return Write(std::move(key), format, Engine::DescribeRecord<T>(), &data, std::move(token));
    }
    template <class T>
    Engine::Task<StorageResult<std::unique_ptr<IPendingWrite>>> WriteDeferredAsync(std::string key, const T& data,
                                                                                   FormatType format,
                                                                                   Engine::CancellationToken token = {}) {
        return WriteDeferred(std::move(key), format, Engine::DescribeRecord<T>(), &data, std::move(token));
    }

    virtual Engine::Task<StorageResult<bool>> DeleteAsync(std::string key, Engine::CancellationToken token = {}) = 0;

    // Replaces an unreadable record with the backup copy of the same save, or else with the previous save. The
    // unreadable file is kept under another name. The result contains false if there was nothing to restore. If the
    // restored record is unreadable, too, call this again.
    virtual Engine::Task<StorageResult<bool>> RestoreAsync(std::string key) = 0;

    // The result of `Read` contains false if the record was saved as null.
    virtual Engine::Task<StorageResult<bool>> Read(std::string key, FormatType format, const Engine::RecordType& type,
                                                   void* record, Engine::CancellationToken token, LoadOptions options) = 0;
    virtual Engine::Task<StorageResult<bool>> Write(std::string key, FormatType format, const Engine::RecordType& type,
                                                    const void* record, Engine::CancellationToken token) = 0;
    // Writes all records in one step. After a crash, either all or none of them are replaced.
    virtual Engine::Task<StorageResult<bool>> WriteTogether(std::vector<RecordToWrite> records) = 0;
    virtual Engine::Task<StorageResult<std::unique_ptr<IPendingWrite>>> WriteDeferred(std::string key, FormatType format,
                                                                                      const Engine::RecordType& type,
                                                                                      const void* record,
                                                                                      Engine::CancellationToken token) = 0;
};

}
