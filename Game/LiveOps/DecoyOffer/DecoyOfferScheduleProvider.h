#pragma once

#include <optional>

#include "Game/LiveOps/Offers/OfferShow.h"
#include "Game/Services/Foundation/Time/IServerTimeProvider.h"

namespace Game::Services::Configuration {
struct DecoyOfferConfig;
}

namespace Game::LiveOps::DecoyOffer {

inline constexpr std::string_view LogTag = "[decoy_offer]";

// A period of the schedule in which the packs are sold. Its edition is an event of the configuration.
using DecoyOfferScheduleDto = OfferShow;

// The schedule of the offer: days of the week or of the month, by the server's clock. Invalid entries of the configuration are
// skipped. If events overlap, the first one counts.
class DecoyOfferScheduleProvider {
public:
    DecoyOfferScheduleProvider(const Services::Configuration::DecoyOfferConfig& config,
                               const Services::Time::IServerTimeProvider& serverTime)
        : m_config(config), m_serverTime(serverTime) {}

    // The period that contains `time`, and the one that contains the server's time.
    std::optional<DecoyOfferScheduleDto> TryGetScheduleItem(std::optional<Engine::UtcTime> time) const;
    std::optional<DecoyOfferScheduleDto> TryGetScheduleItemForActualTime() const;

    // The period that began at `start`, with a show. Other periods may contain that time as well.
    std::optional<DecoyOfferScheduleDto> TryGetShownScheduleItem(Engine::UtcTime start) const;

    // The first period that begins after `time`.
    std::optional<DecoyOfferScheduleDto> TryGetNextScheduleItem(std::optional<Engine::UtcTime> time) const;

private:
    const Services::Configuration::DecoyOfferConfig& m_config;
    const Services::Time::IServerTimeProvider& m_serverTime;
};

}
