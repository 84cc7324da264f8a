#include "Game/Testers/JsonBenchmark/BenchRecords.h"

namespace Game::Testers::JsonBenchmark {

RECORD_MEMBERS(BenchFlat, "Velmora.Module.Service.Json.Sample.BenchFlat", id, longValue, ratio, active, name)
RECORD_MEMBERS(BenchProgress, "Velmora.Module.Service.Json.Sample.BenchProgress", currentLevel, boosterHintCount,
               boosterUndoCount, boosterWildJokerCount, totalLevelCompleted, coinsCount, coinsStartAmountReceived,
               paywallAttempts, isRestartState)
RECORD_MEMBERS(BenchSettings, "Velmora.Module.Service.Json.Sample.BenchSettings", soundEnabled, vibrationEnabled,
               musicEnabled, language, pushNotificationsEnabled)
RECORD_MEMBERS(BenchRateUs, "Velmora.Module.Service.Json.Sample.BenchRateUs", sessionsBeforeAsk, lastShownTimestamp,
               rateGiven)
RECORD_MEMBERS(BenchShop, "Velmora.Module.Service.Json.Sample.BenchShop", purchasedPackagesCount, lastPurchaseTimestamp,
               ownedSkus)
RECORD_MEMBERS(BenchInventoryItem, "Velmora.Module.Service.Json.Sample.BenchInventoryItem", id, quantity, kind, acquiredAt)
RECORD_MEMBERS(BenchInventory, "Velmora.Module.Service.Json.Sample.BenchInventory", items)
RECORD_MEMBERS(BenchDailyRewardEntry, "Velmora.Module.Service.Json.Sample.BenchDailyRewardEntry", dayOfYear, rewardIndex,
               receivedAt, coinsGranted)
RECORD_MEMBERS(BenchDailyRewards, "Velmora.Module.Service.Json.Sample.BenchDailyRewards", lastReceivedRewardDayOfYear,
               lastReceivedRewardIndex, receivedRewardsCount, lastReceivedGiftIndex, actualRewardWeekIndex,
               lastReceivedRewardYear, history)
RECORD_MEMBERS(BenchAchievement, "Velmora.Module.Service.Json.Sample.BenchAchievement", id, unlocked, progress, unlockedAt)
RECORD_MEMBERS(BenchWeekendRace, "Velmora.Module.Service.Json.Sample.BenchWeekendRace", currentEventId, playerScore,
               botCount, joined, joinedAt, pendingRewards)
RECORD_MEMBERS(BenchLives, "Velmora.Module.Service.Json.Sample.BenchLives", current, lastDecreaseTimestamp,
               unlimitedLivesUntilSeconds)
RECORD_MEMBERS(BenchQuestEntry, "Velmora.Module.Service.Json.Sample.BenchQuestEntry", id, progress, target, completed,
               claimed)
RECORD_MEMBERS(BenchQuests, "Velmora.Module.Service.Json.Sample.BenchQuests", activeSet, entries)
RECORD_MEMBERS(BenchPuzzleEvent, "Velmora.Module.Service.Json.Sample.BenchPuzzleEvent", currentEventId, completedCount,
               unlockedTilesIndices)
RECORD_MEMBERS(BenchPiggyBank, "Velmora.Module.Service.Json.Sample.BenchPiggyBank", currentCoins, maxCoins, broken,
               sessionsSinceLastBreak)
RECORD_MEMBERS(BenchWinStreak, "Velmora.Module.Service.Json.Sample.BenchWinStreak", current, best, sessionsSinceReset)
RECORD_MEMBERS(BenchCompletedLevel, "Velmora.Module.Service.Json.Sample.BenchCompletedLevel", id, stars, score, completedAt)
RECORD_MEMBERS(BenchSaveData, "Velmora.Module.Service.Json.Sample.BenchSaveData", version, userId, progress, settings,
               rateUs, shop, inventory, dailyRewards, weekendRace, lives, quests, puzzleEvent, piggyBank, winStreak,
               achievements, completedLevels)

}
