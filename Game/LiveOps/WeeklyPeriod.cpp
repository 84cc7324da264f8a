#include "Game/LiveOps/WeeklyPeriod.h"

#include <algorithm>

#include "Game/Services/Foundation/Texts/IgnoringCase.h"

namespace Game::LiveOps {

using namespace std::chrono;
using Engine::UtcTime;
using Services::Configuration::WeeklySchedule;

double GetUtcOffsetHours(UtcTime now) {
    return duration<double, hours::period>(Engine::ToLocal(now).time_since_epoch() - now.time_since_epoch()).count();
}

std::optional<Period> GetRunningPeriod(std::span<const WeeklySchedule> schedules, UtcTime now, double utcOffsetHours,
                                       std::initializer_list<std::string_view> types) {
    std::optional<Period> running;
    for (const WeeklySchedule& schedule : schedules) {
        const auto isType = [&](std::string_view type) { return Services::Texts::EqualIgnoringCase(schedule.type, type); };
        if (std::ranges::none_of(types, isType)) continue;
        const auto period = schedule.ToSchedule().FindPeriod(now, utcOffsetHours);
        if (period && period->Contains(now) && (!running || period->start > running->start)) running = period;
    }
    return running;
}

}
