#pragma once

#include <optional>

#include "Game/LiveOps/Offers/OfferShow.h"
#include "Game/Services/Foundation/Time/IServerTimeProvider.h"

namespace Game::Services::Configuration {
struct DecoyOfferConfig;
}

namespace Game::LiveOps::DecoyOffer {

inline constexpr std::string_view LogTag = "[decoy_offer]";

// A period of the schedule in which the packs are sold. Its `editionId` is the id of an event in the configuration.
using DecoyOfferScheduleDto = OfferShow;

// The schedule of the offer: days of the week or of the month, in the server's time. Skips invalid entries of the
// configuration. If events overlap, the first one in the configuration counts.
class DecoyOfferScheduleProvider {
public:
    DecoyOfferScheduleProvider(const Services::Configuration::DecoyOfferConfig& config,
                               const Services::Time::IServerTimeProvider& serverTime)
        : m_config(config), m_serverTime(serverTime) {}

    // The period that contains `time`. Empty if there is none. The second function uses the current server time.
    std::optional<DecoyOfferScheduleDto> TryGetScheduleItem(std::optional<Engine::UtcTime> time) const;
    std::optional<DecoyOfferScheduleDto> TryGetScheduleItemForActualTime() const;

    // Finds the period of a show by its start, because the save does not contain the event. If several periods contain
    // `start`, prefers one that began exactly then and is still running.
    std::optional<DecoyOfferScheduleDto> TryGetShownScheduleItem(Engine::UtcTime start) const;

    // The first period that begins after `time`.
    std::optional<DecoyOfferScheduleDto> TryGetNextScheduleItem(std::optional<Engine::UtcTime> time) const;

private:
    const Services::Configuration::DecoyOfferConfig& m_config;
    const Services::Time::IServerTimeProvider& m_serverTime;
};

}
