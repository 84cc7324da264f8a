#pragma once

#include <string>
#include <string_view>

#include "Engine/Tasks/Task.h"
#include "Game/Services/Content/Catalogues/Products.h"
#include "Modules/Utils/Decimal.h"

namespace Game::Services::Purchases::inline Orders {

struct StoreProduct {
    std::string id;  // the full id
    std::string isoCurrencyCode;
    Velmora::Utils::Decimal localizedPrice;
    std::string localizedPriceString;
    Catalogues::IAPItemType type = Catalogues::IAPItemType::Consumable;
    bool isAvailable = true;
};

// The platform's store. Product ids may be short or full ones. This base class sells nothing; StorePurchaseService is
// the real store. Features buy through PurchaseFlow.
class IAPPurchaseService {
public:
    virtual ~IAPPurchaseService() = default;

    // Whether the store can sell.
    virtual bool IsInitialized() const { return false; }
    // Null if the store does not know the product.
    virtual const StoreProduct* GetProduct(std::string_view) const { return nullptr; }
    // GetProductPrice returns the price as the store formats it, such as "12,50 €". GetProductPriceWithISO returns
    // "12.50 EUR".
    std::string GetProductPrice(std::string_view productId) const;
    std::string GetProductPriceWithISO(std::string_view productId) const;

    // Returns whether the product was bought. After a timeout it returns false, but the order may still arrive.
    // Subscribers of IIAPPurchasesNotifier give the rewards, also for an order that arrives late.
    virtual Engine::Task<bool> PurchaseItem(std::string) { co_return false; }
    // Asks the store for purchases made on other devices. Ends with the store's answer or after a timeout.
    virtual Engine::Task<> Restore() { co_return; }

    // Asks the store again for the player's orders, for example when the device is online again.
    virtual void RefreshPurchases() {}
    // Waits for the store's list of the player's orders. Then gives the player all products that were paid but not
    // received.
    virtual Engine::Task<> FinishIncompleteTransactions() { co_return; }
    virtual bool ArePurchasesFetched() const { return false; }
    // Whether the product was ever bought on this device. A non-consumable product also counts if the store lists a
    // delivered order for it. Pass the full product id, because the store's orders contain only full ids.
    virtual bool IsItemPurchased(std::string_view) const { return false; }
};

}
