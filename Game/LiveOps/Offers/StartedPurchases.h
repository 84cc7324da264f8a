#pragma once

#include "Engine/Events/Signal.h"
#include "Game/LiveOps/FeaturePart.h"
#include "Game/Services/Foundation/Saves/Records/Offers.h"
#include "Game/Services/Trade/Purchases/Contents/IPackContentProvider.h"

namespace Game::LiveOps::inline Offers {

// Stores the rewards of a purchase in the save when the purchase begins. The order may arrive when the offer is no
// longer on sale or when the configuration has other contents for the product.
class StartedPurchases : public Services::Purchases::IPackContentSearcher, FeaturePart {
public:
    explicit StartedPurchases(Engine::Container& services);

    // Product ids are passed without the prefix for the store.
    void Add(Saves::StartedPurchase purchase);
    // The latest purchase of the product, without those that the store has rejected. Null if there is none, for example
    // because the player has paid on another device.
    const Saves::StartedPurchase* Find(std::string_view productId) const;
    void Forget(std::string_view productId);

    bool IsValidFor(std::string_view packId) const override { return Find(packId); }
    std::vector<Services::Rewards::GameRewardEntry> GetPackContent(
        std::string_view packId, Services::Purchases::ContentId contentId = {}) const override;

private:
    // Called when the store rejects a purchase. An earlier purchase of the same product may still be paid.
    void ForgetLatest(std::string_view productId);

    Engine::Subscription m_refused;
};

}
