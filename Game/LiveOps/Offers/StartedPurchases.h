#pragma once

#include "Engine/Events/Signal.h"
#include "Game/LiveOps/FeaturePart.h"
#include "Game/Services/Foundation/Saves/Records/Offers.h"
#include "Game/Services/Trade/Purchases/Contents/IPackContentProvider.h"

namespace Game::LiveOps::inline Offers {

// Stores in the save what the player was about to buy when the store opened. The order may arrive during another show, or when the
// configuration has other contents for the product. Until then GetPackContent gives the stored rewards.
class StartedPurchases : public Services::Purchases::IPackContentSearcher, FeaturePart {
public:
    explicit StartedPurchases(Engine::Container& services);

    // Product ids are short ones here.
    void Add(Saves::StartedPurchase purchase);
    // The latest purchase that the store has not refused. Null if there is none, as after a purchase on another device.
    const Saves::StartedPurchase* Find(std::string_view productId) const;
    // Called when the rewards were given.
    void Forget(std::string_view productId);

    bool IsValidFor(std::string_view packId) const override { return Find(packId); }
    std::vector<Services::Rewards::GameRewardEntry> GetPackContent(
        std::string_view packId, Services::Purchases::ContentId contentId = {}) const override;

private:
    // Called when the store refuses a purchase. An earlier one of the same product may still be paid.
    void ForgetLatest(std::string_view productId);

    Engine::Subscription m_refused;
};

}
