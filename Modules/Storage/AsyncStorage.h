#pragma once

#include <filesystem>

#include "Engine/Frame/Worker.h"
#include "Engine/Records/RecordJson.h"
#include "Modules/Storage/SyncStorage.h"

namespace Velmora::Storage {

enum class AsyncStorageType : int32_t { None, FileStorage };

// Keeps records under keys, in the order in which it is asked to. No game has needed it so far; what players must not lose
// is better kept by FileStorage::IFileStorage.
class IAsyncStorage {
public:
    virtual ~IAsyncStorage() = default;

    template <class T>
    Engine::Task<bool> TrySave(std::string key, const T& data) {
        return SaveJson(std::move(key), Engine::ToJson(data));
    }
    template <class T>
    Engine::Task<StorageResult<T>> TryLoad(std::string key) {
        auto record = Engine::FromJson<T>(co_await LoadJson(std::move(key)));
        if (!record) co_return {};
        co_return {true, std::move(*record)};
    }
    virtual Engine::Task<bool> TryDelete(std::string key) = 0;
    virtual Engine::Task<bool> TryDeleteAll() = 0;

protected:
    virtual Engine::Task<bool> SaveJson(std::string key, std::string json) = 0;
    // Empty if there is none that can be read.
    virtual Engine::Task<std::string> LoadJson(std::string key) = 0;
};

// A compressed file for each key, in the folder "Data" of the player's data. Deleting all removes that folder, with the
// files of everybody else in it.
class FileStorage : public IAsyncStorage {
public:
    FileStorage(const std::filesystem::path& dataFolder, Engine::Worker& worker, Logging::ILogger& logger)
        : m_folder(dataFolder / "Data"), m_worker(worker), m_logger(logger) {}

    Engine::Task<bool> TryDelete(std::string key) override;
    Engine::Task<bool> TryDeleteAll() override;

protected:
    Engine::Task<bool> SaveJson(std::string key, std::string json) override;
    Engine::Task<std::string> LoadJson(std::string key) override;

private:
    // Does `work` with the file of a key. False, and a line in the log, if that failed.
    Engine::Task<bool> Try(std::string key, std::function<void(const std::filesystem::path& file)> work);

    std::filesystem::path m_folder;
    Engine::Worker& m_worker;
    Logging::ILogger& m_logger;
};

// The same in the preferences, for platforms without files.
class AsyncPlayerPrefsStorage : public IAsyncStorage {
public:
    explicit AsyncPlayerPrefsStorage(SyncStorage& storage) : m_storage(storage) {}

    Engine::Task<bool> TryDelete(std::string key) override { co_return m_storage.TryDelete(key); }
    Engine::Task<bool> TryDeleteAll() override { co_return m_storage.TryDeleteAll(); }

protected:
    Engine::Task<bool> SaveJson(std::string key, std::string json) override {
        co_return m_storage.TrySave(key, std::move(json));
    }
    Engine::Task<std::string> LoadJson(std::string key) override { co_return m_storage.TryLoad<std::string>(key).data; }

private:
    SyncStorage& m_storage;
};

}
