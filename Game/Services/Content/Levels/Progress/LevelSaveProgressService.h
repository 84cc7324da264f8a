#pragma once

#include "Engine/Tasks/TaskScope.h"
#include "Game/Core/Context/ILevelSaveProgressService.h"
#include "Game/Services/Content/Levels/Progress/LevelProgressDataLoader.h"
#include "Game/Services/Foundation/Storage/DataServiceBase.h"

namespace Game::Services::Levels::Progress {

// Keeps the level in play: how it stands, the streak, and what has been done in it. Changes hold at once and are written a
// moment later, many in one go. Nobody waits for that; what could not be written goes with the next change.
class LevelSaveProgressService : public Core::ILevelSaveProgressService, public Storage::DataServiceBase<LevelProgressData> {
public:
    LevelSaveProgressService(Storage::IStorageService& storage, LevelProgressDataLoader& loader, Engine::Frame& frame);

    void SaveCurrentLevelState(Core::Levels::LevelSaveDto levelProgressData, Core::SaveOption option) override;
    const Core::Levels::LevelSaveDto& GetCurrentLevelSave() const { return Data().levelProgress; }

    Core::Levels::InGameStreakProgress GetInGameStreakSave() const override;
    void SaveInGameStreak(const Core::Levels::InGameStreakProgress& progress) override;

    // How often the player has begun the current level.
    int32_t GetLevelAttempts() const { return Data().attemptCount; }
    void AddLevelAttempt();
    void ResetLevelAttempts();

    // Counts what was done in this level, such as `Count(&LevelProgressData::hintUsed)`. Undo counts -1.
    void Count(int32_t LevelProgressData::* counter, int32_t amount = 1);
    void SetStarterBoosterSelection(bool isHammerSelected, bool isMagnetSelected);
    // For a new level. Its state, the streak and the attempts stay.
    void ResetSessionCounters();

private:
    Engine::TaskScope m_immediateSaves;
};

}
