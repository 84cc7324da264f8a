#pragma once

#include <cstdint>

#include "Game/Core/Levels/LevelSaveDto.h"

namespace Game::Core::inline Context {

enum class SaveOption : int32_t { Immediately, Debounce };

// Keeps the level in play, so that it can be left and taken up again. What goes wrong in keeping it stays there.
class ILevelSaveProgressService {
public:
    virtual ~ILevelSaveProgressService() = default;

    virtual void SaveCurrentLevelState(Levels::LevelSaveDto levelProgressData, SaveOption option) = 0;
    virtual Levels::InGameStreakProgress GetInGameStreakSave() const = 0;
    virtual void SaveInGameStreak(const Levels::InGameStreakProgress& progress) = 0;
};

}
