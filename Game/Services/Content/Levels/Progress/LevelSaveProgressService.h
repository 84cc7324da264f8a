#pragma once

#include "Engine/Tasks/TaskScope.h"
#include "Game/Core/Context/ILevelSaveProgressService.h"
#include "Game/Services/Content/Levels/Progress/LevelProgressDataLoader.h"
#include "Game/Services/Foundation/Storage/DataServiceBase.h"

namespace Game::Services::Levels::Progress {

class LevelSaveProgressService : public Core::ILevelSaveProgressService, public Storage::DataServiceBase<LevelProgressData> {
public:
    LevelSaveProgressService(Storage::IStorageService& storage, LevelProgressDataLoader& loader, Engine::Frame& frame);

    void SaveCurrentLevelState(Core::Levels::LevelSaveDto levelProgressData, Core::SaveOption option) override;
    const Core::Levels::LevelSaveDto& GetCurrentLevelSave() const { return Data().levelProgress; }

    Core::Levels::InGameStreakProgress GetInGameStreakSave() const override;
    void SaveInGameStreak(const Core::Levels::InGameStreakProgress& progress) override;

    int32_t GetLevelAttempts() const { return Data().attemptCount; }
    void AddLevelAttempt();
    void ResetLevelAttempts();

    // Adds to a counter of this level, for example `Count(&LevelProgressData::keysCollected)`.
    void Count(int32_t LevelProgressData::* counter, int32_t amount = 1);
    void SetStarterBoosterSelection(bool isHammerSelected, bool isMagnetSelected);
    // Call this when a level starts from the beginning. Resets the counters and the selected starter boosters. Keeps
    // the number of attempts, the state of the level and the streak.
    void ResetSessionCounters();

private:
    Engine::TaskScope m_immediateSaves;
};

}
