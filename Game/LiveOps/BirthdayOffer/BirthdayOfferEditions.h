#pragma once

#include "Game/LiveOps/FeaturePart.h"
#include "Game/LiveOps/Offers/OfferShow.h"
#include "Game/Services/Foundation/Configuration/Sections/Economy.h"
#include "Game/Services/Foundation/Configuration/Sections/Offers.h"
#include "Game/Services/Foundation/Saves/Records/Offers.h"

// Each edition of the birthday offer has its own dates, products and pictures.
namespace Game::LiveOps::BirthdayOffer {

using Configuration::BirthdayOfferEditionEntryConfig;
using Saves::BirthdayOfferEditionState;

inline constexpr std::string_view LogTag = "[Birthday Offer]";
inline constexpr std::string_view BirthdayOfferOpsId = "bd_offer";

// A show: the time in which an edition is on sale.
using BirthdayOfferScheduleDto = OfferShow;

// A configured period in which shows of an edition may begin.
struct BirthdayOfferWindow {
    UtcTime start;
    UtcTime end;

    bool Contains(UtcTime time) const { return start <= time && time < end; }
};

class BirthdayOfferScheduleProvider {
public:
    BirthdayOfferScheduleProvider(const Configuration::BirthdayOfferConfig& config, Velmora::Logging::ILogger& logger)
        : m_config(config), m_logger(logger) {}

    // Returns the first edition whose shows may begin at `time`, with the duration of a show. In the result, `start`
    // is the start of the BirthdayOfferWindow, not of a show.
    std::optional<BirthdayOfferScheduleDto> TryGetScheduleItem(std::optional<UtcTime> time) const;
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

// The state of the editions in the save. After a change, call FeaturePart::Save.
class BirthdayOfferEditionStateProvider : protected FeaturePart {
public:
    explicit BirthdayOfferEditionStateProvider(Engine::Container& services) : FeaturePart(services) {}

    std::vector<BirthdayOfferEditionState>& Editions() const { return Data<Saves::BirthdayOfferData>().editions; }
    BirthdayOfferEditionState* FindEdition(std::string_view editionId) const;
    BirthdayOfferEditionState& GetOrCreateEdition(std::string_view editionId) const;
    // The edition whose show began last. Null if there was no show.
    BirthdayOfferEditionState* FindLatest() const;
};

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
