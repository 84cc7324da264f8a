#pragma once

#include <algorithm>
#include <optional>

#include "Engine/Frame/Clock.h"

// When events and offers run. They start at the same local hour in every time zone, so these functions take the
// player's offset from UTC in hours. An event saves the offset when it starts, and uses it until its end.
namespace Game::Services::Time {

Engine::Ticks HoursToTicks(double hours);

struct Period {
    Engine::UtcTime start;
    Engine::UtcTime end;
    double utcOffsetHours = 0;

    bool Contains(Engine::UtcTime time) const { return time >= start && time < end; }
    Engine::Ticks Duration() const { return end - start; }
    Period Later(Engine::Ticks time) const { return {start + time, end + time, utcOffsetHours}; }

    Engine::LocalTime LocalStart() const { return ToLocal(start); }
    Engine::LocalTime LocalEnd() const { return ToLocal(end); }
    // Compares local times, so that a player who travels neither gets an event twice nor misses one. Also true if the
    // periods overlap by up to an hour, because some records save the offset only in whole hours. If `other` is shorter
    // than two hours, the limit is half its duration.
    bool IsAfter(const Period& other) const {
        return LocalStart() >= other.LocalEnd() - std::min<Engine::Ticks>(std::chrono::hours(1), other.Duration() / 2);
    }

private:
    Engine::LocalTime ToLocal(Engine::UtcTime time) const;
};

struct Schedule {
    Engine::LocalTime first;  // start of the first period; for a monthly schedule, the start of any period
    Engine::Ticks duration{};
    Engine::Ticks interval{};  // from one start to the next; 0: there is only one period
    bool isMonthly = false;    // ignores `interval`; in months that are too short, the period starts on the last day
    // If true, FindPeriod switches to the next period at the beginning of the day on which that period starts, even if
    // the current period is still running. The `end` of the current period is not shortened.
    bool endsBeforeDayOfStart = false;

    bool IsValid() const { return duration > Engine::Ticks(); }
    // The period that contains `now`, or else the next one, or else the last one. Empty if the schedule is invalid.
    std::optional<Period> FindPeriod(Engine::UtcTime now, double utcOffsetHours) const;
    // The first period that starts after `now`, even if one is running.
    std::optional<Period> FindNextPeriod(Engine::UtcTime now, double utcOffsetHours) const;

private:
    Period PeriodFrom(Engine::LocalTime begin, double utcOffsetHours) const;
};

}
