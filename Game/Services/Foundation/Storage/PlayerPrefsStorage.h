#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "Engine/Files/Preferences.h"
#include "Engine/Records/RecordJson.h"

namespace Game::Services::Storage {

// Stores small values under a key: a text, an integer, a float, a flag or a record. `Save` writes the value to the disk
// before it returns.
class PlayerPrefsStorage {
public:
    explicit PlayerPrefsStorage(Engine::Files::Preferences& preferences) : m_preferences(preferences) {}

    template <class T>
    void Save(std::string_view key, const T& data) {
        if constexpr (std::is_convertible_v<const T&, std::string_view>) {
            m_preferences.SetText(key, std::string(std::string_view(data)));
        } else if constexpr (std::is_same_v<T, int32_t> || std::is_same_v<T, bool>) {
            m_preferences.SetInt(key, data);
        } else if constexpr (std::is_same_v<T, float>) {
            m_preferences.SetFloat(key, data);
        } else {
            m_preferences.SetText(key, Engine::ToJson(data));
        }
        m_preferences.Save();
    }

    // The default is an empty text, 0 or false. A record is returned as std::optional, which is empty if none was saved
    // or if it cannot be read.
    template <class T>
    auto Load(std::string_view key) const {
        if constexpr (std::is_same_v<T, std::string>) {
            return m_preferences.GetText(key);
        } else if constexpr (std::is_same_v<T, int32_t>) {
            return m_preferences.GetInt(key);
        } else if constexpr (std::is_same_v<T, bool>) {
            return m_preferences.GetInt(key) != 0;
        } else if constexpr (std::is_same_v<T, float>) {
            return m_preferences.GetFloat(key);
        } else {
            return Engine::FromJson<T>(m_preferences.GetText(key));
        }
    }

    void Delete(std::string_view key) {
        m_preferences.Delete(key);
        m_preferences.Save();
    }

private:
    Engine::Files::Preferences& m_preferences;
};

}
