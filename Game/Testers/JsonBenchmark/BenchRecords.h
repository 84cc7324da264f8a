#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Record.h"

// These records are separate from the real save, so that results stay comparable when the save changes.
namespace Game::Testers::JsonBenchmark {

template <class T>
using Maybe = std::optional<T>;

struct BenchFlat {
    int32_t id = 0;
    int64_t longValue = 0;
    float ratio = 0;
    bool active = false;
    Maybe<std::string> name;
    RECORD(BenchFlat);
};

struct BenchProgress {
    int32_t currentLevel = 0;
    int32_t boosterHintCount = 0;
    int32_t boosterUndoCount = 0;
    int32_t boosterWildJokerCount = 0;
    int32_t totalLevelCompleted = 0;
    int32_t coinsCount = 0;
    bool coinsStartAmountReceived = false;
    int32_t paywallAttempts = 0;
    bool isRestartState = false;
    RECORD(BenchProgress);
};

struct BenchSettings {
    bool soundEnabled = false;
    bool vibrationEnabled = false;
    bool musicEnabled = false;
    Maybe<std::string> language;
    bool pushNotificationsEnabled = false;
    RECORD(BenchSettings);
};

struct BenchRateUs {
    int32_t sessionsBeforeAsk = 0;
    int64_t lastShownTimestamp = 0;
    int32_t rateGiven = 0;
    RECORD(BenchRateUs);
};

struct BenchShop {
    int32_t purchasedPackagesCount = 0;
    int64_t lastPurchaseTimestamp = 0;
    Maybe<std::vector<Maybe<std::string>>> ownedSkus;
    RECORD(BenchShop);
};

struct BenchInventoryItem {
    int32_t id = 0;
    int32_t quantity = 0;
    Maybe<std::string> kind;
    int64_t acquiredAt = 0;
    RECORD(BenchInventoryItem);
};

struct BenchInventory {
    Maybe<std::vector<Maybe<BenchInventoryItem>>> items;
    RECORD(BenchInventory);
};

struct BenchDailyRewardEntry {
    int32_t dayOfYear = 0;
    int32_t rewardIndex = 0;
    int64_t receivedAt = 0;
    int32_t coinsGranted = 0;
    RECORD(BenchDailyRewardEntry);
};

struct BenchDailyRewards {
    int32_t lastReceivedRewardDayOfYear = 0;
    int32_t lastReceivedRewardIndex = 0;
    int32_t receivedRewardsCount = 0;
    int32_t lastReceivedGiftIndex = 0;
    int32_t actualRewardWeekIndex = 0;
    int32_t lastReceivedRewardYear = 0;
    Maybe<std::vector<Maybe<BenchDailyRewardEntry>>> history;
    RECORD(BenchDailyRewards);
};

struct BenchAchievement {
    int32_t id = 0;
    bool unlocked = false;
    int32_t progress = 0;
    int64_t unlockedAt = 0;
    RECORD(BenchAchievement);
};

struct BenchWeekendRace {
    int32_t currentEventId = 0;
    int32_t playerScore = 0;
    int32_t botCount = 0;
    bool joined = false;
    int64_t joinedAt = 0;
    Maybe<std::vector<int32_t>> pendingRewards;
    RECORD(BenchWeekendRace);
};

struct BenchLives {
    int32_t current = 0;
    int64_t lastDecreaseTimestamp = 0;
    int32_t unlimitedLivesUntilSeconds = 0;
    RECORD(BenchLives);
};

struct BenchQuestEntry {
    int32_t id = 0;
    int32_t progress = 0;
    int32_t target = 0;
    bool completed = false;
    bool claimed = false;
    RECORD(BenchQuestEntry);
};

struct BenchQuests {
    int32_t activeSet = 0;
    Maybe<std::vector<Maybe<BenchQuestEntry>>> entries;
    RECORD(BenchQuests);
};

struct BenchPuzzleEvent {
    int32_t currentEventId = 0;
    int32_t completedCount = 0;
    Maybe<std::vector<int32_t>> unlockedTilesIndices;
    RECORD(BenchPuzzleEvent);
};

struct BenchPiggyBank {
    int32_t currentCoins = 0;
    int32_t maxCoins = 0;
    bool broken = false;
    int32_t sessionsSinceLastBreak = 0;
    RECORD(BenchPiggyBank);
};

struct BenchWinStreak {
    int32_t current = 0;
    int32_t best = 0;
    int32_t sessionsSinceReset = 0;
    RECORD(BenchWinStreak);
};

struct BenchCompletedLevel {
    int32_t id = 0;
    int32_t stars = 0;
    int32_t score = 0;
    int64_t completedAt = 0;
    RECORD(BenchCompletedLevel);
};

struct BenchSaveData {
    int32_t version = 0;
    Maybe<std::string> userId;
    Maybe<BenchProgress> progress;
    Maybe<BenchSettings> settings;
    Maybe<BenchRateUs> rateUs;
    Maybe<BenchShop> shop;
    Maybe<BenchInventory> inventory;
    Maybe<BenchDailyRewards> dailyRewards;
    Maybe<BenchWeekendRace> weekendRace;
    Maybe<BenchLives> lives;
    Maybe<BenchQuests> quests;
    Maybe<BenchPuzzleEvent> puzzleEvent;
    Maybe<BenchPiggyBank> piggyBank;
    Maybe<BenchWinStreak> winStreak;
    Maybe<std::vector<Maybe<BenchAchievement>>> achievements;
    Maybe<std::vector<Maybe<BenchCompletedLevel>>> completedLevels;
    RECORD(BenchSaveData);
};

}
