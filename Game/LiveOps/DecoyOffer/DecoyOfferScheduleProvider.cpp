#include "Game/LiveOps/DecoyOffer/DecoyOfferScheduleProvider.h"

#include <algorithm>

#include "Game/Services/Foundation/Configuration/Sections/Offers.h"

namespace Game::LiveOps::DecoyOffer {

using Engine::UtcTime;
using Services::Time::Schedule;

static std::vector<DecoyOfferScheduleDto> FindAll(const Services::Configuration::DecoyOfferConfig& config,
                                                  std::optional<UtcTime> time, decltype(&Schedule::FindPeriod) find) {
    std::vector<DecoyOfferScheduleDto> found;
    if (!time) return found;
    for (const auto& event : config.events) {
        for (const auto& entry : event.schedule) {
            const auto period = event.eventId.empty() ? std::nullopt : (entry.ToSchedule().*find)(*time, 0);
            if (period) found.push_back({period->start, period->Duration(), event.eventId});
        }
    }
    return found;
}

std::optional<DecoyOfferScheduleDto> DecoyOfferScheduleProvider::TryGetScheduleItem(std::optional<UtcTime> time) const {
    for (const auto& item : FindAll(m_config, time, &Schedule::FindPeriod)) {
        if (item.start <= *time && *time < item.End()) return item;
    }
    return std::nullopt;
}

std::optional<DecoyOfferScheduleDto> DecoyOfferScheduleProvider::TryGetScheduleItemForActualTime() const {
    return TryGetScheduleItem(m_serverTime.SyncedUtcTime());
}

std::optional<DecoyOfferScheduleDto> DecoyOfferScheduleProvider::TryGetShownScheduleItem(UtcTime start) const {
    const auto now = m_serverTime.SyncedUtcTime();
    for (const auto& item : FindAll(m_config, start, &Schedule::FindPeriod)) {
        if (item.start == start && now && *now < item.End()) return item;
    }
    return TryGetScheduleItem(start);
}

std::optional<DecoyOfferScheduleDto> DecoyOfferScheduleProvider::TryGetNextScheduleItem(std::optional<UtcTime> time) const {
    const auto items = FindAll(m_config, time, &Schedule::FindNextPeriod);
    const auto first = std::ranges::min_element(items, {}, &DecoyOfferScheduleDto::start);
    return first == items.end() ? std::nullopt : std::optional(*first);
}

}
