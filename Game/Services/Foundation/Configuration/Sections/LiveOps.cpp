#include "Game/Services/Foundation/Configuration/Sections/LiveOps.h"

#include <algorithm>

#include "Game/Services/Foundation/Texts/IgnoringCase.h"
#include "Game/Services/Foundation/Time/Calendar.h"

namespace Game::Services::Configuration {

RECORD_MEMBERS(LiveOpsConfigEntry, "Game.Services.Configuration.LiveOpsConfigEntry", id, enable, order, autoEnableOnBoot,
               dependendsOn)
RECORD_MEMBERS(LiveOpsConfig, "Game.Services.Configuration.LiveOpsConfig", liveOpsEntries)
RECORD_MEMBERS(WidgetEntry, "Game.Services.Configuration.WidgetEntry", id, type, priority)
RECORD_MEMBERS(MainWidgetsConfig, "Game.Services.Configuration.MainWidgetsConfig", maxEventSlots, maxOfferSlots, widgets,
               leftOverflow, rightOverflow)
RECORD_MEMBERS(PopupItem, "Game.Services.Configuration.PopupItem", featureId, priority)
RECORD_MEMBERS(PopupsConfig, "Game.Services.Configuration.PopupsConfig", popupItems, maxPopupsPerSession)
RECORD_MEMBERS(RewardPack, "Game.Services.Configuration.RewardPack", rewards)
RECORD_MEMBERS(RewardsForTheWeek, "Game.Services.Configuration.RewardsForTheWeek", rewardsByDay)
RECORD_MEMBERS(SpecialRewardPack, "Game.Services.Configuration.SpecialRewardPack", daysRequired, rewards)
RECORD_MEMBERS(DailyRewardsConfig, "Game.Services.Configuration.DailyRewardsConfig", enableMonthlyRewards, minLevel,
               rewardsByWeek, monthlyRewards)
RECORD_MEMBERS(BoosterReward, "Game.Services.Configuration.BoosterReward", id, count)
RECORD_MEMBERS(WinStreakAward, "Game.Services.Configuration.WinStreakAward", id, icon, levelsWin, coins, boosters, rewards)
RECORD_MEMBERS(WinStreakConfig, "Game.Services.Configuration.WinStreakConfig", minLevel, startDateTime, duration,
               repeatInterval, winStreakKeyAmount, winStreakAwards)
RECORD_MEMBERS(CascadeCrownsData, "Game.Services.Configuration.CascadeCrownsData", source, crownsPerUnit)
RECORD_MEMBERS(CascadeMultiplierData, "Game.Services.Configuration.CascadeMultiplierData", type, value)
RECORD_MEMBERS(CascadeStageData, "Game.Services.Configuration.CascadeStageData", crownsRequired, reward)
RECORD_MEMBERS(CascadeEventData, "Game.Services.Configuration.CascadeEventData", id, schedule, crowns, multiplier, stages)
RECORD_MEMBERS(CascadeEventsConfig, "Game.Services.Configuration.CascadeEventsConfig", minLevel, goldCardsPerDifficulty,
               events)

WidgetKind WidgetEntry::Kind() const {
    if (Texts::EqualIgnoringCase(type, "event")) return WidgetKind::Event;
    if (Texts::EqualIgnoringCase(type, "offer")) return WidgetKind::Offer;
    return WidgetKind::Unknown;
}

std::vector<WidgetEntry> MainWidgetsConfig::Widgets(WidgetKind kind) const {
    std::vector<WidgetEntry> found;
    std::ranges::copy_if(widgets, std::back_inserter(found),
                         [kind](const WidgetEntry& widget) { return widget.Kind() == kind; });
    return found;
}

int32_t PopupsConfig::GetPriority(std::string_view featureId) const {
    const auto found = std::ranges::find(popupItems, featureId, &PopupItem::featureId);
    return found == popupItems.end() ? 0 : found->priority;
}

void RewardsForTheWeek::AfterLoad() {
    if (!rewardsByDay.empty()) rewardsByDay.resize(Days, RewardPack(rewardsByDay.back()));
}

void DailyRewardsConfig::AfterLoad() { std::ranges::stable_sort(monthlyRewards, {}, &SpecialRewardPack::daysRequired); }

Engine::LocalTime WinStreakConfig::StartDateTime() const {
    static constexpr Engine::LocalTime YearOne{std::chrono::local_days(std::chrono::January / 1 / 1)};
    return Time::ParseDateTime(startDateTime).value_or(YearOne);
}

}
