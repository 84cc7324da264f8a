#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Record.h"
#include "Engine/Records/StoredTime.h"

namespace Game::Services::Saves {

// How far the player has come, and what they own of coins and the first boosters. A booster count below 0 means that the
// player has not been given the first ones yet.
struct UserProgressData {
    int32_t currentLevel = 0;  // Zero-based index of the level the player plays next
    int32_t boosterHintCount = -1;  // Hint boosters owned
    int32_t boosterUndoCount = -1;  // Undo boosters owned
    int32_t totalLevelCompleted = 0;  // Levels won in total
    int32_t coinsCount = 0;  // The coin balance
    // The level id of the level last started, set by the gameplay analytics when a level begins
    int32_t lastOpenedLevelId = 0;
    bool coinsStartAmountReceived = false;  // True once the starting coin balance has been dealt with
    int32_t boosterWildJokerCount = -1;  // Joker boosters owned
    int32_t paywallAttempts = 0;  // Paywall applications counted against the paywall feature's configured limit
    bool isRestartState = false;  // Carried over from older saves

    RECORD(UserProgressData);
};

// The switches of the settings screen.
struct UserSettingsData {
    bool soundEnabled = true;  // Sound effects on
    bool vibrationEnabled = true;  // Haptic feedback on
    bool musicEnabled = true;  // Music on

    RECORD(UserSettingsData);
};

// Results of the last ten levels, from which the game derives how hard the next ones are. Both lists have ten places once
// the first window has begun.
struct UserDynamicDifficultyData {
    int32_t pointer = 0;  // Slot of the current level in the ten-level window, 0 to 9
    int32_t startLevel = 0;  // Level number (one-based) at which the current window began
    int32_t penalty = 0;  // Difficulty penalty in force
    std::optional<std::vector<int32_t>> progress;  // One result code per window slot, ten slots
    std::optional<std::vector<int32_t>> restartProgressCount;  // Restarts counted per window slot, ten slots
    float currentWinrate = 0;  // The last win rate computed over a full window, in percent (0 to 100)

    RECORD(UserDynamicDifficultyData);
};

// The tutorial of the streak within a level.
struct InGameStreakData {
    bool shouldShowInGameStreakTutorial = true;  // The in-game streak tutorial has not yet been completed

    RECORD(InGameStreakData);
};

}
