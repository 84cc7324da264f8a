#include "Game/Services/Foundation/Configuration/Sections/Common.h"

#include "Engine/Records/StoredTime.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/Texts/IgnoringCase.h"
#include "Game/Services/Foundation/Time/Calendar.h"

namespace Game::Services::Configuration {

RECORD_MEMBERS(WeeklyTime, "Game.Services.Configuration.WeeklyTime", weekday, time)
RECORD_MEMBERS(WeeklySchedule, "Game.Services.Configuration.WeeklySchedule", type, start, durationSeconds)
RECORD_MEMBERS(NamedReward, "Game.Services.Configuration.NamedReward", type, amount)
RECORD_MEMBERS(PackContentItemWithCondition, "Game.Services.Configuration.PackContentItemWithCondition", contentId, priority,
               rewards, conditions)

bool WeeklyTime::CanParse(std::string_view member, std::string_view text) {
    return member == "weekday" ? Time::ParseWeekday(text).has_value() : Time::ParseTimeOfDay(text).has_value();
}

bool WeeklySchedule::CanParse(std::string_view, std::string_view type) {
    return Texts::EqualIgnoringCase(type, "weekly") || Texts::EqualIgnoringCase(type, "biweekly");
}

Time::Schedule WeeklyTime::For(std::chrono::seconds duration, std::chrono::weeks interval) const {
    const auto day = Time::ParseWeekday(weekday);
    const auto timeOfDay = Time::ParseTimeOfDay(time);
    if (!day || !timeOfDay) return {};
    // Weeks are counted from Monday, 1 January of the year 1. For an event that starts every second week, this decides
    // in which weeks it starts.
    const Engine::LocalTime firstMonday(-Engine::YearOneTo1970);
    return {.first = firstMonday + (*day - std::chrono::Monday) + *timeOfDay,
            .duration = duration,
            .interval = interval,
            .endsBeforeDayOfStart = true};
}

Time::Schedule WeeklyTime::Until(const WeeklyTime& end) const {
    Time::Schedule schedule = For(std::chrono::weeks(1));
    const Time::Schedule next = end.For(std::chrono::weeks(1));
    if (!schedule.IsValid() || !next.IsValid()) return {};
    schedule.duration += next.first - schedule.first;
    if (schedule.duration > schedule.interval) schedule.duration -= schedule.interval;
    return schedule;
}

std::optional<Rewards::RewardType> NamedReward::Type() const { return Texts::ParseIgnoringCase<Rewards::RewardType>(type); }

std::string_view GetShortProductId(std::string_view fullId) {
    const size_t dot = fullId.rfind('.');
    return dot == std::string_view::npos || dot + 1 == fullId.size() ? fullId : fullId.substr(dot + 1);
}

}
