#pragma once

#include <cstdint>
#include <optional>

#include "Game/Core/Context/ILevelSaveProgressService.h"
#include "Game/Core/Context/IStarterBoosterService.h"
#include "Game/Core/Context/InGameStreakConfig.h"
#include "Game/Core/Diagnostics/Log.h"
#include "Game/Core/Levels/LevelDto.h"

namespace Game::Core::inline Context {

// Input of the game rules. Only `levelData` is required. A feature whose data is missing is switched off.
struct LogicDataContext {
    const Levels::LevelDto* levelData = nullptr;
    const Log* log = &Log::Terminal();

    std::optional<int32_t> currentLevel;  // number of the last level that the player has passed
    InGameStreakConfig inGameStreakConfig;
    bool isCascadeEventAvailable = false;  // enables golden cards
    StarterBoosterLevelRuntimeData starterBooster;

    IStarterBoosterService* starterBoosterService = nullptr;
    ILevelSaveProgressService* levelSaveProgressService = nullptr;

    // The number of the current level, as the player sees it.
    int32_t LevelNumber() const { return currentLevel ? *currentLevel + 1 : levelData->meta.levelId; }

    bool IsAnyStarterBoosterAvailable() const;
    bool IsBoosterAvailable(BoosterType boosterType) const;
    bool ShouldSpendMoveOnBooster() const;
    const MagnetSearchSequence* GetMagnetSearchSequence() const;
    bool IsInGameStreakAvailable() const;
};

}
