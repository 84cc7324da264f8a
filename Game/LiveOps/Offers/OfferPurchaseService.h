#pragma once

#include "Engine/Composition/ServiceTasks.h"
#include "Engine/Events/EventBinder.h"
#include "Game/LiveOps/FeaturePart.h"
#include "Game/Services/Trade/Purchases/Orders/IAPPurchaseService.h"

namespace Game::LiveOps::inline Offers {

class Offer;

// Sells the products of an offer and returns their prices. Product ids are short ones here.
class OfferPurchaseService : protected FeaturePart {
public:
    OfferPurchaseService(Engine::Container& services, Offer& offer);

    // Fires with the id of the product when a purchase has ended the running show. Late orders of an earlier show don't fire it.
    Engine::Signal<const std::string&> PurchaseCompleted;

    bool IsStoreInitialized() const { return m_store.IsInitialized(); }
    // The price of the product that the offer sells now.
    std::string GetLocalizedPrice() const;
    std::string GetIsoPrice() const;
    std::string GetLocalizedPrice(std::string_view productId) const { return m_store.GetProductPrice(productId); }
    std::string GetIsoPrice(std::string_view productId) const { return m_store.GetProductPriceWithISO(productId); }

    // Sells the product that is on offer now. Ends with the purchase, and throws its error. With `forcedProviderId`
    // ("native" is the platform's store) the player is not asked where to buy.
    Task<> PurchaseItem(std::string placement, std::string forcedProviderId = {});
    // Sells one of several products. Without a connection, no spinner is shown.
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
