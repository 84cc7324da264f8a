#include "Game/LiveOps/DecoyOffer/DecoyOfferScheduleProvider.h"

#include <algorithm>
#include <charconv>

#include "Game/Services/Foundation/Configuration/Sections/Offers.h"
#include "Game/Services/Foundation/Time/Calendar.h"

namespace Game::LiveOps::DecoyOffer {

using namespace std::chrono;
using Engine::UtcTime;
using Services::Configuration::DecoyOfferConfig_ScheduleEntry;

namespace {

// When an entry of the schedule last began, at the latest now, and when it begins next.
struct Starts {
    UtcTime last, next;
};

std::optional<Starts> FindWeeklyStarts(std::string_view dayCode, minutes timeOfDay, UtcTime now) {
    const auto day = Services::Time::ParseWeekday(dayCode);
    if (!day) return std::nullopt;
    const auto today = floor<days>(now);
    const UtcTime start = today - (weekday(today) - *day) + timeOfDay;
    return start <= now ? Starts{start, start + weeks(1)} : Starts{start - weeks(1), start};
}

// Day 31 is the last day of a shorter month.
std::optional<Starts> FindMonthlyStarts(std::string_view dayNumber, minutes timeOfDay, UtcTime now) {
    unsigned number = 0;
    const char* const end = dayNumber.data() + dayNumber.size();
    if (std::from_chars(dayNumber.data(), end, number).ptr != end || number < 1 || number > 31) return std::nullopt;
    const auto startIn = [&](year_month month) -> UtcTime {
        return sys_days(month / std::min(day(number), (month / last).day())) + timeOfDay;
    };
    const year_month_day today(floor<days>(now));
    const year_month month = today.year() / today.month();
    const UtcTime start = startIn(month);
    return start <= now ? Starts{start, startIn(month + months(1))} : Starts{startIn(month - months(1)), start};
}

std::optional<Starts> FindStarts(const DecoyOfferConfig_ScheduleEntry& entry, UtcTime now) {
    const auto timeOfDay = Services::Time::ParseTimeOfDay(entry.start.time);
    if (timeOfDay && entry.type == "weekly") return FindWeeklyStarts(entry.start.weekday, *timeOfDay, now);
    if (timeOfDay && entry.type == "monthly") return FindMonthlyStarts(entry.start.weekday, *timeOfDay, now);
    return std::nullopt;
}

struct Periods {
    DecoyOfferScheduleDto last, next;
};

// The periods of every valid entry, in the order of the configuration.
std::vector<Periods> FindPeriods(const Services::Configuration::DecoyOfferConfig& config, std::optional<UtcTime> time) {
    std::vector<Periods> found;
    if (!time) return found;
    for (const auto& event : config.events) {
        for (const auto& entry : event.schedule) {
            const auto starts = event.eventId.empty() ? std::nullopt : FindStarts(entry, *time);
            if (!starts) continue;
            const seconds duration(entry.duration);
            found.push_back({{starts->last, duration, event.eventId}, {starts->next, duration, event.eventId}});
        }
    }
    return found;
}

}

std::optional<DecoyOfferScheduleDto> DecoyOfferScheduleProvider::TryGetScheduleItem(std::optional<UtcTime> time) const {
    for (const Periods& periods : FindPeriods(m_config, time)) {
        if (*time < periods.last.End()) return periods.last;
    }
    return std::nullopt;
}

std::optional<DecoyOfferScheduleDto> DecoyOfferScheduleProvider::TryGetScheduleItemForActualTime() const {
    return TryGetScheduleItem(m_serverTime.SyncedUtcTime());
}

std::optional<DecoyOfferScheduleDto> DecoyOfferScheduleProvider::TryGetShownScheduleItem(UtcTime start) const {
    const auto now = m_serverTime.SyncedUtcTime();
    for (const Periods& periods : FindPeriods(m_config, start)) {
        if (periods.last.start == start && now && *now < periods.last.End()) return periods.last;
    }
    return TryGetScheduleItem(start);
}

std::optional<DecoyOfferScheduleDto> DecoyOfferScheduleProvider::TryGetNextScheduleItem(std::optional<UtcTime> time) const {
    const auto periods = FindPeriods(m_config, time);
    const auto first = std::ranges::min_element(periods, {}, [](const Periods& entry) { return entry.next.start; });
    return first == periods.end() ? std::nullopt : std::optional(first->next);
}

}
