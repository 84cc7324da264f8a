#include "Game/Services/Trade/WebShop/Orders/AppChargePurchaseFlow.h"

namespace Game::Services::WebShop::inline Orders {

using namespace Velmora::AdditionalPayment;
using Engine::CancellationToken;
using Engine::Task;

static constexpr const char* CheckoutKey = "AC | AppChargeCheckout";
static constexpr const char* PriceKey = "AC | AppChargeOfferPriceLoader";

Task<bool> AppChargePurchaseFlow::PurchaseAsync(std::string offerId, std::string, CancellationToken token) {
    if (offerId.empty()) {
        m_logger.Warning("IAP | {0} | Checkout rejected - empty offerId", CheckoutKey);
        co_return false;
    }
    if (!co_await m_availability.IsAvailableAsync(token)) {
        m_logger.Debug("IAP | {0} | Checkout rejected - AppCharge is not available", CheckoutKey);
        co_return false;
    }
    if (const auto state = m_payments.PaymentInitializationState();
        state != AdditionalPaymentInitializationState::Initialized) {
        m_logger.Warning("IAP | {0} | Checkout rejected - not initialized, state: {1}", CheckoutKey, Engine::NameOf(state));
        co_return false;
    }
    const CheckoutData checkout = co_await OpenCheckoutAsync(offerId, token);
    m_logger.Information("IAP | {0} | Checkout for offerId: '{1}', status: {2}", CheckoutKey, offerId,
                         Engine::NameOf(checkout.status));
    if (checkout.status != CheckoutStatus::Opened) co_return false;
    m_pendingCheckout.MarkOpened(offerId, checkout.id);
    Get<AppChargeRewardGranter>().StartPaying(checkout.id, offerId);
    m_reconciler.AllowConfirmationCascade();
    co_return true;
}

Task<CheckoutData> AppChargePurchaseFlow::OpenCheckoutAsync(std::string offerId, CancellationToken token) {
    try {
        PurchaseInfo info{co_await Get<Device::FirebaseAnalyticsInstanceIdProvider>().GetIdAsync(token)};
        if (info.firebaseId.empty()) {
            m_logger.Warning("IAP | {0} | Checkout for offerId '{1}' is requested without firebase id", CheckoutKey,
                             offerId);
        }
        co_return co_await m_payments.PurchaseAsync(offerId, std::move(info), token);
    } catch (const std::exception& error) {
        m_logger.Error(error, "IAP | {0} | Checkout request for offerId '{1}' threw an exception", CheckoutKey, offerId);
        co_return CheckoutData();
    }
}

Task<std::optional<AppChargeOfferPrice>> AppChargeOfferPriceLoader::LoadAsync(std::string offerId, CancellationToken token) {
    static constexpr int Attempts = 2;
    static constexpr double RetryDelaySeconds = 2;
    try {
        for (int attempt = 1;; ++attempt) {
            const ProductsData products = co_await m_catalog.GetOffersAsync();
            token.ThrowIfCancelled();
            if (const ProductData* offer = products.FindOffer(offerId)) {
                co_return AppChargeOfferPrice{offer->price, offer->currencyCode};
            }
            if (products.status == DataStatus::Success) {
                m_logger.Warning(
                    "IAP | {0} | OfferId '{1}' is not in the offers list of {2} item(s) - the list is "
                    "authoritative, no retry",
                    PriceKey, offerId, products.offers.size());
                co_return std::nullopt;
            }
            m_logger.Warning("IAP | {0} | OfferId '{1}' not among {2} offer(s) (status {3}), attempt {4}/{5}", PriceKey,
                             offerId, products.offers.size(), Engine::NameOf(products.status), attempt, Attempts);
            if (attempt == Attempts) co_return std::nullopt;
            co_await m_frame.Until([this] { return m_internet.IsReachable(); }, token);
            co_await m_frame.Seconds(RetryDelaySeconds, token, Engine::TimeKind::Unscaled);
        }
    } catch (const Engine::Cancelled&) {
        co_return std::nullopt;
    }
}

}
