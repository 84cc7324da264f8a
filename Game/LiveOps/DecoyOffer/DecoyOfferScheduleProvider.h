#pragma once

#include <optional>

#include "Game/LiveOps/Offers/OfferShow.h"
#include "Game/Services/Foundation/Time/IServerTimeProvider.h"

namespace Game::Services::Configuration {
struct DecoyOfferConfig;
}

namespace Game::LiveOps::DecoyOffer {

inline constexpr std::string_view LogTag = "[decoy_offer]";

// `editionId` is the id of an event in the configuration.
using DecoyOfferScheduleDto = OfferShow;

// If events overlap, the first one in the configuration counts.
class DecoyOfferScheduleProvider {
public:
    DecoyOfferScheduleProvider(const Services::Configuration::DecoyOfferConfig& config,
                               const Services::Time::IServerTimeProvider& serverTime)
        : m_config(config), m_serverTime(serverTime) {}

    std::optional<DecoyOfferScheduleDto> TryGetScheduleItem(std::optional<Engine::UtcTime> time) const;
    std::optional<DecoyOfferScheduleDto> TryGetScheduleItemForActualTime() const;

    // Finds the event that was running at `start`, the saved start time of a show. If there were several, prefers one
    // that began exactly at `start` and is still running.
    std::optional<DecoyOfferScheduleDto> TryGetShownScheduleItem(Engine::UtcTime start) const;

    std::optional<DecoyOfferScheduleDto> TryGetNextScheduleItem(std::optional<Engine::UtcTime> time) const;

private:
    const Services::Configuration::DecoyOfferConfig& m_config;
    const Services::Time::IServerTimeProvider& m_serverTime;
};

}
