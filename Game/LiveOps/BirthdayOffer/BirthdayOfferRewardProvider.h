#pragma once

#include "Game/LiveOps/BirthdayOffer/BirthdayOfferEditions.h"
#include "Game/Services/Foundation/Configuration/Sections/Common.h"
#include "Game/Services/Foundation/Configuration/Sections/Offers.h"
#include "Game/Services/Trade/Purchases/Contents/IPackContentProvider.h"

namespace Game::LiveOps::BirthdayOffer {

using Configuration::BirthdayOfferContentEntryConfig;
using Configuration::BirthdayOfferTypeEntryConfig;
using Services::Purchases::ContentId;
using Services::Rewards::GameRewardEntry;

// Knows what the editions sell, and what is in it. Products have their short names here. Whatever is asked for is null, or empty,
// if there is none.
class BirthdayOfferRewardProvider : public Services::Purchases::IPackContentSearcher, protected FeaturePart {
public:
    explicit BirthdayOfferRewardProvider(Engine::Container& services) : FeaturePart(services) {}

    const BirthdayOfferEditionEntryConfig* GetEditionEntry(std::string_view editionId) const;
    // The content that fits the player now.
    const BirthdayOfferContentEntryConfig* SelectBestContent(const BirthdayOfferTypeEntryConfig* type) const;
    // The first thing that an edition has for the player.
    const BirthdayOfferTypeEntryConfig* GetOfferType(const BirthdayOfferEditionEntryConfig* edition) const;

    // The active edition is the one that was shown last. It stays so when its show is over, because a purchase may take longer.
    // A product of several editions belongs to that one, or else to the first of them.
    const BirthdayOfferTypeEntryConfig* GetActiveOfferType() const { return GetOfferType(GetActiveEdition()); }
    const BirthdayOfferTypeEntryConfig* FindActiveOfferType(std::string_view productId) const;
    bool HasActiveOfferProduct(std::string_view productId) const;
    std::string FindEditionIdForProduct(std::string_view productId) const;

    bool IsValidFor(std::string_view packId) const override { return FindEditionForProduct(packId) != nullptr; }
    std::vector<GameRewardEntry> GetPackContent(std::string_view packId, ContentId contentId = {}) const override;

    std::vector<GameRewardEntry> ToGameRewardEntries(const std::vector<Configuration::NamedReward>& rewards) const;

private:
    const BirthdayOfferEditionEntryConfig* GetActiveEdition() const;
    const BirthdayOfferEditionEntryConfig* FindEditionForProduct(std::string_view productId) const;

    const std::vector<BirthdayOfferEditionEntryConfig>& m_configured = Get<Configuration::BirthdayOfferConfig>().editions;
    const BirthdayOfferEditionStateProvider& m_editions = Get<BirthdayOfferEditionStateProvider>();
    const BirthdayOfferScheduleProvider& m_schedule = Get<BirthdayOfferScheduleProvider>();
};

}
