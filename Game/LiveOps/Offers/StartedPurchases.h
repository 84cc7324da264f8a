#pragma once

#include "Engine/Events/Signal.h"
#include "Game/LiveOps/FeaturePart.h"
#include "Game/Services/Foundation/Saves/Records/Offers.h"
#include "Game/Services/Trade/Purchases/Contents/IPackContentProvider.h"

namespace Game::LiveOps::inline Offers {

// Remembers in the save what the player was about to buy when the store opened. The order may come when another show of the
// offer runs, or the same product has other contents: until then, this is what is in it.
class StartedPurchases : public Services::Purchases::IPackContentSearcher, FeaturePart {
public:
    explicit StartedPurchases(Engine::Container& services);

    // Products have their short names here.
    void Add(Saves::StartedPurchase purchase);
    // The latest one that the store has not refused. Null if there is none: it was bought on another device, for example.
    const Saves::StartedPurchase* Find(std::string_view productId) const;
    // It was given.
    void Forget(std::string_view productId);

    bool IsValidFor(std::string_view packId) const override { return Find(packId); }
    std::vector<Services::Rewards::GameRewardEntry> GetPackContent(
        std::string_view packId, Services::Purchases::ContentId contentId = {}) const override;

private:
    // One that was asked for before it may still be paid for.
    void ForgetLatest(std::string_view productId);

    Engine::Subscription m_refused;
};

}
