#pragma once

#include "Engine/Composition/ServiceTasks.h"
#include "Engine/Events/EventBinder.h"
#include "Game/LiveOps/FeaturePart.h"
#include "Game/Services/Interface/Offers/GameplayOfferNotifier.h"
#include "Game/Services/Trade/Purchases/Orders/IAPPurchaseService.h"
#include "Game/Services/Trade/Purchases/PurchaseFlow.h"

namespace Game::LiveOps::inline Offers {

using Services::Offers::GameplayOfferNotifier;
using Services::Purchases::ConnectionCheck;

// Sells what an offer has on offer, for whoever shows a button. Products have their short names here.
class OfferPurchaseService : protected FeaturePart {
public:
    // `logTag` is by which the log knows the offer, such as "[starter_offer]".
    OfferPurchaseService(Engine::Container& services, GameplayOfferNotifier& notifier, std::string_view logTag);
    virtual ~OfferPurchaseService() = default;

    // What this offer sells now was bought. An order from an earlier show is no matter of the one that runs.
    Engine::Signal<const std::string&> PurchaseCompleted;
    Engine::Signal<bool> StoreStatusChanged;

    bool IsStoreInitialized() const { return m_store.IsInitialized(); }
    std::string GetLocalizedPrice() const { return GetLocalizedPrice(GetProductId()); }
    std::string GetIsoPrice() const { return GetIsoPrice(GetProductId()); }
    std::string GetLocalizedPrice(std::string_view productId) const { return m_store.GetProductPrice(productId); }
    std::string GetIsoPrice(std::string_view productId) const { return m_store.GetProductPriceWithISO(productId); }

    // Sells what is on offer now. Ends when that is over, and throws what went wrong. With `forcedProviderId` ("native" is the
    // store) the player is not asked who shall sell it.
    virtual Task<> PurchaseItem(std::string placement, std::string forcedProviderId = {}) {
        return Sell(GetProductId(), std::move(placement), std::move(forcedProviderId));
    }

    // What is on offer now; nothing if the offer has several products, which are then sold one by one.
    virtual std::string GetProductId() const { return {}; }

protected:
    // Whether that product, which the player has got, is one of this offer, and has ended its show.
    virtual bool HasEndedShow(std::string_view productId) const = 0;

    // The same for one of several products.
    Task<> Sell(std::string productId, std::string placement, std::string forcedProviderId = {}, ConnectionCheck check = {});

    GameplayOfferNotifier& m_notifier;

private:
    void OnPurchaseCompleted(std::string_view productId, bool isBought);

    const std::string_view m_logTag;
    Services::Purchases::IAPPurchaseService& m_store = Get();
    Engine::ServiceTasks m_requested;
    Engine::EventBinder m_events;
};

}
