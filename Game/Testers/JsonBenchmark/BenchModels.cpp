/*
 * Builds the sample records for the benchmark from fixed numbers and simple formulas, without
 * random values or the current time. Each call therefore gives equal data, and timings of
 * different runs can be compared. MakeList() fills the long lists by calling a small function with
 * each index.
 */
#include "Game/Testers/JsonBenchmark/BenchModels.h"

namespace Game::Testers::JsonBenchmark::BenchModels {

static constexpr int64_t Begin = 1730000000000;
// In milliseconds, 24 times Hour. The 64-bit type matters: 29 * Day is 2505600000, which does not
// fit into 32 bits.
static constexpr int64_t Day = 86400000;
static constexpr int64_t Hour = 3600000;
static constexpr int64_t Minute = 60000;
static constexpr const char* Kinds[] = {"booster_hint", "booster_undo", "booster_wild"};

// T must be named in the call, because it cannot be deduced from a lambda. The lambdas must not
// capture anything, or they would not convert to the function pointer.
template <class T>
static std::vector<Maybe<T>> MakeList(int32_t count, T (*make)(int32_t n)) {
    std::vector<Maybe<T>> list;
    list.reserve(static_cast<size_t>(count));
    for (int32_t n = 0; n < count; ++n) list.emplace_back(make(n));
    return list;
}

// The second number is too large for 32 bits, so the small record also covers a 64-bit value.
BenchFlat MakeFlat() { return {42, 9999999999, 0.5f, true, "Matilda"}; }

// The inner braces fill the nested records. Remainders give the lists repeating but varied values:
// the item kinds repeat after three entries. For the last completed level, n is 319, which gives
// 320, 2 and 6423 as its first three values.
BenchSaveData MakeSaveData() {
    return {
        .version = 1,
        .userId = "user_matilda_b_5f0c19e7",
        .progress = {{321, 12, 7, 3, 320, 14750, true, 4, false}},
        .settings = {{true, true, false, "en-US", true}},
        .rateUs = {{6, Begin, 0}},
        .shop = {{3, 1731500000000, {{"starter_pack_v3", "no_ads_lifetime", "weekend_race_pass_2024_w42"}}}},
        .inventory = {{MakeList<BenchInventoryItem>(
            50, [](int32_t n) { return BenchInventoryItem{1000 + n, n % 7 + 1, Kinds[n % 3], Begin + n * Day}; })}},
        .dailyRewards = {{312, 4, 78, 2, 11, 2024,
                          MakeList<BenchDailyRewardEntry>(30,
                                                          [](int32_t n) {
                                                              // The first number runs from 282 to 311, and the
                                                              // last repeats 50, 75, 100, 125, 150.
                                                              return BenchDailyRewardEntry{282 + n, n % 7, Begin + n * Day,
                                                                                           50 + 25 * (n % 5)};
                                                          })}},
        .weekendRace = {{42, 1870, 7, true, 1731000000000, {{100, 250, 500}}}},
        .lives = {{4, 1731700000000, 0}},
        .quests = {{17, MakeList<BenchQuestEntry>(
                            8, [](int32_t n) { return BenchQuestEntry{9000 + n, 3 * n, 10 + 5 * n, n < 3, n < 2}; })}},
        .puzzleEvent = {{5, 12, {{0, 1, 2, 4, 7, 8, 9, 12, 13, 16, 18, 21, 24}}}},
        .piggyBank = {{420, 1000, false, 14}},
        .winStreak = {{3, 17, 0}},
        .achievements = MakeList<BenchAchievement>(40,
                                                   [](int32_t n) {
                                                       // The first 24 of the 40 entries are unlocked. They
                                                       // get 100 and a time one hour after the previous
                                                       // one; the others get a remainder below 100 and a
                                                       // time of 0. For n = 24 that is 168 % 100 = 68.
                                                       const bool isUnlocked = n < 24;
                                                       return BenchAchievement{5000 + n, isUnlocked,
                                                                               isUnlocked ? 100 : 7 * n % 100,
                                                                               isUnlocked ? Begin + n * Hour : 0};
                                                   }),
        .completedLevels = MakeList<BenchCompletedLevel>(
            320, [](int32_t n) { return BenchCompletedLevel{n + 1, n % 3 + 1, 1000 + 17 * n, Begin + n * Minute}; }),
    };
}

}
