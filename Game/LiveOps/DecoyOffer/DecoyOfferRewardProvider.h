#pragma once

#include "Game/LiveOps/DecoyOffer/DecoyOfferScheduleProvider.h"
#include "Game/LiveOps/Offers/OfferEditions.h"
#include "Game/Services/Foundation/Configuration/Sections/Offers.h"

namespace Game::LiveOps::DecoyOffer {

using Configuration::DecoyOfferConfig_ContentEntry;
using Configuration::DecoyOfferConfig_EventEntry;
using Configuration::DecoyOfferConfig_TypeEntry;

// Each event in the configuration is an edition of the offer.
class DecoyOfferRewardProvider : public OfferEditions<DecoyOfferConfig_EventEntry, &DecoyOfferConfig_EventEntry::eventId,
                                                      &DecoyOfferConfig_TypeEntry::id> {
public:
    explicit DecoyOfferRewardProvider(Engine::Container& services);

    // Null if there is no valid event with this id.
    const DecoyOfferConfig_EventEntry* GetEventEntry(std::string_view eventId) const;
    // The content that fits the player. Null if there is none.
    const DecoyOfferConfig_ContentEntry* SelectBestContent(const DecoyOfferConfig_TypeEntry& type) const;
    bool HasContent(std::string_view eventId) const;

    // The rewards to show to the player. Skips rewards whose type is not spelled exactly as in RewardType.
    std::vector<GameRewardEntry> GetRewards(const DecoyOfferConfig_ContentEntry& content) const;
    // The rewards to give after a payment. Here, the types are not case-sensitive.
    std::vector<GameRewardEntry> GetPaidRewards(std::string_view productId) const;

    std::vector<GameRewardEntry> GetPackContent(std::string_view packId,
                                                Services::Purchases::ContentId contentId = {}) const override;

private:
    const DecoyOfferConfig_EventEntry* GetActiveEdition() const override;

    const DecoyOfferScheduleProvider& m_schedule = Get<DecoyOfferScheduleProvider>();
};

}
