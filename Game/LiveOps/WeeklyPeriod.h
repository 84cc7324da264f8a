#pragma once

#include <initializer_list>
#include <span>

#include "Game/Services/Foundation/Configuration/Sections/Common.h"

namespace Game::LiveOps {

using Services::Time::HoursToTicks;
using Services::Time::Period;

// The offset of the player's time zone from UTC.
double GetUtcOffsetHours(Engine::UtcTime now);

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

// The current period. If several contain `now`, the one that began last; of those, the first in the list. Skips schedules that
// are invalid or of another type. All types come back every week.
std::optional<Period> GetRunningPeriod(std::span<const Services::Configuration::WeeklySchedule> schedules,
                                       Engine::UtcTime now, double utcOffsetHours,
                                       std::initializer_list<std::string_view> types = {"weekly"});

}
