#pragma once

#include "Game/LiveOps/FeaturePart.h"
#include "Game/LiveOps/Offers/OfferShow.h"
#include "Game/Services/Foundation/Configuration/Sections/Economy.h"
#include "Game/Services/Foundation/Configuration/Sections/Offers.h"
#include "Game/Services/Foundation/Saves/Records/Offers.h"

namespace Game::Services::Configuration {
struct ILogger;
}

// The editions of the birthday offer: what the save knows of each, and when it may be shown.
namespace Game::LiveOps::BirthdayOffer {

using Configuration::BirthdayOfferEditionEntryConfig;
using Saves::BirthdayOfferEditionState;

inline constexpr std::string_view LogTag = "[Birthday Offer]";
inline constexpr std::string_view BirthdayOfferOpsId = "bd_offer";

// A show of an edition, or one that could begin.
using BirthdayOfferScheduleDto = OfferShow;

// From its start up to its end.
struct BirthdayOfferWindow {
    UtcTime start;
    UtcTime end;

    bool Contains(UtcTime time) const { return start <= time && time < end; }
};

// When shows may begin, as the configuration says it. What cannot be read there is left out with a warning.
class BirthdayOfferScheduleProvider {
public:
    BirthdayOfferScheduleProvider(const Configuration::BirthdayOfferConfig& config, Velmora::Logging::ILogger& logger)
        : m_config(config), m_logger(logger) {}

    // The first edition with a window at that time, and when that window began.
    std::optional<BirthdayOfferScheduleDto> TryGetScheduleItem(std::optional<UtcTime> time) const;
    // The window of that edition.
    std::optional<BirthdayOfferWindow> TryGetEventWindow(std::string_view editionId, UtcTime time) const;

private:
    using Schedule = Configuration::BirthdayOfferScheduleEntryConfig;
    using TimeEntry = Configuration::BirthdayOfferScheduleTimeEntryConfig;

    std::optional<BirthdayOfferWindow> FindWindow(const BirthdayOfferEditionEntryConfig& edition, UtcTime time) const;
    std::optional<BirthdayOfferWindow> TryComputeInterval(std::string_view editionId, const Schedule& entry) const;
    std::optional<UtcTime> TryParseTimeEntry(std::string_view editionId, std::string_view field,
                                             const TimeEntry& entry) const;

    const Configuration::BirthdayOfferConfig& m_config;
    Velmora::Logging::ILogger& m_logger;
};

// What the save says of the editions. Whoever changes it saves.
class BirthdayOfferEditionStateProvider : protected FeaturePart {
public:
    explicit BirthdayOfferEditionStateProvider(Engine::Container& services) : FeaturePart(services) {}

    std::vector<BirthdayOfferEditionState>& Editions() const { return Data<Saves::BirthdayOfferData>().editions; }
    // Null if it was never shown.
    BirthdayOfferEditionState* FindEdition(std::string_view editionId) const;
    BirthdayOfferEditionState& GetOrCreateEdition(std::string_view editionId) const;
    // The one whose show began last. Null if there was none.
    BirthdayOfferEditionState* FindLatest() const;
};

// Whether the player may have an edition.
class BirthdayOfferAvailabilityProvider : protected FeaturePart {
public:
    explicit BirthdayOfferAvailabilityProvider(Engine::Container& services) : FeaturePart(services) {}

    bool IsPurchased(std::string_view editionId) const;
    // For a show that runs already, or for a new one.
    bool IsAvailable(std::string_view editionId, bool hasActiveShow) const;
    // Whether it may come once more.
    bool CanStartNewShow(const BirthdayOfferEditionEntryConfig& edition, UtcTime now) const;

private:
    const Configuration::BirthdayOfferConfig& m_config = Get();
    BirthdayOfferEditionStateProvider& m_editions = Get();
};

}
