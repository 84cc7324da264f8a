/*
 * Lists the members of the records for level progress, settings, dynamic difficulty and the streak
 * tutorial.
 */
#include "Game/Services/Foundation/Saves/Records/Progress.h"

namespace Game::Services::Saves {

// `currentLevel` counts from 0 but `startLevel` from 1: a group that begins at `currentLevel` 10
// has `startLevel` 11. The two result lists are optional and must be checked before `pointer` is
// used as an index.
RECORD_MEMBERS(UserProgressData, "Game.Common.User.Models.Current.UserProgressData", currentLevel, boosterHintCount,
               boosterUndoCount, totalLevelCompleted, coinsCount, lastOpenedLevelId, coinsStartAmountReceived,
               boosterWildJokerCount, paywallAttempts, isRestartState)
RECORD_MEMBERS(UserSettingsData, "Game.Common.User.Models.Current.UserSettingsData", soundEnabled, vibrationEnabled,
               musicEnabled)
RECORD_MEMBERS(UserDynamicDifficultyData, "Game.Common.User.Models.Current.UserDynamicDifficultyData", pointer, startLevel,
               penalty, progress, restartProgressCount, currentWinrate)
RECORD_MEMBERS(InGameStreakData, "Game.Common.User.Models.Current.InGameStreakData", shouldShowInGameStreakTutorial)

}
