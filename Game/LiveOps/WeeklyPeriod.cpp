#include "Game/LiveOps/WeeklyPeriod.h"

#include "Game/Services/Texts/IgnoringCase.h"
#include "Game/Services/Time/Calendar.h"

namespace Game::LiveOps {

using namespace std::chrono;
using Engine::Ticks;
using Engine::UtcTime;
using Services::Configuration::WeeklySchedule;
using Services::Configuration::WeeklyTime;

double GetUtcOffsetHours(UtcTime now) {
    return duration<double, hours::period>(Engine::ToLocal(now).time_since_epoch() - now.time_since_epoch()).count();
}

static Ticks ToTicks(double utcOffsetHours) { return round<Ticks>(duration<double, hours::period>(utcOffsetHours)); }

std::optional<Period> GetWeeklyPeriod(const WeeklyTime& start, int32_t durationSeconds, UtcTime now, double utcOffsetHours) {
    const auto day = Services::Time::ParseWeekday(start.weekday);
    const auto time = Services::Time::ParseTimeOfDay(start.time);
    if (!day || !time || durationSeconds <= 0) return std::nullopt;

    // As if the player's clocks showed UTC.
    const UtcTime local = now + ToTicks(utcOffsetHours);
    const auto today = floor<days>(local);
    UtcTime begin = today + (*day - weekday(today)) + *time;
    const bool isLater = begin > local;
    // On the day of the next one, the last one is over even if it should run into that day.
    const bool isToday = *day == weekday(today);
    if (isLater && !isToday && local < begin - weeks(1) + seconds(durationSeconds)) begin -= weeks(1);
    if (!isLater && local >= begin + seconds(durationSeconds)) begin += weeks(1);

    begin -= ToTicks(utcOffsetHours);
    return Period{begin, begin + seconds(durationSeconds)};
}

std::optional<Period> GetRunningPeriod(std::span<const WeeklySchedule> schedules, UtcTime now, double utcOffsetHours) {
    std::optional<Period> running;
    for (const WeeklySchedule& schedule : schedules) {
        if (!Services::Texts::EqualIgnoringCase(schedule.type, "weekly")) continue;
        const auto period = GetWeeklyPeriod(schedule.start, schedule.durationSeconds, now, utcOffsetHours);
        if (period && period->Contains(now) && (!running || period->start > running->start)) running = period;
    }
    return running;
}

}
