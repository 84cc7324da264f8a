#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Foundation/Configuration/Sections/Economy.h"
#include "Game/Services/Trade/Purchases/IAlternativePaymentProvider.h"
#include "Game/Services/Trade/Purchases/IPaymentChoiceAvailability.h"
#include "Game/Services/Trade/Purchases/IPurchaseOrchestrator.h"
#include "Game/Services/Trade/WebShop/AppChargeContracts.h"

namespace Game::Gallery::inline StandIns {

class WebShopStandIn : public Services::WebShop::IAppChargeOfferProductMapper,
                       public Services::WebShop::IAppChargeOfferPriceLoader,
                       public Services::WebShop::IAppChargeBonusProvider,
                       public Services::WebShop::IAppChargeInitializationService,
                       public Services::WebShop::IAppChargeCheckout {
public:
    explicit WebShopStandIn(Engine::Container& services)
        : m_prices(services.Get<Services::Configuration::StorePricesConfig>().prices) {}

    std::string TryResolveOfferId(std::string_view productId) const override { return std::string(productId); }
    std::string TryResolveProductId(std::string_view offerId) const override { return std::string(offerId); }
    const Services::Configuration::AppChargeProductConfig* TryGetProduct(std::string_view) const override {
        return &m_product;
    }

    Engine::Task<std::optional<Services::WebShop::AppChargeOfferPrice>> LoadAsync(std::string offerId,
                                                                                  Engine::CancellationToken) override {
        const auto price = std::ranges::find(m_prices, offerId, &Services::Configuration::StorePrice::id);
        // Windows that are opened without a payload have no offer.
        const double dollars = price == m_prices.end() ? 9.99 : price->AppChargeUsdPrice();
        co_return Services::WebShop::AppChargeOfferPrice{static_cast<float>(dollars), "USD"};
    }
    int32_t CalculateBonusAmount(std::string_view) const override { return 3600; }

    bool IsInitialized() const override { return true; }
    void StartInitialization() override {}
    Engine::Task<bool> PurchaseAsync(std::string, std::string, Engine::CancellationToken) override { co_return false; }

private:
    const std::vector<Services::Configuration::StorePrice>& m_prices;
    const Services::Configuration::AppChargeProductConfig m_product{.bonusValue = 20};
};

struct WebShopProviderStandIn : Services::Purchases::IAlternativePaymentProvider {
    bool isOpen = false;

    std::string ProviderId() const override { return "appcharge"; }
    Engine::Task<bool> CanHandleAsync(std::string) override { co_return isOpen; }
    Engine::Task<bool> TryHandleAsync(std::string, std::string) override { co_return false; }
    Engine::Task<bool> PurchaseDirectlyAsync(std::string, std::string) override { co_return false; }
};

inline void InstallWebShopStandIns(Engine::Container& container) {
    using namespace Services::WebShop;
    Register<WebShopStandIn, IAppChargeOfferProductMapper, IAppChargeOfferPriceLoader, IAppChargeBonusProvider,
             IAppChargeInitializationService, IAppChargeCheckout>(container);
    Register<WebShopProviderStandIn, Services::Purchases::IAlternativePaymentProvider>(container);
    Register<Services::Purchases::IPaymentChoiceAvailability>(container);
    Register<Services::Purchases::ClosedStore, Services::Purchases::IPurchaseOrchestrator>(container);
}

}
