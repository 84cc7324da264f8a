#pragma once

#include "Game/Services/Connections/Device/FirebaseAnalyticsInstanceIdProvider.h"
#include "Game/Services/Foundation/InternetReachability/IInternetReachabilityProvider.h"
#include "Game/Services/Trade/WebShop/AppChargeOffers.h"
#include "Game/Services/Trade/WebShop/Orders/AppChargeReconciler.h"

namespace Game::Services::WebShop::inline Orders {

class AppChargePurchaseFlow : public IAppChargeCheckout, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    Engine::Task<bool> PurchaseAsync(std::string offerId, std::string placement, Engine::CancellationToken token) override;

private:
    Engine::Task<Velmora::AdditionalPayment::CheckoutData> OpenCheckoutAsync(std::string offerId,
                                                                             Engine::CancellationToken token);

    AppChargeAvailabilityService& m_availability = Get();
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
