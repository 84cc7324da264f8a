#pragma once

#include <cstdint>

#include "Game/Core/Levels/LevelSaveDto.h"

namespace Game::Core::inline Context {

enum class SaveOption : int32_t { Immediately, Debounce };

// Write errors are handled inside the service and are not reported to the caller.
class ILevelSaveProgressService {
public:
    virtual ~ILevelSaveProgressService() = default;

    virtual void SaveCurrentLevelState(Levels::LevelSaveDto levelProgressData, SaveOption option) = 0;
    virtual Levels::InGameStreakProgress GetInGameStreakSave() const = 0;
    virtual void SaveInGameStreak(const Levels::InGameStreakProgress& progress) = 0;
};

}
