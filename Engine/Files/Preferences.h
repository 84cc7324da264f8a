#pragma once

#include <cstdint>
#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <variant>

#include "Engine/Tasks/TaskScope.h"

namespace Engine::Files {

// The whole application uses one `Preferences` object, so a new key must differ from all existing ones.
class Preferences {
public:
    // If the file is missing or its content is damaged, its previous version is used. Throws a filesystem_error if the
    // file can't be read, for example because the phone is locked.
    Preferences(std::filesystem::path file, const ErrorReporter& errors);
    Preferences(const Preferences&) = delete;
    // Saves only if the last `Save` failed.
    ~Preferences();

    bool Has(std::string_view key) const { return m_values.contains(key); }
    std::string GetText(std::string_view key, std::string fallback = {}) const { return Get(key, std::move(fallback)); }
    int32_t GetInt(std::string_view key, int32_t fallback = 0) const { return Get(key, fallback); }
    float GetFloat(std::string_view key, float fallback = 0) const { return Get(key, fallback); }

    void SetText(std::string_view key, std::string value) { Set(key, std::move(value)); }
    void SetInt(std::string_view key, int32_t value) { Set(key, value); }
    void SetFloat(std::string_view key, float value) { Set(key, value); }

    void Delete(std::string_view key);
    void DeleteAll();

    bool Save();

private:
    using Value = std::variant<std::string, int32_t, float>;

    template <class T>
    T Get(std::string_view key, T fallback) const {
        const auto found = m_values.find(key);
        const T* value = found == m_values.end() ? nullptr : std::get_if<T>(&found->second);
        return value ? *value : fallback;
    }
    void Set(std::string_view key, Value value);
    void Load();
    void Read(std::string_view json);
    std::string ToJson() const;

    std::filesystem::path m_file;
    const ErrorReporter& m_errors;
    std::map<std::string, Value, std::less<>> m_values;
    bool m_hasChanged = false;
    bool m_hasSaveFailed = false;
};

}
