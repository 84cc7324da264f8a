#include "Game/Services/Foundation/Configuration/Sections/Economy.h"
#include "Game/Services/Trade/WebShop/Orders/AppChargePurchaseFlow.h"
#include "Game/Testers/Catalogues/Catalogues.h"
#include "Modules/StoreCountry/StoreCountryResolver.h"

namespace Game::Testers {

using namespace Services::WebShop;
using Engine::Task;
using Velmora::AdditionalPayment::IAdditionalPaymentService;
using Velmora::AdditionalPayment::OrdersData;

namespace {

constexpr const char* LogTag = "[AppChargeCheats]";

template <Task<> (*Work)(Tester&)>
void Start(Tester& t) {
    t.Start(Work(t));
}

Task<> ResolveCountry(Tester& t) {
    const auto found = co_await t.Get<Velmora::StoreCountry::StoreCountryResolver>().ResolveAsync();
    t.Log("{0} country={1}, source={2}, status={3}", LogTag, found.country, found.source, found.status);
}

Task<> LogOffers(Tester& t) {
    const auto found = co_await t.Get<IAppChargeCatalog>().GetOffersAsync();
    t.Log("{0} offers status={1}, count={2}", LogTag, found.status, found.offers.size());
    for (const auto& offer : found.offers) {
        t.Log("{0}   offerId={1}, price={2} {3}", LogTag, offer.offerId, offer.price, offer.currencyCode);
    }
}

Task<> Checkout(Tester& t) {
    const auto& products = t.Get<Services::Configuration::AppChargePaymentConfig>().products;
    const std::string offerId = products.empty() ? "" : products.front().appChargeOfferId;
    if (offerId.empty()) {
        t.Log("[AppChargeCheats] checkout skipped: no products in AppChargePaymentConfig");
        co_return;
    }
    const bool isOpen = co_await t.Get<IAppChargeCheckout>().PurchaseAsync(offerId, "cheat");
    t.Log("{0} checkout offerId={1}, opened={2}", LogTag, offerId, isOpen);
}

Task<> LogCompleted(Tester& t) {
    const OrdersData found = co_await t.Get<IAdditionalPaymentService>().CompletedTransactionAsync();
    t.Log("{0} completed status={1}, count={2}", LogTag, found.status, found.orders.size());
}

Task<> LogNonCompleted(Tester& t) {
    const OrdersData found = co_await t.Get<IAdditionalPaymentService>().NonCompletedTransactionAsync();
    t.Log("{0} non-completed status={1}, count={2}", LogTag, found.status, found.orders.size());
}

Task<> Reconcile(Tester& t) {
    return t.Get<AppChargeReconciler>().ReconcileAsync(AppChargeReconcileMode::WithRewardScreens);
}

constexpr Cheat AppCharge[] = {
    {"Country Store", Start<ResolveCountry>},
    {"GetAllOffers", Start<LogOffers>},
    {"AppCharge Checkout", Start<Checkout>},
    {"Complete", Start<LogCompleted>},
    {"NonComplete", Start<LogNonCompleted>},
    {"Reconcile", Start<Reconcile>},
    {"Force Country US (debug)",
     [](Tester& t) {
         AppChargeDebugCountryOverride::SetCountry("US");
         t.Log("[AppChargeCheats] debug country override set to US");
     }},
    {"Reset Country Override",
     [](Tester& t) {
         AppChargeDebugCountryOverride::SetCountry("");
         t.Log("[AppChargeCheats] debug country override cleared, real store country resolver in effect");
     }},
};

}

CheatCatalog AppChargeCheats() { return {CheatGroup::AppCharge, AppCharge}; }

}
