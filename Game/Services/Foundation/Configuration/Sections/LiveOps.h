#pragma once

#include <chrono>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Frame/Clock.h"
#include "Engine/Records/Record.h"
#include "Game/Services/Foundation/Configuration/Sections/Common.h"

// What runs beside the levels, and the features that come back every day or week.
namespace Game::Services::Configuration {

struct LiveOpsConfigEntry {
    std::string id;
    bool enable = false;
    int32_t order = 0;                      // the lowest starts first
    bool autoEnableOnBoot = false;          // or else when the player first meets it
    std::vector<std::string> dependendsOn;  // features that have to be enabled before
    RECORD(LiveOpsConfigEntry);
};

// Which of the features there are.
struct LiveOpsConfig {
    std::vector<LiveOpsConfigEntry> liveOpsEntries;
    RECORD(LiveOpsConfig);
};

enum class OverflowMode : int32_t { Clamp, Scroll };
enum class WidgetKind : int32_t { Unknown, Event, Offer };

struct WidgetEntry {
    std::string id;    // of the feature
    std::string type;  // "event" or "offer", in letters of any size
    int32_t priority = 0;
    RECORD(WidgetEntry);

    WidgetKind Kind() const;
};

// The buttons of events and offers at the two sides of the main screen.
struct MainWidgetsConfig {
    int32_t maxEventSlots = 5;
    int32_t maxOfferSlots = 5;
    std::vector<WidgetEntry> widgets;
    // What becomes of those that don't fit: the offers at the left, the events at the right.
    OverflowMode leftOverflow = OverflowMode::Clamp;
    OverflowMode rightOverflow = OverflowMode::Clamp;
    RECORD(MainWidgetsConfig);

    std::vector<WidgetEntry> Widgets(WidgetKind kind) const;
};

struct PopupItem {
    std::string featureId;
    int32_t priority = 0;
    RECORD(PopupItem);
};

// Windows that open by themselves on the main screen.
struct PopupsConfig {
    std::vector<PopupItem> popupItems;
    int32_t maxPopupsPerSession = 0;
    RECORD(PopupsConfig);

    // 0 for a feature that is not listed.
    int32_t GetPriority(std::string_view featureId) const;
};

struct RewardPack {
    std::vector<Rewards::ConfigRewardEntry> rewards;
    RECORD(RewardPack);
};

struct RewardsForTheWeek {
    static constexpr size_t Days = 7;

    std::vector<RewardPack> rewardsByDay;
    RECORD(RewardsForTheWeek);

    // Makes it seven days: the last one is repeated, and what is too much goes. A week without any stays so.
    void AfterLoad();
};

struct SpecialRewardPack {
    int32_t daysRequired = 0;
    std::vector<Rewards::ConfigRewardEntry> rewards;
    RECORD(SpecialRewardPack);
};

// A reward for every day on which the player comes, week after week, and gifts for many days.
struct DailyRewardsConfig {
    bool enableMonthlyRewards = false;
    int32_t minLevel = 0;
    std::vector<RewardsForTheWeek> rewardsByWeek;
    std::vector<SpecialRewardPack> monthlyRewards;  // those for the fewest days first
    RECORD(DailyRewardsConfig);

    void AfterLoad();
};

struct BoosterReward {
    std::string id;
    int32_t count = 0;
    RECORD(BoosterReward);
};

struct WinStreakAward {
    std::string id;
    std::string icon;       // of its chest: "chest1" to "chest5"
    int32_t levelsWin = 0;  // keys that open it
    // Coins and boosters are an older way to say what is in it. They only count if there are no rewards.
    int32_t coins = 0;
    std::vector<BoosterReward> boosters;
    std::vector<NamedReward> rewards;
    RECORD(WinStreakAward);
};

// Keys for every level that is won in a row, and chests to open with them.
struct WinStreakConfig {
    int32_t minLevel = 0;
    std::string startDateTime;  // of the first event, such as "2026-01-05 09:00"
    // Minutes, the second ones from one start to the next.
    int32_t duration = 0;
    int32_t repeatInterval = 0;
    int32_t winStreakKeyAmount = 0;  // for each level
    std::vector<WinStreakAward> winStreakAwards;
    RECORD(WinStreakConfig);

    // On the clock of the device. The beginning of the year 1 if the text is invalid.
    Engine::LocalTime StartDateTime() const;
    std::chrono::minutes Duration() const { return std::chrono::minutes(duration); }
    std::chrono::minutes RepeatInterval() const { return std::chrono::minutes(repeatInterval); }
    Time::Schedule When() const { return {StartDateTime(), Duration(), RepeatInterval()}; }
};

struct CascadeCrownsData {
    std::string source;  // "gold_card" or "completed_category"
    int32_t crownsPerUnit = 0;
    RECORD(CascadeCrownsData);
};

struct CascadeMultiplierData {
    std::string type;   // "first_try" or "none"
    int32_t value = 0;  // so many times the crowns for a level that is won at the first attempt
    RECORD(CascadeMultiplierData);
};

struct CascadeStageData {
    int32_t crownsRequired = 0;
    NamedReward reward;
    RECORD(CascadeStageData);
};

struct CascadeEventData {
    std::string id;  // "category_challenge_weekly" or "gold_rush_weekly"
    WeeklySchedule schedule;
    CascadeCrownsData crowns;
    CascadeMultiplierData multiplier;
    std::vector<CascadeStageData> stages;
    RECORD(CascadeEventData);
};

// Crowns for what the player does within levels, and a row of rewards that they fill.
struct CascadeEventsConfig {
    int32_t minLevel = 0;
    std::vector<int32_t> goldCardsPerDifficulty;  // golden cards in a level, the easiest first
    std::vector<CascadeEventData> events;
    RECORD(CascadeEventsConfig);
};

}
