#pragma once

#include <algorithm>
#include <optional>

#include "Engine/Frame/Clock.h"

// When events and offers run. Their hours are local, the same in every time zone, so these functions take the player's offset
// from UTC in hours. An event keeps the offset of its beginning, which is saved with it.
namespace Game::Services::Time {

Engine::Ticks HoursToTicks(double hours);

// The time from `start` up to, but not including, `end`.
struct Period {
    Engine::UtcTime start;
    Engine::UtcTime end;
    double utcOffsetHours = 0;  // used to compute it

    bool Contains(Engine::UtcTime time) const { return time >= start && time < end; }
    Engine::Ticks Duration() const { return end - start; }
    Period Later(Engine::Ticks time) const { return {start + time, end + time, utcOffsetHours}; }

    // In the player's local time.
    Engine::LocalTime LocalStart() const { return ToLocal(start); }
    Engine::LocalTime LocalEnd() const { return ToLocal(end); }
    // Compares local times, so that a player who travels gets no week twice and misses none. Some records save the offset in
    // whole hours, which moves the end by up to an hour.
    bool IsAfter(const Period& other) const {
        return LocalStart() >= other.LocalEnd() - std::min<Engine::Ticks>(std::chrono::hours(1), other.Duration() / 2);
    }

private:
    Engine::LocalTime ToLocal(Engine::UtcTime time) const;
};

// Periods of the same length that come back after the same interval. The sections of the configuration write this in several
// ways, and each gives it as a Schedule: `Get<PuzzleEventRemoteConfig>().schedule.When()`.
struct Schedule {
    Engine::LocalTime first;  // start of any period
    Engine::Ticks duration{};
    Engine::Ticks interval{};  // from one start to the next. Without it there is only one period
    bool isMonthly = false;    // in place of an interval. In shorter months it starts on the last day
    // On the day of a start, the period before it counts as over, even if it lasts until then.
    bool endsBeforeDayOfStart = false;

    bool IsValid() const { return duration > Engine::Ticks(); }
    // The period that contains `now`, or the next one, or the last one if no other comes. None if the schedule is invalid.
    std::optional<Period> FindPeriod(Engine::UtcTime now, double utcOffsetHours) const;
    // The first period that starts after `now`, even if one is running.
    std::optional<Period> FindNextPeriod(Engine::UtcTime now, double utcOffsetHours) const;

private:
    Period PeriodFrom(Engine::LocalTime begin, double utcOffsetHours) const;
};

}
