#pragma once

#include <initializer_list>
#include <span>

#include "Game/Services/Foundation/Configuration/Sections/Common.h"

namespace Game::LiveOps {

using Services::Time::HoursToTicks;
using Services::Time::Period;

double GetUtcOffsetHours(Engine::UtcTime now);

// One run of an event or an offer, from its beginning to its end, as read from the save. `isActive` is true until the
// run has ended.
struct EventRun {
    Period period;
    bool isActive = false;

    // The offset from UTC for reading schedules. During a run, this is the offset that was saved when the run began, so
    // that travelling does not move its end.
    double UtcOffsetHoursAt(Engine::UtcTime now) const { return isActive ? period.utcOffsetHours : GetUtcOffsetHours(now); }
    // True if the run begins more than a day from now. This happens if the clock was wrong when the run was saved. Such
    // a run counts as over. Otherwise it might last for years.
    bool IsFromTheFuture(Engine::UtcTime now) const { return period.start > now + std::chrono::days(1); }
    bool IsTimeUp(Engine::UtcTime now) const { return now >= period.end || IsFromTheFuture(now); }
};

// The current period of a list of weekly schedules. If several periods contain `now`, returns the one that began last.
// Skips invalid schedules and those whose type is not in `types`. Periods of all types repeat every week, also
// "biweekly" ones.
std::optional<Period> GetRunningPeriod(std::span<const Services::Configuration::WeeklySchedule> schedules,
                                       Engine::UtcTime now, double utcOffsetHours,
                                       std::initializer_list<std::string_view> types = {"weekly"});

}
