#pragma once

#include "Engine/Events/Signal.h"
#include "Engine/Tasks/TaskScope.h"
#include "Game/Services/Foundation/Deletion/IDeletionDataListener.h"
#include "Game/Services/Foundation/Saves/CoreUserDataService.h"
#include "Game/Services/Foundation/Storage/DataServiceBase.h"
#include "Game/Services/Foundation/Storage/PlayerPrefsStorage.h"

namespace Game::Services::Levels {

struct LevelCount {
    int32_t levelNum = 1;
    int32_t levelTryAmount = -1;  // attempts before the current one; -1 if none has started
    int32_t playLimitLeft = 0;    // at the end of the last attempt
    RECORD(LevelCount);
};

struct LevelAttempt {
    int32_t levelNum = 0;
    int32_t attemptNum = 0;  // 0 for the first attempt
    std::string placement;

    // The following members are only set when the attempt is over.
    int32_t playLimitLeft = 0;
    std::string result;
    std::string reason;
};

struct LevelSettings {
    bool isLoopLevels = false;
};

// The game does not use this service yet. The player's progress is in UserProgressData.
class LevelCounterService : public Deletion::IDeletionDataListener, public Storage::IUnsavedChanges {
public:
    LevelCounterService(Storage::IStorageService& storage, Saves::CoreUserDataService& coreUserData,
                        Storage::PlayerPrefsStorage& preferences, const Engine::ErrorReporter& errors,
                        LevelSettings settings = {})
        : m_storage(storage), m_coreUserData(coreUserData), m_preferences(preferences), m_settings(settings),
          m_saves(errors) {}

    // Returns whether a saved count was found.
    Engine::Task<bool> InitializeAsync();

    int32_t LevelNum() const { return m_count ? m_count->levelNum : 0; }
    bool IsLoopLevels() const { return m_settings.isLoopLevels; }

    void StartLevel(std::string placement);
    void CompleteLevel(int32_t playLimitLeft, std::string result);
    void LevelInterrupted(int32_t playLimitLeft, std::string result, std::string reason);

    Engine::Task<> SaveUnsavedChanges() override;
    Engine::Task<> DeleteDataAsync() override;

    Engine::Signal<const LevelAttempt&> levelStarted;
    Engine::Signal<const LevelAttempt&> levelFinished;

private:
    Storage::IStorageService& m_storage;
    Saves::CoreUserDataService& m_coreUserData;
    Storage::PlayerPrefsStorage& m_preferences;
    const LevelSettings m_settings;
    std::optional<LevelCount> m_count;  // nullopt before it is loaded and after it has been deleted
    Engine::TaskScope m_saves;
};

}
