#pragma once

#include <optional>
#include <vector>

#include "Engine/Records/Record.h"

namespace Game::Services::Saves {

// A booster count below 0 means that the player has not received the start amount yet.
struct UserProgressData {
    int32_t currentLevel = 0;  // index of the next level to play, counted from 0; the player sees this number plus 1
    int32_t boosterHintCount = -1;
    int32_t boosterUndoCount = -1;
    int32_t totalLevelCompleted = 0;
    int32_t coinsCount = 0;
    int32_t lastOpenedLevelId = 0;  // the `levelId` in the level's file, for analytics
    bool coinsStartAmountReceived = false;
    int32_t boosterWildJokerCount = -1;
    int32_t paywallAttempts = 0;  // restarts of the current level with a harder order of cards; see PaywallConfig
    bool isRestartState = false;  // only used by older versions

    RECORD(UserProgressData);
};

struct UserSettingsData {
    bool soundEnabled = true;
    bool vibrationEnabled = true;
    bool musicEnabled = true;

    RECORD(UserSettingsData);
};

// Results of the current group of ten levels. `progress` and `restartProgressCount` are missing before the first group.
// From then on, they have ten entries.
struct UserDynamicDifficultyData {
    int32_t pointer = 0;     // index of the current level, 0 to 9
    int32_t startLevel = 0;  // first of the ten levels, counted from 1; 0 before the first group
    int32_t penalty = 0;     // percentage added to the moves limit of the next levels; negative to make them harder
    std::optional<std::vector<int32_t>> progress;  // values of LevelResultType
    std::optional<std::vector<int32_t>> restartProgressCount;
    float currentWinrate = 0;  // of the last complete group, 0 to 100

    RECORD(UserDynamicDifficultyData);
};

struct InGameStreakData {
    bool shouldShowInGameStreakTutorial = true;

    RECORD(InGameStreakData);
};

}
