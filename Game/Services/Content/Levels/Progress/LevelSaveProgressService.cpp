#include "Game/Services/Content/Levels/Progress/LevelSaveProgressService.h"

#include "Engine/Frame/Frame.h"

namespace Game::Services::Levels::Progress {

LevelSaveProgressService::LevelSaveProgressService(Storage::IStorageService& storage, LevelProgressDataLoader& loader,
                                                   Engine::Frame& frame)
    : DataServiceBase({.storageKey = LevelProgressDataLoader::StorageKey, .debounceSeconds = 0.18}, storage, loader, frame),
      m_immediateSaves(frame.Errors()) {}

void LevelSaveProgressService::SaveCurrentLevelState(Core::Levels::LevelSaveDto levelProgressData, Core::SaveOption option) {
    Data().levelProgress = std::move(levelProgressData);
    if (option == Core::SaveOption::Immediately) {
        m_immediateSaves.Run(SaveData(Storage::SaveOption::Immediately));
    } else {
        RequestSave();
    }
}

Core::Levels::InGameStreakProgress LevelSaveProgressService::GetInGameStreakSave() const {
    return Data().inGameStreakProgress;
}

void LevelSaveProgressService::SaveInGameStreak(const Core::Levels::InGameStreakProgress& progress) {
    Data().inGameStreakProgress = progress;
    RequestSave();
}

void LevelSaveProgressService::AddLevelAttempt() { Count(&LevelProgressData::attemptCount); }

void LevelSaveProgressService::ResetLevelAttempts() {
    Data().attemptCount = 0;
    RequestSave();
}

void LevelSaveProgressService::Count(int32_t LevelProgressData::* counter, int32_t amount) {
    if (amount == 0) return;
    Data().*counter += amount;
    RequestSave();
}

void LevelSaveProgressService::SetStarterBoosterSelection(bool isHammerSelected, bool isMagnetSelected) {
    Data().wasHammerSelected = isHammerSelected;
    Data().wasMagnetSelected = isMagnetSelected;
    RequestSave();
}

void LevelSaveProgressService::ResetSessionCounters() {
    LevelProgressData& data = Data();
    data = {.levelProgress = std::move(data.levelProgress),
            .inGameStreakProgress = data.inGameStreakProgress,
            .attemptCount = data.attemptCount};
    RequestSave();
}

}
