#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "Engine/Events/Signal.h"
#include "Engine/Tasks/Task.h"
#include "Modules/AdditionalPayment/IAdditionalPaymentService.h"

namespace Game::Services::Configuration {
struct AppChargeProductConfig;
}

// The interfaces of the web shop, where players can pay instead of in the platform's store. The web shop has its own id
// for each product, the offer id. A `productId` may be the short or the full id.
namespace Game::Services::WebShop {

class IAppChargeOfferProductMapper {
public:
    virtual ~IAppChargeOfferProductMapper() = default;
    // All three functions return an empty string or null if the web shop does not sell the product.
    virtual std::string TryResolveOfferId(std::string_view productId) const = 0;
    virtual std::string TryResolveProductId(std::string_view offerId) const = 0;
    virtual const Configuration::AppChargeProductConfig* TryGetProduct(std::string_view productId) const = 0;
};

struct AppChargeOfferPrice {
    float price = 0;
    std::string currencyCode;
};

class IAppChargeOfferPriceLoader {
public:
    virtual ~IAppChargeOfferPriceLoader() = default;
    // If the web shop does not answer, waits until the internet is reachable and retries once. Returns nullopt if that
    // fails too, or if the shop does not sell the offer.
    virtual Engine::Task<std::optional<AppChargeOfferPrice>> LoadAsync(std::string offerId,
                                                                       Engine::CancellationToken token = {}) = 0;
};

class IAppChargeBonusProvider {
public:
    virtual ~IAppChargeBonusProvider() = default;
    // The extra coins for buying the product in the web shop.
    virtual int32_t CalculateBonusAmount(std::string_view productId) const = 0;
};

// Connects the game to the web shop. Without this connection, players cannot buy there. StartInitialization has no
// effect if the player is not signed in.
class IAppChargeInitializationService {
public:
    virtual ~IAppChargeInitializationService() = default;
    virtual bool IsInitialized() const = 0;
    virtual void StartInitialization() = 0;
    Engine::Signal<> Initialized;
};

class IAppChargeCatalog {
public:
    virtual ~IAppChargeCatalog() = default;
    // Returns the cached offers, or requests them if there are none. The result is empty while the web shop is off.
    virtual Engine::Task<Velmora::AdditionalPayment::ProductsData> GetOffersAsync() = 0;
    // If the request fails, the cached offers are kept.
    virtual Engine::Task<> RefreshOffersAsync() = 0;
};

class IAppChargeCheckout {
public:
    virtual ~IAppChargeCheckout() = default;
    // Opens the checkout page in the browser. Returns whether it was opened. IPurchaseOrchestrator reports the result
    // of the payment, possibly much later.
    virtual Engine::Task<bool> PurchaseAsync(std::string offerId, std::string placement,
                                             Engine::CancellationToken token = {}) = 0;
};

}
