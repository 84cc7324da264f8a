#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Records/Record.h"
#include "Game/Services/Foundation/Conditions/ConfigCondition.h"
#include "Game/Services/Foundation/Rewards/Reward.h"
#include "Game/Services/Foundation/Time/Schedule.h"

namespace Game::Services::Configuration {

// A weekly point in time: {"weekday": "FRI", "time": "09:30"}.
struct WeeklyTime {
    std::string weekday;  // see Time::ParseWeekday
    std::string time;     // see Time::ParseTimeOfDay
    RECORD(WeeklyTime);

    static bool CanParse(std::string_view member, std::string_view text);

    // A schedule whose periods start at this time of the week. It never runs if `weekday` or `time` is invalid.
    Time::Schedule For(std::chrono::seconds duration, std::chrono::weeks interval = std::chrono::weeks(1)) const;
    // A schedule whose periods last from this time until `end`, or a whole week if both times are equal.
    Time::Schedule Until(const WeeklyTime& end) const;
};

// The schedule of an event. Some older events have formats of their own. New events should use this one.
struct WeeklySchedule {
    std::string type;  // "weekly"; some events also support "biweekly"
    WeeklyTime start;
    int32_t durationSeconds = 0;
    RECORD(WeeklySchedule);

    static bool CanParse(std::string_view member, std::string_view text);
    // The caller passes the interval, because some events start every week even if their `type` is "biweekly".
    Time::Schedule ToSchedule(std::chrono::weeks interval = std::chrono::weeks(1)) const {
        return start.For(std::chrono::seconds(durationSeconds), interval);
    }
};

// A reward whose type is kept as text, so that the feature can log unknown types.
struct NamedReward {
    std::string type;
    int32_t amount = 0;
    RECORD(NamedReward);

    // Returns nullopt if the name is unknown. Names are case-insensitive.
    std::optional<Rewards::RewardType> Type() const;
};

// Returns the last part of a store id. "com.velmoragames.quillbrook.big_pack" becomes "big_pack", the id in the
// configuration.
std::string_view GetShortProductId(std::string_view fullId);

struct PackContentItemWithCondition {
    std::string contentId;
    int32_t priority = 0;  // the highest is tried first
    std::vector<Rewards::ConfigRewardEntry> rewards;
    std::vector<Conditions::ConfigCondition> conditions;
    RECORD(PackContentItemWithCondition);
};

}
