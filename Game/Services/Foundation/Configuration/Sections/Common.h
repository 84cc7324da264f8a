#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Records/Record.h"
#include "Game/Services/Foundation/Conditions/ConfigCondition.h"
#include "Game/Services/Foundation/Rewards/Reward.h"

// What several sections of the configuration are made of.
namespace Game::Services::Configuration {

// A time that comes back every week: {"weekday": "FRI", "time": "09:30"}. See Time::ParseWeekday and Time::ParseTimeOfDay.
struct WeeklyTime {
    std::string weekday;
    std::string time;
    RECORD(WeeklyTime);
};

// When an event runs.
struct WeeklySchedule {
    std::string type;  // "weekly"; some events know "biweekly" as well
    WeeklyTime start;
    int32_t durationSeconds = 0;
    RECORD(WeeklySchedule);
};

// A reward whose type its feature reads by itself, to tell the log what it doesn't know.
struct NamedReward {
    std::string type;
    int32_t amount = 0;
    RECORD(NamedReward);

    // The name in letters of any size. None for a name that no reward has.
    std::optional<Rewards::RewardType> Type() const;
};

// Products stand here by the last part of their id in the store: "com.velmoragames.quillbrook.big_pack" is "big_pack".
std::string_view GetShortProductId(std::string_view fullId);

// What is in a pack or an offer, for players who fulfil the conditions.
struct PackContentItemWithCondition {
    std::string contentId;
    int32_t priority = 0;  // the highest is tried first
    std::vector<Rewards::ConfigRewardEntry> rewards;
    std::vector<Conditions::ConfigCondition> conditions;
    RECORD(PackContentItemWithCondition);
};

}
