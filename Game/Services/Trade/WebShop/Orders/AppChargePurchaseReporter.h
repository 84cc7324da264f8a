#pragma once

#include "Game/Services/Trade/Purchases/IAlternativePaymentProvider.h"
#include "Game/Services/Trade/ShopAnalytics/ShopAnalyticsService.h"
#include "Game/Services/Trade/WebShop/AppChargeOffers.h"
#include "Game/Services/Trade/WebShop/Orders/AppChargePendingCheckout.h"

namespace Game::Services::WebShop::inline Orders {

inline constexpr const char* GrantPlacement = "appcharge_web";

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
