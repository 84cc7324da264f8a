#pragma once

#include <string>
#include <string_view>

#include "Engine/Events/Signal.h"

namespace Game::Services::Purchases {

// What the store says of its products, which have their short names here. This one has no store and knows none.
class IAPPurchaseService {
public:
    virtual ~IAPPurchaseService() = default;

    // Whether it can sell, once that is known.
    Engine::Signal<bool> FiredStoreInitializationComplete;

    virtual bool IsInitialized() const { return false; }
    // As the player reads it, and with the code of the currency.
    virtual std::string GetProductPrice(std::string_view) const { return {}; }
    virtual std::string GetProductPriceWithISO(std::string_view) const { return {}; }
};

}
