#pragma once

#include "Game/LiveOps/DecoyOffer/DecoyOfferScheduleProvider.h"
#include "Game/LiveOps/FeaturePart.h"
#include "Game/Services/Foundation/Configuration/Sections/Offers.h"
#include "Game/Services/Trade/Purchases/Contents/IPackContentProvider.h"

namespace Game::LiveOps::DecoyOffer {

using Configuration::DecoyOfferConfig_ContentEntry;
using Configuration::DecoyOfferConfig_EventEntry;
using Configuration::DecoyOfferConfig_TypeEntry;
using Services::Rewards::GameRewardEntry;

// Knows what is in the packs. Several events may sell the same product with other contents: the one that the player saw last
// comes first.
class DecoyOfferRewardProvider : public Services::Purchases::IPackContentSearcher, FeaturePart {
public:
    explicit DecoyOfferRewardProvider(Engine::Container& services) : FeaturePart(services) {}

    // These give null if there is none. Events that make no sense do not count.
    const DecoyOfferConfig_EventEntry* GetEventEntry(std::string_view eventId) const;
    const DecoyOfferConfig_ContentEntry* SelectBestContent(const DecoyOfferConfig_TypeEntry& type) const;
    const DecoyOfferConfig_TypeEntry* FindActiveOfferType(std::string_view productId) const;

    // Whether the event that the player saw last sells it.
    bool HasActiveOfferProduct(std::string_view productId) const;
    // Whether an event has anything for this player.
    bool HasContent(std::string_view eventId) const;

    // In the order of the configuration. Here types have to be written as they are called.
    std::vector<GameRewardEntry> GetRewards(const DecoyOfferConfig_ContentEntry& content) const;

    bool IsValidFor(std::string_view packId) const override;
    std::vector<GameRewardEntry> GetPackContent(std::string_view packId,
                                                Services::Purchases::ContentId contentId = {}) const override;

private:
    const DecoyOfferConfig_EventEntry* GetActiveEvent() const;

    const Configuration::DecoyOfferConfig& m_config = Get();
    const DecoyOfferScheduleProvider& m_schedule = Get<DecoyOfferScheduleProvider>();
};

}
