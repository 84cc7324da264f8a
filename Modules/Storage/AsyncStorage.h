#pragma once

#include <filesystem>
#include <variant>

#include "Engine/Frame/Worker.h"
#include "Engine/Records/RecordJson.h"
#include "Modules/Storage/IAsyncFileAdapter.h"
#include "Modules/Storage/SyncStorage.h"

namespace Velmora::Storage {

enum class AsyncStorageType : int32_t { None, FileStorage };
ENUM_NAMES(AsyncStorageType, None, FileStorage)

struct RecordText {
    std::string json;
};
using StoredValue = std::variant<std::monostate, RecordText, std::string, int32_t, float, bool>;

// The operations are done in the order of the calls. The game does not use this class yet. The game's saves use
// IFileStorage, which can save several values in one step.
class IAsyncStorage {
public:
    virtual ~IAsyncStorage() = default;

    template <class T>
    Engine::Task<bool> TrySave(std::string key, T data, Engine::CancellationToken token = {}) {
        if constexpr (IsSmall<T>) {
            return Save(std::move(key), std::move(data), std::move(token));
        } else {
            return SaveRecord(std::move(key), Engine::DescribeRecord<T>(), &data, std::move(token));
        }
    }

    template <class T>
    Engine::Task<StorageResult<T>> TryLoad(std::string key, Engine::CancellationToken token = {}) {
        using Kept = std::conditional_t<IsSmall<T>, T, RecordText>;
        const StoredValue value = co_await Load(std::move(key), StoredValue(Kept()).index(), std::move(token));
        const Kept* kept = std::get_if<Kept>(&value);
        if (!kept) co_return {};
        if constexpr (IsSmall<T>) {
            co_return {true, *kept};
        } else {
            auto record = Engine::FromJson<T>(kept->json);
            if (!record) co_return {};
            co_return {true, std::move(*record)};
        }
    }

    virtual Engine::Task<bool> TryDelete(std::string key) = 0;
    virtual Engine::Task<bool> TryDeleteAll() = 0;

protected:
    virtual Engine::Task<bool> Save(std::string key, StoredValue value, Engine::CancellationToken token) = 0;
    // `kind` is the index of the value's type in StoredValue.
    virtual Engine::Task<StoredValue> Load(std::string key, size_t kind, Engine::CancellationToken token) = 0;

private:
    template <class T>
    static constexpr bool IsSmall =
        std::is_same_v<T, std::string> || std::is_same_v<T, int32_t> || std::is_same_v<T, float> || std::is_same_v<T, bool>;

    Engine::Task<bool> SaveRecord(std::string key, const Engine::RecordType& type, const void* record,
                                  Engine::CancellationToken token);
};

// Stores each value as a file in the folder "Data", which also contains the game's saves. `TryDeleteAll` deletes the
// whole folder, including the saves.
class FileStorage : public IAsyncStorage {
public:
    FileStorage(const std::filesystem::path& dataFolder, const IAsyncFileAdapter& adapter, Engine::Worker& worker,
                Logging::ILogger& logger)
        : m_folder(dataFolder / "Data"), m_adapter(adapter), m_worker(worker), m_logger(logger) {}

    Engine::Task<bool> TryDelete(std::string key) override;
    Engine::Task<bool> TryDeleteAll() override;

protected:
    Engine::Task<bool> Save(std::string key, StoredValue value, Engine::CancellationToken token) override;
    Engine::Task<StoredValue> Load(std::string key, size_t kind, Engine::CancellationToken token) override;

private:
    // `purpose` is only used in the log, and must be a literal.
    Engine::Task<bool> Try(std::string_view purpose, std::string key, Engine::CancellationToken token,
                           std::function<void(const std::filesystem::path& file)> work);

    std::filesystem::path m_folder;
    const IAsyncFileAdapter& m_adapter;
    Engine::Worker& m_worker;
    Logging::ILogger& m_logger;
};

class AsyncPlayerPrefsStorage : public IAsyncStorage {
public:
    explicit AsyncPlayerPrefsStorage(SyncStorage& storage) : m_storage(storage) {}

    Engine::Task<bool> TryDelete(std::string key) override { co_return m_storage.TryDelete(key); }
    Engine::Task<bool> TryDeleteAll() override { co_return m_storage.TryDeleteAll(); }

protected:
    Engine::Task<bool> Save(std::string key, StoredValue value, Engine::CancellationToken token) override;
    Engine::Task<StoredValue> Load(std::string key, size_t kind, Engine::CancellationToken token) override;

private:
    SyncStorage& m_storage;
};

}
