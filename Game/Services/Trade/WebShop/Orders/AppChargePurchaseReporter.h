#pragma once

#include "Game/Services/Trade/Purchases/IAlternativePaymentProvider.h"
#include "Game/Services/Trade/ShopAnalytics/ShopAnalyticsService.h"
#include "Game/Services/Trade/WebShop/AppChargeOffers.h"
#include "Game/Services/Trade/WebShop/Orders/AppChargePendingCheckout.h"

namespace Game::Services::WebShop::inline Orders {

// Where all that is paid for in the web shop comes from.
inline constexpr const char* GrantPlacement = "appcharge_web";

// Tells everybody how payments in the web shop went.
class AppChargePurchaseReporter : Engine::ServiceUser {
public:
    explicit AppChargePurchaseReporter(Engine::Container& services)
        : ServiceUser(services), m_reporting(Get<Engine::Frame>().Errors()) {}

    // Without rewards, no screen shows them. `offer` may be null.
    void ReportCompleted(const std::string& productId, const std::string& transactionId, const std::string& orderId,
                         const ProductData* offer, std::vector<Rewards::GameRewardEntry> rewards);
    // The page may not know what it was for; then it is the one that was opened last.
    void ReportFailed(ProductData offer);

private:
    ShopAnalytics::IAppChargePurchaseAnalytics& m_analytics = Get();
    Purchases::IAlternativePurchaseCompletionSignal& m_completion = Get();
    Engine::TaskScope m_reporting;
};

}
