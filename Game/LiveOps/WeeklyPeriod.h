#pragma once

#include <algorithm>
#include <optional>
#include <span>

#include "Engine/Frame/Clock.h"
#include "Game/Services/Foundation/Configuration/Sections/Common.h"

// When events run that come back every week. They begin at the same hour wherever the player is, so all of these want the
// hours by which the player's clocks are ahead of UTC. An event keeps those of its beginning: save them with it.
namespace Game::LiveOps {

struct Period {
    Engine::UtcTime start;
    Engine::UtcTime end;
    double utcOffsetHours = 0;  // by which it was reckoned

    bool Contains(Engine::UtcTime time) const { return time >= start && time < end; }
    Engine::Ticks Duration() const { return end - start; }
    Period Later(Engine::Ticks time) const { return {start + time, end + time, utcOffsetHours}; }

    // What the player's clock shows then.
    Engine::LocalTime LocalStart() const { return ToLocal(start); }
    Engine::LocalTime LocalEnd() const { return ToLocal(end); }
    // Compares what clocks show: whoever travels gets no week twice and misses none. Some records keep whole hours only, which
    // makes an end up to an hour later.
    bool IsAfter(const Period& other) const {
        return LocalStart() >= other.LocalEnd() - std::min<Engine::Ticks>(std::chrono::hours(1), other.Duration() / 2);
    }

private:
    Engine::LocalTime ToLocal(Engine::UtcTime time) const;
};

// By how many hours the clocks are ahead of UTC where the player is.
double GetUtcOffsetHours(Engine::UtcTime now);
Engine::Ticks HoursToTicks(double hours);

// The last run of an event or an offer, as its record in the save tells it: the period in which the player took part.
struct EventRun {
    Period period;
    bool goesOn = false;

    // The hours by which schedules are read. Those of its beginning count as long as a run goes on, so that a journey moves
    // nothing.
    double HoursAt(Engine::UtcTime now) const { return goesOn ? period.utcOffsetHours : GetUtcOffsetHours(now); }
    // A clock was wrong when it began. Nobody shall wait for years until it ends.
    bool IsFromTheFuture(Engine::UtcTime now) const { return period.start > now + std::chrono::days(1); }
    bool IsTimeUp(Engine::UtcTime now) const { return now >= period.end || IsFromTheFuture(now); }
};

// The period in which `now` lies, or the next one. None if the start cannot be read.
std::optional<Period> GetWeeklyPeriod(const Services::Configuration::WeeklyTime& start, int32_t durationSeconds,
                                      Engine::UtcTime now, double utcOffsetHours);

// From one time of the week to the next other one: a whole week if they are the same. 0 if one cannot be read.
int32_t SecondsBetween(const Services::Configuration::WeeklyTime& start, const Services::Configuration::WeeklyTime& end);

// The same for events that come back after any interval, on the player's clock. Without an interval there is only the first.
std::optional<Period> GetRepeatingPeriod(Engine::LocalTime first, std::chrono::minutes duration,
                                         std::chrono::minutes interval, Engine::UtcTime now, double utcOffsetHours);

// The period that runs now. Of several the one that began last counts, and of these the first. What cannot be read or has
// another type is passed over. Each type comes back every week.
std::optional<Period> GetRunningPeriod(std::span<const Services::Configuration::WeeklySchedule> schedules,
                                       Engine::UtcTime now, double utcOffsetHours,
                                       std::initializer_list<std::string_view> types = {"weekly"});

}
