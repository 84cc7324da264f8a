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

// What the rest of the game asks of the web shop, the second way to pay beside the store of the platform. Products are called
// as in configuration or as in the store; in the web shop each of them has the id of an offer.
namespace Game::Services::WebShop {

// Knows what is sold in the web shop, and what is better about it there.
class IAppChargeOfferProductMapper {
public:
    virtual ~IAppChargeOfferProductMapper() = default;
    // Empty if there is none.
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
    // Takes some seconds if the shop does not answer at once. None if it does not sell that.
    virtual Engine::Task<std::optional<AppChargeOfferPrice>> LoadAsync(std::string offerId,
                                                                       Engine::CancellationToken token = {}) = 0;
};

class IAppChargeBonusProvider {
public:
    virtual ~IAppChargeBonusProvider() = default;
    // The coins that come on top when the product is bought in the web shop.
    virtual int32_t CalculateBonusAmount(std::string_view productId) const = 0;
};

// The web shop can sell once it knows the player, which is some time after the start.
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
    // What is sold, as far as it is remembered; otherwise the shop is asked. Nothing is while there is no web shop.
    virtual Engine::Task<Velmora::AdditionalPayment::ProductsData> GetOffersAsync() = 0;
    // Asks in any case. If the shop does not answer, what was remembered stays.
    virtual Engine::Task<> RefreshOffersAsync() = 0;
};

class IAppChargeCheckout {
public:
    virtual ~IAppChargeCheckout() = default;
    // Opens the page on which the player pays. Whether that is done is told by the purchase orchestrator, maybe much later.
    virtual Engine::Task<bool> PurchaseAsync(std::string offerId, std::string placement,
                                             Engine::CancellationToken token = {}) = 0;
};

}
