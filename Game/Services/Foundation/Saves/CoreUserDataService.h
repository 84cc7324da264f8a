#pragma once

#include "Game/Services/Foundation/Storage/DataServiceBase.h"

namespace Game::Services::Saves {

struct CoreUserData {
    int32_t userLevel = 1;
    RECORD(CoreUserData);
};

// A very small record beside the player's save: the level that the player has reached.
class CoreUserDataService : public Storage::IWaitingSaves {
public:
    explicit CoreUserDataService(Storage::IStorageService& storage) : m_storage(storage) {}

    // What was kept, or else a new record.
    Engine::Task<> Load();
    // None before it is loaded and after it was cleared.
    const std::optional<CoreUserData>& UserData() const { return m_userData; }

    // Changes the record, and makes one if it was cleared and the game goes on. Whoever does that saves it, too.
    void SetLevel(int32_t level);
    Engine::Task<> SaveAsync();
    Engine::Task<> SaveWaiting() override { return SaveAsync(); }

    // Forgets the player.
    Engine::Task<> ClearAsync();

private:
    Storage::IStorageService& m_storage;
    std::optional<CoreUserData> m_userData;
};

}
