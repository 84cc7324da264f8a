#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Foundation/Configuration/Sections/Boosters.h"
#include "Game/Services/Interface/Offers/GameplayOfferNotifier.h"
#include "Game/Services/Trade/Purchases/IIAPPurchasesNotifier.h"
#include "Game/Services/Trade/Purchases/PurchaseFlow.h"

namespace Game::Services::Revive {

// How the offer of more moves and the views that show it speak.
struct ReviveMovesOfferNotifier : Offers::GameplayOfferNotifier {};

// The store's side of the offer. It sells one product, which brings moves or coins.
class ReviveMovesOfferPurchaseService : Engine::ServiceUser {
public:
    explicit ReviveMovesOfferPurchaseService(Engine::Container& services);

    // Also for an order that arrives late.
    Engine::Signal<> PurchaseSucceeded;

    bool IsStoreInitialized() const { return m_store.IsInitialized(); }
    std::string GetLocalizedPrice() const { return m_store.GetProductPrice(GetProductId()); }
    std::string GetIsoPrice() const { return m_store.GetProductPriceWithISO(GetProductId()); }
    const std::string& GetProductId() const { return m_config.inApStoreKey; }

    void PurchaseItem(std::string placement);

private:
    const Configuration::RevivesMovesOfferConfig& m_config = Get<Configuration::RevivesMovesOfferConfig>();
    ReviveMovesOfferNotifier& m_notifier = Get();
    Purchases::IAPPurchaseService& m_store = Get();
    Engine::Subscription m_storeReady;
    Engine::Subscription m_purchased;
};

}
