#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Foundation/Configuration/Sections/Boosters.h"
#include "Game/Services/Interface/Offers/GameplayOfferNotifier.h"
#include "Game/Services/Trade/Purchases/IIAPPurchasesNotifier.h"
#include "Game/Services/Trade/Purchases/PurchaseFlow.h"

namespace Game::Services::Revive {

struct ReviveMovesOfferNotifier : Offers::GameplayOfferNotifier {};

// Sells the offer of extra moves in the store.
class ReviveMovesOfferPurchaseService : Engine::ServiceUser {
public:
    explicit ReviveMovesOfferPurchaseService(Engine::Container& services);

    // Also fires for an order that the store delivers later, for example after a restart of the game.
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
