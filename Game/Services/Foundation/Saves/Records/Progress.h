#pragma once

#include <optional>
#include <vector>

#include "Engine/Records/Record.h"

namespace Game::Services::Saves {

// How far the player has come, and what they own of coins and the first boosters. A booster count below 0 means that the
// player has not been given the first ones yet.
struct UserProgressData {
    int32_t currentLevel = 0;  // the next one to play, counted from 0; the player sees one more
    int32_t boosterHintCount = -1;
    int32_t boosterUndoCount = -1;
    int32_t totalLevelCompleted = 0;
    int32_t coinsCount = 0;
    int32_t lastOpenedLevelId = 0;  // as the level's content calls it, for analytics
    bool coinsStartAmountReceived = false;
    int32_t boosterWildJokerCount = -1;
    int32_t paywallAttempts = 0;  // used up in this level, of those that configuration allows
    bool isRestartState = false;  // left over from older versions

    RECORD(UserProgressData);
};

// The switches of the settings screen.
struct UserSettingsData {
    bool soundEnabled = true;
    bool vibrationEnabled = true;
    bool musicEnabled = true;

    RECORD(UserSettingsData);
};

// Results of the last ten levels, from which the game derives how hard the next ones are. Both lists have ten places once
// the first window has begun.
struct UserDynamicDifficultyData {
    int32_t pointer = 0;     // the place of the current level, 0 to 9
    int32_t startLevel = 0;  // with which the ten began, counted from 1; 0 before the first ten
    int32_t penalty = 0;
    std::optional<std::vector<int32_t>> progress;  // a LevelResultType each
    std::optional<std::vector<int32_t>> restartProgressCount;
    float currentWinrate = 0;  // of the last full ten, from 0 to 100

    RECORD(UserDynamicDifficultyData);
};

// The tutorial of the streak within a level.
struct InGameStreakData {
    bool shouldShowInGameStreakTutorial = true;

    RECORD(InGameStreakData);
};

}
