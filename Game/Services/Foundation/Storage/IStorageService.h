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

// The form in which a record is kept. Whoever reads it has to name the same one.
enum class FormatType : int32_t {
    MemoryPack,  // compact binary
    Json,
    EncryptedJson,  // for what players must not change
};
ENUM_NAMES(FormatType, MemoryPack, Json, EncryptedJson)

class StorageServiceException : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// What became of an operation. A failure without an error means that nothing usable is kept; one with an error, that the
// attempt itself broke.
template <class T>
struct StorageResult {
    bool isSuccess = false;
    std::exception_ptr exception;
    T data{};

    static StorageResult Success(T data) { return {true, nullptr, std::move(data)}; }
    static StorageResult Failure(std::exception_ptr exception = nullptr) { return {false, std::move(exception), T{}}; }
};

// One of several records that are written together.
struct RecordToWrite {
    std::string key;
    FormatType format;
    const Engine::RecordType& type;
    const void* record;
};

// A record that has been written beside the one in force, and takes its place with `Confirm` or never.
class IPendingWrite {
public:
    virtual ~IPendingWrite() = default;
    virtual StorageResult<bool> Confirm() = 0;
    virtual StorageResult<bool> Discard() = 0;
};

// Keeps the game's records on the device, each under a key. Failures are results and are logged here; a cancelled token
// ends the task.
class IStorageService {
public:
    virtual ~IStorageService() = default;

    // The record, which may also be kept as absent.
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

    // What `data` is at the moment of the call is written.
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

    // For a record that turned out to be unreadable: keeps it aside, and brings back a copy, or else the one saved before it.
    // Its data says whether there was one, which may be unreadable, too.
    virtual Engine::Task<StorageResult<bool>> RestoreAsync(std::string key) = 0;

    // The same for a record of any type. The data of a read says whether there is a record.
    virtual Engine::Task<StorageResult<bool>> Read(std::string key, FormatType format, const Engine::RecordType& type,
                                                   void* record, Engine::CancellationToken token, LoadOptions options) = 0;
    virtual Engine::Task<StorageResult<bool>> Write(std::string key, FormatType format, const Engine::RecordType& type,
                                                    const void* record, Engine::CancellationToken token) = 0;
    // In one step: whatever happens meanwhile, the records that are kept belong together.
    virtual Engine::Task<StorageResult<bool>> WriteTogether(std::vector<RecordToWrite> records) = 0;
    virtual Engine::Task<StorageResult<std::unique_ptr<IPendingWrite>>> WriteDeferred(std::string key, FormatType format,
                                                                                      const Engine::RecordType& type,
                                                                                      const void* record,
                                                                                      Engine::CancellationToken token) = 0;
};

}
