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

// When an entry of the schedule last began, maybe right now, and when it begins again.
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

// A day that the month does not have is its last one.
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

// For every entry that makes sense, in their order.
struct Whiles {
    DecoyOfferScheduleDto last, next;
};

std::vector<Whiles> FindWhiles(const Services::Configuration::DecoyOfferConfig& config, std::optional<UtcTime> time) {
    std::vector<Whiles> found;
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
    for (const Whiles& whiles : FindWhiles(m_config, time)) {
        if (*time < whiles.last.End()) return whiles.last;
    }
    return std::nullopt;
}

std::optional<DecoyOfferScheduleDto> DecoyOfferScheduleProvider::TryGetScheduleItemForActualTime() const {
    return TryGetScheduleItem(m_serverTime.SyncedUtcTime());
}

std::optional<DecoyOfferScheduleDto> DecoyOfferScheduleProvider::TryGetShownScheduleItem(UtcTime start) const {
    const auto now = m_serverTime.SyncedUtcTime();
    for (const Whiles& whiles : FindWhiles(m_config, start)) {
        if (whiles.last.start == start && now && *now < whiles.last.End()) return whiles.last;
    }
    return TryGetScheduleItem(start);
}

std::optional<DecoyOfferScheduleDto> DecoyOfferScheduleProvider::TryGetNextScheduleItem(std::optional<UtcTime> time) const {
    const auto whiles = FindWhiles(m_config, time);
    const auto first = std::ranges::min_element(whiles, {}, [](const Whiles& entry) { return entry.next.start; });
    return first == whiles.end() ? std::nullopt : std::optional(first->next);
}

}
