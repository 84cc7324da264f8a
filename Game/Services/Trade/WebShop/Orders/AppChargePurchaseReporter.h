#pragma once

#include "Game/Services/Trade/Purchases/IAlternativePaymentProvider.h"
#include "Game/Services/Trade/ShopAnalytics/ShopAnalyticsService.h"
#include "Game/Services/Trade/WebShop/AppChargeOffers.h"
#include "Game/Services/Trade/WebShop/Orders/AppChargePendingCheckout.h"

namespace Game::Services::WebShop::inline Orders {

// The placement that analytics events name for purchases in the web shop.
inline constexpr const char* GrantPlacement = "appcharge_web";

// Reports the results of web shop payments to analytics and to the rest of the game.
class AppChargePurchaseReporter : Engine::ServiceUser {
public:
    explicit AppChargePurchaseReporter(Engine::Container& services)
        : ServiceUser(services), m_reporting(Get<Engine::Frame>().Errors()) {}

    // If `rewards` is empty, no reward screen is shown. `offer` may be null.
    void ReportCompleted(const std::string& productId, const std::string& transactionId, const std::string& orderId,
                         const ProductData* offer, std::vector<Rewards::GameRewardEntry> rewards);
    // If `offer` has no id, reports the offer of the pending checkout instead.
    void ReportFailed(ProductData offer);

private:
    ShopAnalytics::IAppChargePurchaseAnalytics& m_analytics = Get();
    Purchases::IAlternativePurchaseCompletionSignal& m_completion = Get();
    Engine::TaskScope m_reporting;
};

}
