#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Records/Record.h"
#include "Game/Services/Foundation/Conditions/ConfigCondition.h"
#include "Game/Services/Foundation/Rewards/Reward.h"
#include "Game/Services/Foundation/Time/Schedule.h"

// What several sections of the configuration are made of.
namespace Game::Services::Configuration {

// A time that comes back every week: {"weekday": "FRI", "time": "09:30"}.
struct WeeklyTime {
    std::string weekday;  // see Time::ParseWeekday
    std::string time;     // see Time::ParseTimeOfDay
    RECORD(WeeklyTime);

    static bool Understands(std::string_view member, std::string_view text);

    // A schedule that starts at this time. Never, if one of the times is invalid.
    Time::Schedule For(std::chrono::seconds duration, std::chrono::weeks interval = std::chrono::weeks(1)) const;
    // A whole week if both times are the same.
    Time::Schedule Until(const WeeklyTime& end) const;
};

// When an event runs. The sections of new events use this one.
struct WeeklySchedule {
    std::string type;  // "weekly"; some events know "biweekly" as well
    WeeklyTime start;
    int32_t durationSeconds = 0;
    RECORD(WeeklySchedule);

    static bool Understands(std::string_view member, std::string_view text);
    // Does not look at the type: events read it differently.
    Time::Schedule When(std::chrono::weeks interval = std::chrono::weeks(1)) const {
        return start.For(std::chrono::seconds(durationSeconds), interval);
    }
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
