#pragma once

#include "Engine/Files/Preferences.h"
#include "Modules/Logging/ILogger.h"

namespace Velmora::Storage {

template <class T>
struct StorageResult {
    bool isSuccess = false;
    T data{};
};

// PlayerPrefs and NativeStorage both stand for the application's preferences, and share their keys.
enum class SyncStorageType : int32_t { None, PlayerPrefs, NativeStorage };
ENUM_NAMES(SyncStorageType, None, PlayerPrefs, NativeStorage)

// If `preferences` is null, every operation fails.
class SyncStorage {
public:
    SyncStorage(Engine::Files::Preferences* preferences, Logging::ILogger& logger)
        : m_preferences(preferences), m_logger(logger) {}

    // Returns true if the value was written to the disk.
    bool TrySave(std::string_view key, std::string data) {
        return Save(&Engine::Files::Preferences::SetText, key, std::move(data));
    }
    bool TrySave(std::string_view key, const char* data) { return TrySave(key, std::string(data)); }
    bool TrySave(std::string_view key, int32_t data) { return Save(&Engine::Files::Preferences::SetInt, key, data); }
    bool TrySave(std::string_view key, float data) { return Save(&Engine::Files::Preferences::SetFloat, key, data); }
    bool TrySave(std::string_view key, bool data) { return TrySave(key, int32_t{data}); }

    template <class T>
    StorageResult<T> TryLoad(std::string_view key) const {
        if (!Has(key, "Data will not be loaded!")) return {};
        if constexpr (std::is_same_v<T, std::string>) {
            return {true, m_preferences->GetText(key)};
        } else if constexpr (std::is_same_v<T, float>) {
            return {true, m_preferences->GetFloat(key)};
        } else {
            static_assert(std::is_same_v<T, int32_t> || std::is_same_v<T, bool>);
            return {true, static_cast<T>(m_preferences->GetInt(key))};
        }
    }

    bool TryDelete(std::string_view key);

    // Deletes every key of the application. Like TryDelete, this changes the file on the disk only when
    // `Preferences::Save` is called.
    bool TryDeleteAll();

private:
    template <class Set, class T>
    bool Save(Set set, std::string_view key, T data) {
        if (!m_preferences) return false;
        (m_preferences->*set)(key, std::move(data));
        return m_preferences->Save();
    }
    bool Has(std::string_view key, std::string_view otherwise) const;

    Engine::Files::Preferences* m_preferences;
    Logging::ILogger& m_logger;
};

}
