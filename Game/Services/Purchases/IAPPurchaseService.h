#pragma once

#include <string>
#include <string_view>

#include "Engine/Events/Signal.h"
#include "Modules/Utils/Decimal.h"

namespace Game::Services::Purchases {

// A product as the platform's store has it.
struct StoreProduct {
    std::string id;  // the whole one
    std::string isoCurrencyCode;
    Velmora::Utils::Decimal localizedPrice;
};

// What the store says of its products, which have their short names here. This one has no store and knows none.
class IAPPurchaseService {
public:
    virtual ~IAPPurchaseService() = default;

    // Whether it can sell, once that is known.
    Engine::Signal<bool> FiredStoreInitializationComplete;

    virtual bool IsInitialized() const { return false; }
    // Null if the store does not know it.
    virtual const StoreProduct* GetProduct(std::string_view) const { return nullptr; }
    // As the player reads it, and with the code of the currency.
    virtual std::string GetProductPrice(std::string_view) const { return {}; }
    virtual std::string GetProductPriceWithISO(std::string_view) const { return {}; }
};

}
