#pragma once

#include <chrono>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Frame/Clock.h"
#include "Engine/Records/Record.h"
#include "Game/Services/Foundation/Configuration/Sections/Common.h"

// Live features, such as events, offers and daily rewards.
namespace Game::Services::Configuration {

struct LiveOpsConfigEntry {
    std::string id;
    bool enable = false;
    int32_t order = 0;                      // the lowest is initialized first
    bool autoEnableOnBoot = false;          // if false, the feature is enabled when it is first needed
    std::vector<std::string> dependendsOn;  // ids of features that must be enabled first
    RECORD(LiveOpsConfigEntry);
};

struct LiveOpsConfig {
    std::vector<LiveOpsConfigEntry> liveOpsEntries;
    RECORD(LiveOpsConfig);
};

enum class OverflowMode : int32_t { Clamp, Scroll };
enum class WidgetKind : int32_t { Unknown, Event, Offer };

struct WidgetEntry {
    std::string id;        // of the feature
    std::string type;      // "event" or "offer"; case-insensitive
    int32_t priority = 0;  // the highest is shown first
    RECORD(WidgetEntry);

    WidgetKind Kind() const;
};

// The buttons for events and offers on the two sides of the main screen.
struct MainWidgetsConfig {
    int32_t maxEventSlots = 5;
    int32_t maxOfferSlots = 5;
    std::vector<WidgetEntry> widgets;
    // `Clamp` hides the buttons that exceed the maximum. `Scroll` lets the player scroll to them. Offers are on the
    // left, events on the right.
    OverflowMode leftOverflow = OverflowMode::Clamp;
    OverflowMode rightOverflow = OverflowMode::Clamp;
    RECORD(MainWidgetsConfig);

    std::vector<WidgetEntry> Widgets(WidgetKind kind) const;
};

struct PopupItem {
    std::string featureId;
    int32_t priority = 0;  // the lowest is shown first
    RECORD(PopupItem);
};

// Popups that open by themselves on the main screen.
struct PopupsConfig {
    std::vector<PopupItem> popupItems;
    int32_t maxPopupsPerSession = 0;  // maximum number for each visit to the main screen
    RECORD(PopupsConfig);

    // Returns 0 for a feature that is not listed.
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

    // Makes the list exactly 7 days long: the last day is repeated, or extra days are removed. An empty list stays empty.
    void AfterLoad();
};

struct SpecialRewardPack {
    int32_t daysRequired = 0;
    std::vector<Rewards::ConfigRewardEntry> rewards;
    RECORD(SpecialRewardPack);
};

struct DailyRewardsConfig {
    bool enableMonthlyRewards = false;
    int32_t minLevel = 0;
    std::vector<RewardsForTheWeek> rewardsByWeek;
    std::vector<SpecialRewardPack> monthlyRewards;  // sorted by `daysRequired`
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
    std::string icon;       // icon of the chest: "chest1" to "chest5"
    int32_t levelsWin = 0;  // number of keys that open the chest
    // `coins` and `boosters` are an older format of the content. They are only used if `rewards` is empty.
    int32_t coins = 0;
    std::vector<BoosterReward> boosters;
    std::vector<NamedReward> rewards;
    RECORD(WinStreakAward);
};

// The player gets keys for levels won in a row, and opens chests with them.
struct WinStreakConfig {
    int32_t minLevel = 0;
    std::string startDateTime;  // start of the first event: "2026-01-05 09:00"
    // In minutes. `repeatInterval` is the time from one start to the next.
    int32_t duration = 0;
    int32_t repeatInterval = 0;
    int32_t winStreakKeyAmount = 0;  // keys for each won level
    std::vector<WinStreakAward> winStreakAwards;
    RECORD(WinStreakConfig);

    // The start in the device's local time, or the start of the year 1 if the text is invalid. The event repeats from
    // then on, so it still takes place.
    Engine::LocalTime StartDateTime() const;
    std::chrono::minutes Duration() const { return std::chrono::minutes(duration); }
    std::chrono::minutes RepeatInterval() const { return std::chrono::minutes(repeatInterval); }
    Time::Schedule ToSchedule() const { return {StartDateTime(), Duration(), RepeatInterval()}; }
};

struct CascadeCrownsData {
    std::string source;  // "gold_card" or "completed_category"; ignored, because the event's id determines the source
    int32_t crownsPerUnit = 0;
    RECORD(CascadeCrownsData);
};

struct CascadeMultiplierData {
    std::string type;   // "first_try" or "none"; both have the same effect
    int32_t value = 0;  // factor for the crowns of a level that is won at the first attempt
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

// The player collects crowns within levels.
struct CascadeEventsConfig {
    int32_t minLevel = 0;
    std::vector<int32_t> goldCardsPerDifficulty;  // golden cards in a level, by difficulty (easiest first)
    std::vector<CascadeEventData> events;
    RECORD(CascadeEventsConfig);
};

}
