#pragma once

#include "Game/LiveOps/FeaturePart.h"
#include "Game/LiveOps/Offers/OfferShow.h"
#include "Game/Services/Foundation/Configuration/Sections/Economy.h"
#include "Game/Services/Foundation/Configuration/Sections/Offers.h"
#include "Game/Services/Foundation/Saves/Records/Offers.h"

// The editions of the birthday offer. Each edition has its own dates, products and pictures. This file reads their
// schedule and their state in the save, and decides which edition can be offered to the player.
namespace Game::LiveOps::BirthdayOffer {

using Configuration::BirthdayOfferEditionEntryConfig;
using Saves::BirthdayOfferEditionState;

inline constexpr std::string_view LogTag = "[Birthday Offer]";
inline constexpr std::string_view BirthdayOfferOpsId = "bd_offer";

// A show: the time in which an edition is on sale.
using BirthdayOfferScheduleDto = OfferShow;

// A configured period in which shows of an edition may begin. Includes `start`, but not `end`.
struct BirthdayOfferWindow {
    UtcTime start;
    UtcTime end;

    bool Contains(UtcTime time) const { return start <= time && time < end; }
};

// Finds the times in which shows of an edition may begin. Skips invalid entries of the configuration with a warning.
class BirthdayOfferScheduleProvider {
public:
    BirthdayOfferScheduleProvider(const Configuration::BirthdayOfferConfig& config, Velmora::Logging::ILogger& logger)
        : m_config(config), m_logger(logger) {}

    // Returns the first edition whose shows may begin at `time`, with the duration of a show. The start in the result
    // is the start of the BirthdayOfferWindow. To begin a show, the caller replaces it with the current time.
    std::optional<BirthdayOfferScheduleDto> TryGetScheduleItem(std::optional<UtcTime> time) const;
    // Returns the edition's BirthdayOfferWindow that contains `time`, if there is one.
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

// The state of the editions in the save. Call Save after a change.
class BirthdayOfferEditionStateProvider : protected FeaturePart {
public:
    explicit BirthdayOfferEditionStateProvider(Engine::Container& services) : FeaturePart(services) {}

    std::vector<BirthdayOfferEditionState>& Editions() const { return Data<Saves::BirthdayOfferData>().editions; }
    // Null if the save contains no state of the edition.
    BirthdayOfferEditionState* FindEdition(std::string_view editionId) const;
    BirthdayOfferEditionState& GetOrCreateEdition(std::string_view editionId) const;
    // The edition whose show began last. Null if there was no show.
    BirthdayOfferEditionState* FindLatest() const;
};

// Decides whether an edition can be offered to the player.
class BirthdayOfferAvailabilityProvider : protected FeaturePart {
public:
    explicit BirthdayOfferAvailabilityProvider(Engine::Container& services) : FeaturePart(services) {}

    bool IsPurchased(std::string_view editionId) const;
    // False if the player has won too few levels. While no show is running (`hasActiveShow` is false), also false if
    // the player has already bought the edition.
    bool IsAvailable(std::string_view editionId, bool hasActiveShow) const;
    // False if the edition was bought, has had all its shows, or had its latest show too recently.
    bool CanStartNewShow(const BirthdayOfferEditionEntryConfig& edition, UtcTime now) const;

private:
    const Configuration::BirthdayOfferConfig& m_config = Get();
    BirthdayOfferEditionStateProvider& m_editions = Get();
};

}
