#pragma once

#include <functional>

#include "Engine/Composition/ServiceTasks.h"
#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Connections/Analytics/Senders/LoadingScreenAnalytics.h"
#include "Game/Services/Foundation/InternetReachability/OnlineActionHandler.h"
#include "Game/Services/Interface/Popups/LoaderWithSpinnerPopupService.h"
#include "Game/Services/Trade/Purchases/IPurchaseOrchestrator.h"

namespace Game::Services::Purchases {

struct ConnectionCheck {
    bool isBeforeSpinner = false;
    std::string placement = {};        // placement of the "no connection" popup; by default that of the purchase
    std::function<void()> retry = {};  // called when the player retries; by default the purchase starts again
};

// Buys a product after a tap on its price, and shows a spinner until there is a result. The product's
// IPurchaseRewardProcessor gives the rewards, and IPurchaseOrchestrator reports the result.
class PurchaseFlow : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    // Returns true if the platform's store has sold the product. Also returns true if the web shop's checkout page was
    // opened, or if the player closed the window that asks where to pay. The player has not paid yet in these cases.
    // IPurchaseOrchestrator::OnPurchaseCompleted reports a later payment.
    //
    // If `provider` is set ("native" or "appcharge"), the player is not asked where to pay. The purchase continues even
    // if the task is cancelled.
    Engine::Task<bool> BuyAsync(std::string productId, std::string placement, std::string provider = {},
                                ConnectionCheck check = {});
    void Start(std::string productId, std::string placement, std::string provider = {}, ConnectionCheck check = {});

private:
    Engine::Task<bool> Buy(std::string productId, std::string placement, std::string provider, ConnectionCheck check);
    Engine::Task<bool> BuyBehindSpinner(std::string productId, std::string placement, std::string provider,
                                        ConnectionCheck check);
    // Writes the player's save before the payment. The save contains the offer that the player saw (see
    // IPurchaseRewardProcessor::OnPurchaseStarted), because the order may arrive after the game was killed.
    Engine::Task<bool> TrySaveAsync();
    Engine::Task<bool> IsOnline(std::string productId, std::string placement, std::string provider, ConnectionCheck check);

    IPurchaseOrchestrator& m_orchestrator = Get();
    InternetReachability::OnlineActionHandler& m_onlineActions = Get();
    Popups::LoaderWithSpinnerPopupService& m_spinner = Get();
    Analytics::LoadingScreenAnalytics& m_analytics = Get();
    Engine::ServiceTasks m_buying{Services()};
};

}
