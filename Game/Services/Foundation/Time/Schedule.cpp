#include "Game/Services/Foundation/Time/Schedule.h"

namespace Game::Services::Time {

using namespace std::chrono;
using Engine::LocalTime;
using Engine::Ticks;
using Engine::UtcTime;

Ticks HoursToTicks(double utcOffsetHours) { return round<Ticks>(duration<double, hours::period>(utcOffsetHours)); }

static LocalTime ToLocal(UtcTime time, double utcOffsetHours) {
    return LocalTime(time.time_since_epoch() + HoursToTicks(utcOffsetHours));
}

LocalTime Period::ToLocal(UtcTime time) const { return Time::ToLocal(time, utcOffsetHours); }

namespace {

struct Starts {
    std::optional<LocalTime> last;  // the latest start that is not after the given time
    std::optional<LocalTime> next;
};

Starts FindMonthlyStarts(LocalTime first, LocalTime time) {
    const auto firstDay = floor<days>(first);
    const auto startIn = [&](year_month month) -> LocalTime {
        const auto day = std::min(year_month_day(firstDay).day(), (month / last).day());
        return local_days(month / day) + (first - firstDay);
    };
    const year_month_day today(floor<days>(time));
    const year_month month = today.year() / today.month();
    const LocalTime start = startIn(month);
    return start <= time ? Starts{start, startIn(month + months(1))} : Starts{startIn(month - months(1)), start};
}

Starts FindStarts(const Schedule& schedule, LocalTime time) {
    if (schedule.isMonthly) return FindMonthlyStarts(schedule.first, time);
    if (time < schedule.first) return {std::nullopt, schedule.first};
    if (schedule.interval <= Ticks()) return {schedule.first, std::nullopt};
    const LocalTime last = schedule.first + (time - schedule.first) / schedule.interval * schedule.interval;
    return {last, last + schedule.interval};
}

}

Period Schedule::PeriodFrom(LocalTime begin, double utcOffsetHours) const {
    const UtcTime start(begin.time_since_epoch() - HoursToTicks(utcOffsetHours));
    return {start, start + duration, utcOffsetHours};
}

std::optional<Period> Schedule::FindPeriod(UtcTime now, double utcOffsetHours) const {
    if (!IsValid()) return std::nullopt;
    const LocalTime time = ToLocal(now, utcOffsetHours);
    const auto [last, next] = FindStarts(*this, time);
    const bool isDayOfNext = endsBeforeDayOfStart && next && floor<days>(*next) == floor<days>(time);
    const bool isRunning = last && time < *last + duration && !isDayOfNext;
    return PeriodFrom(isRunning || !next ? *last : *next, utcOffsetHours);
}

std::optional<Period> Schedule::FindNextPeriod(UtcTime now, double utcOffsetHours) const {
    const auto next = FindStarts(*this, ToLocal(now, utcOffsetHours)).next;
    return next ? std::optional(PeriodFrom(*next, utcOffsetHours)) : std::nullopt;
}

}
