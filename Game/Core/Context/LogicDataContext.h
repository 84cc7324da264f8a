#pragma once

#include <cstdint>
#include <optional>

#include "Game/Core/Context/ILevelSaveProgressService.h"
#include "Game/Core/Context/IStarterBoosterService.h"
#include "Game/Core/Context/InGameStreakConfig.h"
#include "Game/Core/Diagnostics/Log.h"
#include "Game/Core/Levels/LevelDto.h"

namespace Game::Core::inline Context {

// What the rules of a level are given from outside. The level is enough to play; whatever else is missing is switched
// off.
struct LogicDataContext {
    const Levels::LevelDto* levelData = nullptr;
    const Log* log = &Log::Terminal();

    std::optional<int32_t> currentLevel;  // number of the last level that the player has passed
    InGameStreakConfig inGameStreakConfig;
    bool isCascadeEventAvailable = false;  // brings golden cards
    StarterBoosterLevelRuntimeData starterBooster;

    IStarterBoosterService* starterBoosterService = nullptr;
    ILevelSaveProgressService* levelSaveProgressService = nullptr;

    // The number of the level in play, as the player counts.
    int32_t LevelNumber() const { return currentLevel ? *currentLevel + 1 : levelData->meta.levelId; }

    bool IsAnyStarterBoosterAvailable() const;
    bool IsBoosterAvailable(BoosterType boosterType) const;
    bool ShouldSpendMoveOnBooster() const;
    const MagnetSearchSequence* GetMagnetSearchSequence() const;
    bool IsInGameStreakAvailable() const;
};

}
