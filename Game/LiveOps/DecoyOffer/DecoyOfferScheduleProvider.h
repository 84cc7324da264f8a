#pragma once

#include <optional>

#include "Engine/Frame/Clock.h"
#include "Game/Services/Foundation/Time/IServerTimeProvider.h"

namespace Game::Services::Configuration {
struct DecoyOfferConfig;
}

namespace Game::LiveOps::DecoyOffer {

inline constexpr std::string_view LogTag = "[decoy_offer]";

// A while for which the packs are sold, and the event of the configuration that it belongs to.
struct DecoyOfferScheduleDto {
    Engine::UtcTime start;
    Engine::Ticks duration{};
    std::string eventId;

    Engine::UtcTime End() const { return start + duration; }
};

// Knows when the packs are sold: on days of the week or of the month, by the clock of the server. What of the configuration
// makes no sense is passed over, and of events that overlap the first one counts.
class DecoyOfferScheduleProvider {
public:
    DecoyOfferScheduleProvider(const Services::Configuration::DecoyOfferConfig& config,
                               const Services::Time::IServerTimeProvider& serverTime)
        : m_config(config), m_serverTime(serverTime) {}

    // The while that holds `time`, and the one that holds the time of the server.
    std::optional<DecoyOfferScheduleDto> TryGetScheduleItem(std::optional<Engine::UtcTime> time) const;
    std::optional<DecoyOfferScheduleDto> TryGetScheduleItemForActualTime() const;

    // The one with whose beginning a show has begun. Others may hold that time as well.
    std::optional<DecoyOfferScheduleDto> TryGetShownScheduleItem(Engine::UtcTime start) const;

    // The first one that begins after `time`.
    std::optional<DecoyOfferScheduleDto> TryGetNextScheduleItem(std::optional<Engine::UtcTime> time) const;

private:
    const Services::Configuration::DecoyOfferConfig& m_config;
    const Services::Time::IServerTimeProvider& m_serverTime;
};

}
