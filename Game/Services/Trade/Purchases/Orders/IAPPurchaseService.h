#pragma once

#include <string>
#include <string_view>

#include "Engine/Tasks/Task.h"
#include "Game/Services/Content/Catalogues/Products.h"
#include "Modules/Utils/Decimal.h"

namespace Game::Services::Purchases::inline Orders {

// A product as the platform's store has it.
struct StoreProduct {
    std::string id;  // the whole one
    std::string isoCurrencyCode;
    Velmora::Utils::Decimal localizedPrice;
    std::string localizedPriceString;  // as the player reads it
    Catalogues::IAPItemType type = Catalogues::IAPItemType::Consumable;
    bool isAvailable = true;
};

// The platform's store. Products may be called by their short names or by the whole ones. This one is closed; StorePurchaseService
// is the real one. Features buy through the PurchaseFlow, and IIAPPurchasesNotifier tells what happens here.
class IAPPurchaseService {
public:
    virtual ~IAPPurchaseService() = default;

    // Whether it can sell.
    virtual bool IsInitialized() const { return false; }
    // Null if the store does not know it.
    virtual const StoreProduct* GetProduct(std::string_view) const { return nullptr; }
    // As the player reads it, and with the code of the currency.
    std::string GetProductPrice(std::string_view productId) const;
    std::string GetProductPriceWithISO(std::string_view productId) const;

    // Whether it was bought. What is in it is given by those who hear of the order, also when that comes later.
    virtual Engine::Task<bool> PurchaseItem(std::string) { co_return false; }
    // Asks the store for what was bought on other devices. Ends when it has answered, or has not for too long.
    virtual Engine::Task<> Restore() { co_return; }

    // Asks the store once more for orders that were not delivered.
    virtual void RefreshPurchases() {}
    // Delivers them as soon as the store has told of them.
    virtual Engine::Task<> FinishIncompleteTransactions() { co_return; }
    virtual bool ArePurchasesFetched() const { return false; }
    // Whether the player has it for ever. An order that is still to be delivered does not count.
    virtual bool IsItemPurchased(std::string_view) const { return false; }
};

}
