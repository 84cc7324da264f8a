#pragma once

#include "Game/Services/Saves/UserDataLoader.h"
#include "Game/Services/Storage/DataServiceBase.h"
#include "Modules/Lifecycle/ApplicationEventsInvoker.h"

namespace Game::Services::Saves {

// Owns the player's save while the game runs. Features change their part of `Data()` in place, and then ask for all of it to
// be saved.
class UserDataService : public Storage::DataServiceBase<UserData>, public Velmora::Lifecycle::IApplicationEventsListener {
public:
    UserDataService(Storage::IStorageService& storage, UserDataLoader& loader,
                    Velmora::Lifecycle::ApplicationEventsInvoker& events, Engine::Frame& frame);

    // Loads the save. From then on it is saved whenever the player turns to something else, too.
    Engine::Task<> Initialize();

    // A little later, many changes in one go. Nobody waits for it.
    void SavePlayerData() { RequestSave(); }

    // Ends when everything is on the disk, and throws if it does not get there.
    Engine::Task<> SavePlayerDataAsync() { return SaveData(Storage::SaveOption::Immediately); }

    // The player begins anew.
    Engine::Task<> DeleteSaveData() { return ResetSavedToDefault(); }

    Engine::Task<> OnFocus(bool hasFocus) override;

protected:
    UserData CreateDefault() override;

private:
    Engine::Frame& m_frame;
    Velmora::Lifecycle::ApplicationEventsInvoker& m_events;
    Engine::Subscription m_listening;
};

// In the level that teaches a new player. Levels are counted from 0.
constexpr bool IsTutorial(int32_t levelIndex) { return levelIndex < 1; }
inline bool IsCurrentLevelTutorial(const UserData& data) { return IsTutorial(data.userProgress.currentLevel); }

}
