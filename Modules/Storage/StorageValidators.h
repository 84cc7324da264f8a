#pragma once

#include "Modules/Storage/AsyncStorage.h"

// Wrappers that refuse to save under an empty key. SyncStorageValidator also refuses texts that are empty or too long.
// The game does not use these wrappers.
namespace Velmora::Storage {

template <size_t LongestText>
class SyncStorageValidator {
public:
    explicit SyncStorageValidator(SyncStorage& storage) : m_storage(storage) {}

    template <class T>
    bool TrySave(std::string_view key, T data) {
        if constexpr (std::is_convertible_v<T, std::string_view>) {
            const std::string_view text = data;
            if (text.empty() || text.size() > LongestText) return false;
        }
        return !key.empty() && m_storage.TrySave(key, std::move(data));
    }
    template <class T>
    StorageResult<T> TryLoad(std::string_view key) const {
        return m_storage.TryLoad<T>(key);
    }
    bool TryDelete(std::string_view key) { return m_storage.TryDelete(key); }
    bool TryDeleteAll() { return m_storage.TryDeleteAll(); }

private:
    SyncStorage& m_storage;
};
using PlayerPrefsValidator = SyncStorageValidator<256>;
using NativeStorageValidator = SyncStorageValidator<16 * 1024>;

template <class Storage>
class AsyncStorageValidator {
public:
    explicit AsyncStorageValidator(Storage& storage) : m_storage(storage) {}

    template <class T>
    Engine::Task<bool> TrySave(std::string key, T data, Engine::CancellationToken token = {}) {
        if (key.empty()) co_return false;
        co_return co_await m_storage.TrySave(std::move(key), std::move(data), std::move(token));
    }
    template <class T>
    Engine::Task<StorageResult<T>> TryLoad(std::string key, Engine::CancellationToken token = {}) {
        if (key.empty()) co_return {};
        co_return co_await m_storage.template TryLoad<T>(std::move(key), std::move(token));
    }
    Engine::Task<bool> TryDelete(std::string key) { return m_storage.TryDelete(std::move(key)); }
    Engine::Task<bool> TryDeleteAll() { return m_storage.TryDeleteAll(); }

private:
    Storage& m_storage;
};
using FileStorageValidator = AsyncStorageValidator<FileStorage>;
using AsyncPlayerPrefsValidator = AsyncStorageValidator<AsyncPlayerPrefsStorage>;

}
