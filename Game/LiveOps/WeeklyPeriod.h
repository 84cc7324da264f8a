#pragma once

#include <algorithm>
#include <optional>
#include <span>

#include "Engine/Frame/Clock.h"
#include "Game/Services/Foundation/Configuration/Sections/Common.h"

// Periods of events that come back every week. They begin at the same local hour in every time zone, so these functions take
// the player's offset from UTC in hours. An event keeps the offset of its beginning, which is saved with it.
namespace Game::LiveOps {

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

// The offset of the player's time zone from UTC.
double GetUtcOffsetHours(Engine::UtcTime now);
Engine::Ticks HoursToTicks(double hours);

// The last run of an event or an offer, as read from the save.
struct EventRun {
    Period period;
    bool goesOn = false;

    // The offset from UTC for reading schedules. A run keeps that of its beginning, so that travelling does not move its end.
    double HoursAt(Engine::UtcTime now) const { return goesOn ? period.utcOffsetHours : GetUtcOffsetHours(now); }
    // The clock was wrong when the run began. Such a run counts as over, or it might last for years.
    bool IsFromTheFuture(Engine::UtcTime now) const { return period.start > now + std::chrono::days(1); }
    bool IsTimeUp(Engine::UtcTime now) const { return now >= period.end || IsFromTheFuture(now); }
};

// The period that contains `now`, or the next one. None if the start is invalid.
std::optional<Period> GetWeeklyPeriod(const Services::Configuration::WeeklyTime& start, int32_t durationSeconds,
                                      Engine::UtcTime now, double utcOffsetHours);

// The time from `start` to the next `end`: a whole week if both are the same, 0 if one is invalid.
int32_t SecondsBetween(const Services::Configuration::WeeklyTime& start, const Services::Configuration::WeeklyTime& end);

// The same for events that come back after any interval. `first` is local time. Without an interval there is only one period.
std::optional<Period> GetRepeatingPeriod(Engine::LocalTime first, std::chrono::minutes duration,
                                         std::chrono::minutes interval, Engine::UtcTime now, double utcOffsetHours);

// The current period. If several contain `now`, the one that began last; of those, the first in the list. Skips schedules that
// are invalid or of another type. All types come back every week.
std::optional<Period> GetRunningPeriod(std::span<const Services::Configuration::WeeklySchedule> schedules,
                                       Engine::UtcTime now, double utcOffsetHours,
                                       std::initializer_list<std::string_view> types = {"weekly"});

}
