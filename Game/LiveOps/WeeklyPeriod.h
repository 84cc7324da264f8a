#pragma once

#include <optional>
#include <span>

#include "Engine/Frame/Clock.h"
#include "Game/Services/Configuration/Sections/Common.h"

// When events run that come back every week. They begin at the same hour wherever the player is, so all of these want the
// hours by which the player's clocks are ahead of UTC. An event keeps those of its beginning: save them with it.
namespace Game::LiveOps {

struct Period {
    Engine::UtcTime start;
    Engine::UtcTime end;

    bool Contains(Engine::UtcTime time) const { return time >= start && time < end; }
    Engine::Ticks Duration() const { return end - start; }
};

// By how many hours the clocks are ahead of UTC where the player is.
double GetUtcOffsetHours(Engine::UtcTime now);

// The period in which `now` lies, or the next one. None if the start cannot be read.
std::optional<Period> GetWeeklyPeriod(const Services::Configuration::WeeklyTime& start, int32_t durationSeconds,
                                      Engine::UtcTime now, double utcOffsetHours);

// The period that runs now. Of several the one that began last counts, and of these the first. What is not "weekly" or
// cannot be read is passed over.
std::optional<Period> GetRunningPeriod(std::span<const Services::Configuration::WeeklySchedule> schedules,
                                       Engine::UtcTime now, double utcOffsetHours);

}
