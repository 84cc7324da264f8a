#pragma once

#include "Engine/Tasks/SharedTasks.h"
#include "Game/Services/Foundation/Configuration/Sections/Economy.h"
#include "Game/Services/Foundation/Storage/PlayerPrefsStorage.h"
#include "Game/Services/Trade/WebShop/AppChargeAvailabilityService.h"
#include "Game/Services/Trade/WebShop/AppChargeContracts.h"
#include "Modules/AdditionalPayment/IAdditionalPaymentService.h"

namespace Game::Services::WebShop {

using Velmora::AdditionalPayment::ProductData;
using Velmora::AdditionalPayment::ProductsData;

class AppChargeOfferProductMapper : public IAppChargeOfferProductMapper, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    std::string TryResolveOfferId(std::string_view productId) const override;
    std::string TryResolveProductId(std::string_view offerId) const override;
    const Configuration::AppChargeProductConfig* TryGetProduct(std::string_view productId) const override;

private:
    const Configuration::AppChargePaymentConfig& m_config = Get<Configuration::AppChargePaymentConfig>();
};

// Caches the offers of the web shop with their prices. The cache is also saved, so that prices are known right after a
// restart.
class AppChargeOffersProvider : public IAppChargeCatalog, Engine::ServiceUser {
public:
    explicit AppChargeOffersProvider(Engine::Container& services)
        : ServiceUser(services), m_request(Get<Engine::Frame>().Errors()) {}

    Engine::Task<ProductsData> GetOffersAsync() override;
    Engine::Task<> RefreshOffersAsync() override;
    // Null if the offer is not in the cache. The pointer is valid until the offers are refreshed.
    const ProductData* FindCachedOffer(std::string_view offerId);

private:
    static constexpr const char* LogKey = "AC | AppChargeOffers";

    Engine::Task<ProductsData> RequestOffers();
    Engine::Task<ProductsData> FetchOffersAsync();
    const std::optional<ProductsData>& TakeCachedOffers();

    Velmora::AdditionalPayment::IAdditionalPaymentService& m_payments = Get();
    AppChargeAvailabilityService& m_availability = Get();
    Storage::PlayerPrefsStorage& m_preferences = Get();
    Velmora::Logging::IGlobalLogger& m_logger = Get();
    std::optional<ProductsData> m_cachedOffers;
    bool m_isSnapshotRead = false;
    Engine::SharedTasks<std::monostate, ProductsData> m_request;
};

}
