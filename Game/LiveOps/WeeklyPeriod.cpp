#include "Game/LiveOps/WeeklyPeriod.h"

#include <algorithm>

#include "Game/Services/Foundation/Texts/IgnoringCase.h"
#include "Game/Services/Foundation/Time/Calendar.h"

namespace Game::LiveOps {

using namespace std::chrono;
using Engine::Ticks;
using Engine::UtcTime;
using Services::Configuration::WeeklySchedule;
using Services::Configuration::WeeklyTime;

double GetUtcOffsetHours(UtcTime now) {
    return duration<double, hours::period>(Engine::ToLocal(now).time_since_epoch() - now.time_since_epoch()).count();
}

Ticks HoursToTicks(double utcOffsetHours) { return round<Ticks>(duration<double, hours::period>(utcOffsetHours)); }

Engine::LocalTime Period::ToLocal(UtcTime time) const {
    return Engine::LocalTime(time.time_since_epoch() + HoursToTicks(utcOffsetHours));
}

std::optional<Period> GetWeeklyPeriod(const WeeklyTime& start, int32_t durationSeconds, UtcTime now, double utcOffsetHours) {
    const auto day = Services::Time::ParseWeekday(start.weekday);
    const auto time = Services::Time::ParseTimeOfDay(start.time);
    if (!day || !time || durationSeconds <= 0) return std::nullopt;

    // Local time, written as UTC.
    const UtcTime local = now + HoursToTicks(utcOffsetHours);
    const auto today = floor<days>(local);
    UtcTime begin = today + (*day - weekday(today)) + *time;
    const bool isLater = begin > local;
    // On the weekday of the start, the last period is over even if its duration reaches into that day.
    const bool isToday = *day == weekday(today);
    if (isLater && !isToday && local < begin - weeks(1) + seconds(durationSeconds)) begin -= weeks(1);
    if (!isLater && local >= begin + seconds(durationSeconds)) begin += weeks(1);

    begin -= HoursToTicks(utcOffsetHours);
    return Period{begin, begin + seconds(durationSeconds), utcOffsetHours};
}

int32_t SecondsBetween(const WeeklyTime& start, const WeeklyTime& end) {
    const auto startDay = Services::Time::ParseWeekday(start.weekday), endDay = Services::Time::ParseWeekday(end.weekday);
    const auto startTime = Services::Time::ParseTimeOfDay(start.time), endTime = Services::Time::ParseTimeOfDay(end.time);
    if (!startDay || !endDay || !startTime || !endTime) return 0;
    seconds between = (*endDay - *startDay) + *endTime - *startTime;
    if (between <= seconds()) between += weeks(1);
    return static_cast<int32_t>(between.count());
}

std::optional<Period> GetRepeatingPeriod(Engine::LocalTime first, minutes duration, minutes interval, UtcTime now,
                                         double utcOffsetHours) {
    if (duration <= minutes()) return std::nullopt;
    UtcTime begin = UtcTime(first.time_since_epoch()) - HoursToTicks(utcOffsetHours);
    if (interval > minutes() && now > begin) {
        begin += (now - begin) / interval * interval;
        if (now >= begin + duration) begin += interval;
    }
    return Period{begin, begin + duration, utcOffsetHours};
}

std::optional<Period> GetRunningPeriod(std::span<const WeeklySchedule> schedules, UtcTime now, double utcOffsetHours,
                                       std::initializer_list<std::string_view> types) {
    std::optional<Period> running;
    for (const WeeklySchedule& schedule : schedules) {
        const auto isType = [&](std::string_view type) { return Services::Texts::EqualIgnoringCase(schedule.type, type); };
        if (std::ranges::none_of(types, isType)) continue;
        const auto period = GetWeeklyPeriod(schedule.start, schedule.durationSeconds, now, utcOffsetHours);
        if (period && period->Contains(now) && (!running || period->start > running->start)) running = period;
    }
    return running;
}

}
