#pragma once

#include <optional>

#include "Engine/Files/Preferences.h"
#include "Modules/FileStorage/IFileStorage.h"

namespace Velmora::FileStorage {

// Stores values in the preferences, as Base64 with the path as the key. For platforms without files.
class PlayerPrefsFileStorage : public IFileStorage {
public:
    explicit PlayerPrefsFileStorage(Engine::Files::Preferences& preferences) : m_preferences(preferences) {}

    Engine::Task<> SaveAsync(std::string filePath, uint32_t contentType, std::string payload,
                             Engine::CancellationToken token = {}) override;
    Engine::Task<> SaveTogetherAsync(std::vector<ValueToSave> values) override;
    Engine::Task<std::unique_ptr<IPendingWrite>> SaveDeferredAsync(std::string filePath, uint32_t contentType,
                                                                   std::string payload,
                                                                   Engine::CancellationToken token = {}) override;
    Engine::Task<LoadResult> LoadAsync(std::string filePath, uint32_t contentType, LoadOptions options = LoadOptions::None,
                                       Engine::CancellationToken token = {}) override;
    Engine::Task<> DeleteAsync(std::string filePath, Engine::CancellationToken token = {}) override;
    // No backup copies are stored, so there is nothing to restore.
    Engine::Task<bool> RestoreAsync(std::string) override { co_return false; }

private:
    void Set(const std::string& key, uint32_t contentType, const std::string& payload, uint8_t flags);
    void Flush();
    std::optional<std::string> Read(const std::string& key) const;

    Engine::Files::Preferences& m_preferences;
};

}
