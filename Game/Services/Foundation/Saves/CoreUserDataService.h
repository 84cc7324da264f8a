#pragma once

#include "Game/Services/Foundation/Storage/DataServiceBase.h"

namespace Game::Services::Saves {

struct CoreUserData {
    int32_t userLevel = 1;
    RECORD(CoreUserData);
};

// A small file beside the player's save. It contains the number of the current level, counted by LevelCounterService.
// The game does not use this number yet. The player's progress is in UserProgressData.
class CoreUserDataService : public Storage::IUnsavedChanges {
public:
    explicit CoreUserDataService(Storage::IStorageService& storage) : m_storage(storage) {}

    Engine::Task<> Load();
    // Empty before Load and after ClearAsync.
    const std::optional<CoreUserData>& UserData() const { return m_userData; }

    void SetLevel(int32_t level);
    Engine::Task<> SaveAsync();
    Engine::Task<> SaveUnsavedChanges() override { return SaveAsync(); }

    Engine::Task<> ClearAsync();

private:
    Storage::IStorageService& m_storage;
    std::optional<CoreUserData> m_userData;
};

}
