#pragma once

#include "Game/Services/Device/FirebaseAnalyticsInstanceIdProvider.h"
#include "Game/Services/InternetReachability/IInternetReachabilityProvider.h"
#include "Game/Services/WebShop/AppChargeOffers.h"
#include "Game/Services/WebShop/AppChargeReconciler.h"

namespace Game::Services::WebShop {

// The way into the web shop. While that is switched off, nothing is for sale there.
class AppChargePurchaseFlow : public IAppChargeCatalog, public IAppChargeCheckout, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    Engine::Task<ProductsData> GetOffersAsync() override;
    Engine::Task<> RefreshOffersAsync() override;
    Engine::Task<bool> PurchaseAsync(std::string offerId, std::string placement, Engine::CancellationToken token) override;

private:
    Engine::Task<Velmora::AdditionalPayment::CheckoutData> OpenCheckoutAsync(std::string offerId,
                                                                             Engine::CancellationToken token);

    AppChargeFeatureSwitch& m_featureSwitch = Get();
    AppChargeAvailabilityService& m_availability = Get();
    AppChargeOffersProvider& m_offers = Get();
    AppChargePendingCheckout& m_pendingCheckout = Get();
    AppChargeReconciler& m_reconciler = Get();
    Velmora::AdditionalPayment::IAdditionalPaymentService& m_payments = Get();
    Velmora::Logging::IGlobalLogger& m_logger = Get();
};

class AppChargeOfferPriceLoader : public IAppChargeOfferPriceLoader, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    Engine::Task<std::optional<AppChargeOfferPrice>> LoadAsync(std::string offerId,
                                                               Engine::CancellationToken token) override;

private:
    IAppChargeCatalog& m_catalog = Get();
    const InternetReachability::IInternetReachabilityProvider& m_internet = Get();
    Engine::Frame& m_frame = Get();
    Velmora::Logging::IGlobalLogger& m_logger = Get();
};

}
