#include "Game/Services/Trade/ShopAnalytics/ShopAnalyticsService.h"

#include "Game/Services/Foundation/InternetReachability/IInternetReachabilityProvider.h"
#include "Game/Services/Trade/Purchases/IPaymentChoiceAvailability.h"
#include "Game/Services/Trade/Purchases/Orders/ProductIds.h"

namespace Game::Services::ShopAnalytics {

using namespace Analytics;
using namespace Analytics::AnalyticsParams;
using Purchases::StoreProduct;
using Velmora::Analytics::EventValue;

// ---- The events

ProductAnalyticsProperties StoreAnalytics::Describe(const std::string& productId) const {
    return {Get<StorePropertiesProvider>().Describe(productId), Properties().GetLevelOrder()};
}

void StoreAnalytics::SendStoreOpen(const std::string& placement) {
    Send(EventParams("iap_store_open", {{Placement, placement}, {LevelOrder, Properties().GetLevelOrder()}}));
}

void StoreAnalytics::SendStoreClose(const std::string& placement) {
    Send(EventParams("iap_store_close", {{Placement, placement}, {LevelOrder, Properties().GetLevelOrder()}}));
}

EventParams StoreAnalytics::Begin(std::string_view eventName, const ProductAnalyticsProperties& product,
                                  const std::string& placement, const std::string& paymentProcessor) const {
    return EventParams(eventName,
                       {{Placement, placement},
                        {LevelOrder, product.levelOrder},
                        {Section, product.section},
                        {ContentName, product.name},
                        {ContentId, product.contentId},
                        {Content, product.content},
                        {StoreCurrency, "USD"},
                        {StoreRevenue, Get<StorePriceProvider>().GetUsdPrice(product.contentId, paymentProcessor)},
                        {AfCurrency, product.currency},
                        {AfRevenue, product.revenue}});
}

void StoreAnalytics::SendIapClick(const ProductAnalyticsProperties& product, const std::string& placement,
                                  const std::string& paymentProcessor) {
    Send(Begin("iap_buy_click", product, placement, paymentProcessor).AddIfKnown(PaymentProcessor, paymentProcessor));
}

void StoreAnalytics::SendIapChoice(const ProductAnalyticsProperties& product, const std::string& placement) {
    Send(Begin("iap_buy_choice", product, placement, {}));
}

void StoreAnalytics::SendIapComplete(const ProductAnalyticsProperties& product, const std::string& placement,
                                     const std::string& transactionId, const std::string& paymentProcessor,
                                     const std::string& processorTransactionId) {
    if (!m_sent.TryRegister("iap_buy_complete", transactionId)) return;
    Send(Begin("iap_buy_complete", product, placement, paymentProcessor)
             .Add(TransactionId, transactionId)
             .AddIfKnown(PaymentProcessor, paymentProcessor)
             .AddIfKnown(ProcessorTransactionId, processorTransactionId));
}

void StoreAnalytics::SendIapFail(const ProductAnalyticsProperties& product, const std::string& placement,
                                 const std::string& reason, const std::string& paymentProcessor) {
    Send(Begin("iap_buy_fail", product, placement, paymentProcessor)
             .Add(FailLog, reason)
             .AddIfKnown(PaymentProcessor, paymentProcessor));
}

void StoreAnalytics::SendAfPurchase(const AfPurchase& purchase) {
    if (!m_sent.TryRegister("af_purchase", purchase.transactionId)) return;
    EventParams event("af_purchase", {{AfCurrency, purchase.currency},
                                      {AfRevenue, purchase.revenue},
                                      {AfQuantity, 1},
                                      {ContentId, purchase.contentId},
                                      {TransactionId, purchase.transactionId}});
    event.AddIfKnown(PaymentProcessor, purchase.paymentProcessor)
        .AddIfKnown(ProcessorTransactionId, purchase.processorTransactionId)
        .AddIfKnown(VerificationStatus, purchase.verificationStatus);
    if (purchase.paymentProcessor == PaymentProcessorIds::AppCharge) event.Add(SubEvent, "af_web_revenue");
    Send(event, AnalyticsType::Appsflyer | AnalyticsType::InHouse);
}

// "fb_purchase" only identifies the event in the saved list of sent events. The event itself has another name.
void StoreAnalytics::SendFbPurchase(const StoreProduct& product, const std::string& transactionId) {
    if (!m_sent.TryRegister("fb_purchase", transactionId)) return;
    Send(EventParams("fb_mobile_purchase", {{"fb_num_items", 1},
                                            {"fb_currency", product.isoCurrencyCode},
                                            {"fb_content_type", "product"},
                                            {"fb_content_id", product.id},
                                            {"value", product.localizedPrice}}),
         AnalyticsType::Facebook);
}

void StoreAnalytics::SendRestoreClick(const std::string& paymentProcessor) {
    Send(EventParams("restore_purchase").AddIfKnown(PaymentProcessor, paymentProcessor));
}

void StoreAnalytics::SendRestoreFinished(bool status, const std::string& paymentProcessor) {
    Send(EventParams("restore_purchase_popup", {{Status, status}}).AddIfKnown(PaymentProcessor, paymentProcessor));
}

// ---- The platform's store

ProductAnalyticsProperties ShopAnalyticsService::Describe(const StoreProduct& product) const {
    ProductAnalyticsProperties properties = m_store.Describe(product.id);
    properties.currency = product.isoCurrencyCode;
    properties.revenue = product.localizedPrice.ToText();
    return properties;
}

ProductAnalyticsProperties ShopAnalyticsService::Describe(const std::string& productId) const {
    const auto* product = Get<Purchases::IAPPurchaseService>().GetProduct(productId);
    return Describe(product ? *product : StoreProduct{.id = Purchases::GetFullProductId(productId)});
}

void ShopAnalyticsService::TrackAfPurchase(const StoreProduct& product, const std::string& transactionId) {
    m_store.SendAfPurchase({.currency = product.isoCurrencyCode,
                            .revenue = EventValue(product.localizedPrice.ToDouble()).ToText(),
                            .contentId = product.id,
                            .transactionId = transactionId,
                            .paymentProcessor = PaymentProcessorIds::Native,
                            .processorTransactionId = transactionId,
                            .verificationStatus = VerificationStatuses::NotChecked});
}

void ShopAnalyticsService::TrackFbPurchase(const StoreProduct& product, const std::string& transactionId) {
    m_store.SendFbPurchase(product, transactionId);
}

void ShopAnalyticsService::TrackIapPurchased(const StoreProduct& product, const std::string& placement,
                                             const std::string& transactionId) {
    m_store.SendIapComplete(Describe(product), placement, transactionId, PaymentProcessorIds::Native, transactionId);
}

void ShopAnalyticsService::TrackIapPurchasedFailed(const StoreProduct& product, const std::string& placement,
                                                   const std::string& reason) {
    const bool isOnline = Get<InternetReachability::IInternetReachabilityProvider>().IsReachable();
    m_store.SendIapFail(Describe(product), placement, isOnline ? reason : "NoInternet", PaymentProcessorIds::Native);
}

void ShopAnalyticsService::TrackPurchaseIntent(const std::string& productId, const std::string& placement) {
    if (Get<Purchases::IPaymentChoiceAvailability>().WillShowPaymentChoice(productId)) {
        TrackIapChoice(productId, placement);
    } else {
        TrackIapClick(productId, placement, PaymentProcessorIds::Native);
    }
}

void ShopAnalyticsService::TrackIapChoice(const std::string& productId, const std::string& placement) {
    m_store.SendIapChoice(Describe(productId), placement);
}

void ShopAnalyticsService::TrackIapClick(const std::string& productId, const std::string& placement,
                                         const std::string& paymentProcessor) {
    m_store.SendIapClick(Describe(productId), placement, paymentProcessor);
}

// ---- The web shop

ProductAnalyticsProperties AppChargePurchaseAnalytics::BuildProperties(const std::string& productId,
                                                                       const std::string& currencyCode,
                                                                       std::optional<float> price) const {
    ProductAnalyticsProperties properties = m_store.Describe(productId);
    properties.currency = currencyCode;
    properties.revenue = price ? EventValue(*price).ToText() : "0";
    return properties;
}

void AppChargePurchaseAnalytics::TrackPurchaseCompleted(const std::string& productId, const std::string& placement,
                                                        const std::string& transactionId,
                                                        const std::string& processorOrderId, const std::string& currencyCode,
                                                        std::optional<float> price) {
    const auto properties = BuildProperties(productId, currencyCode, price);
    m_store.SendIapComplete(properties, placement, transactionId, PaymentProcessorIds::AppCharge, processorOrderId);
    m_store.SendAfPurchase({.currency = properties.currency,
                            .revenue = properties.revenue,
                            .contentId = productId,
                            .transactionId = transactionId,
                            .paymentProcessor = PaymentProcessorIds::AppCharge,
                            .processorTransactionId = processorOrderId,
                            .verificationStatus = VerificationStatuses::ServerVerified});
}

void AppChargePurchaseAnalytics::TrackPurchaseFailed(const std::string& productId, const std::string& placement,
                                                     const std::string& failReason, const std::string& currencyCode,
                                                     std::optional<float> price) {
    m_store.SendIapFail(BuildProperties(productId, currencyCode, price), placement, failReason,
                        PaymentProcessorIds::AppCharge);
}

}
