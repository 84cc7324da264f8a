#pragma once

#include "Game/LiveOps/BirthdayOffer/BirthdayOfferEditions.h"
#include "Game/LiveOps/Offers/OfferEditions.h"

namespace Game::LiveOps::BirthdayOffer {

using Configuration::BirthdayOfferContentEntryConfig;
using Configuration::BirthdayOfferTypeEntryConfig;
using Services::Purchases::ContentId;

class BirthdayOfferRewardProvider
    : public OfferEditions<BirthdayOfferEditionEntryConfig, &BirthdayOfferEditionEntryConfig::id,
                           &BirthdayOfferTypeEntryConfig::productId> {
public:
    explicit BirthdayOfferRewardProvider(Engine::Container& services);

    // These functions return null, or an empty id, if there is no result.
    const BirthdayOfferEditionEntryConfig* GetEditionEntry(std::string_view editionId) const;
    // The content with the highest priority whose conditions the player meets.
    const BirthdayOfferContentEntryConfig* SelectBestContent(const BirthdayOfferTypeEntryConfig* type) const;
    // The edition's first product with a content whose conditions the player meets.
    const BirthdayOfferTypeEntryConfig* GetOfferType(const BirthdayOfferEditionEntryConfig* edition) const;
    const BirthdayOfferTypeEntryConfig* GetActiveOfferType() const { return GetOfferType(GetActiveEdition()); }
    std::string FindEditionIdForProduct(std::string_view productId) const;

    std::vector<GameRewardEntry> GetPackContent(std::string_view packId, ContentId contentId = {}) const override;
    std::vector<GameRewardEntry> GetRewards(const BirthdayOfferContentEntryConfig& content) const {
        return ToGameRewardEntries(content.rewards, "ToGameRewardEntries");
    }

private:
    const BirthdayOfferEditionEntryConfig* GetActiveEdition() const override;

    const BirthdayOfferEditionStateProvider& m_states = Get<BirthdayOfferEditionStateProvider>();
    const BirthdayOfferScheduleProvider& m_schedule = Get<BirthdayOfferScheduleProvider>();
};

}
