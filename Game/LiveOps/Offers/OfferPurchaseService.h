#pragma once

#include "Engine/Composition/ServiceTasks.h"
#include "Engine/Events/EventBinder.h"
#include "Game/LiveOps/FeaturePart.h"
#include "Game/Services/Trade/Purchases/Orders/IAPPurchaseService.h"

namespace Game::LiveOps::inline Offers {

class Offer;

// Product ids are passed without the prefix for the store.
class OfferPurchaseService : protected FeaturePart {
public:
    OfferPurchaseService(Engine::Container& services, Offer& offer);

    // Fired when a purchase has ended the offer's show, with the id of the bought product.
    Engine::Signal<const std::string&> PurchaseCompleted;

    bool IsStoreInitialized() const { return m_store.IsInitialized(); }
    std::string GetLocalizedPrice() const;
    std::string GetIsoPrice() const;
    std::string GetLocalizedPrice(std::string_view productId) const { return m_store.GetProductPrice(productId); }
    std::string GetIsoPrice(std::string_view productId) const { return m_store.GetProductPriceWithISO(productId); }

    // Buys the product that is on sale now. The task may also end without an error if the player has not paid.
    // `forcedProviderId` selects the seller, for example "native" for the platform's store. If it is empty, the player
    // may be asked where to buy.
    Task<> PurchaseItem(std::string placement, std::string forcedProviderId = {});
    // For an offer that sells several products side by side.
    Task<> PurchaseProduct(std::string productId, std::string placement);

private:
    void OnStoreInitialized(bool isReady);
    void OnPurchaseCompleted(std::string_view productId, bool isBought);

    Offer& m_offer;
    Services::Purchases::IAPPurchaseService& m_store = Get();
    Engine::ServiceTasks m_requested;
    Engine::EventBinder m_events;
};

}
