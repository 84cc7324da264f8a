#pragma once

#include <functional>

#include "Engine/Composition/ServiceTasks.h"
#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Connections/Analytics/Senders/LoadingScreenAnalytics.h"
#include "Game/Services/Foundation/InternetReachability/OnlineActionHandler.h"
#include "Game/Services/Interface/Popups/LoaderWithSpinnerPopupService.h"
#include "Game/Services/Trade/Purchases/IPurchaseOrchestrator.h"

namespace Game::Services::Purchases {

// How it is found out whether there is a connection: behind the spinner, or before the player sees one.
struct ConnectionCheck {
    bool isBeforeSpinner = false;
    std::string placement = {};        // where the player is told that there is none; that of the purchase if it is empty
    std::function<void()> retry = {};  // what it means to try again, if that is more than the purchase
};

// The way from a tap on a price to the store and back, for all that is sold: the spinner stands until there is an answer, and
// goes whatever comes of it. What was bought is given by its IPurchaseRewardProcessor, and IPurchaseOrchestrator tells of it.
//
//     m_purchases.Start(GetProductId(), placement);
class PurchaseFlow : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    // Whether it was bought. With a `provider` ("native", "appcharge") the player is not asked who shall sell it. Once begun,
    // the purchase goes on even if nobody waits for it.
    Engine::Task<bool> BuyAsync(std::string productId, std::string placement, std::string provider = {},
                                ConnectionCheck check = {});
    // The same for those who don't wait.
    void Start(std::string productId, std::string placement, std::string provider = {}, ConnectionCheck check = {});

private:
    Engine::Task<bool> Buy(std::string productId, std::string placement, std::string provider, ConnectionCheck check);
    Engine::Task<bool> BuyBehindSpinner(std::string productId, std::string placement, std::string provider,
                                        ConnectionCheck check);
    Engine::Task<bool> IsOnline(std::string productId, std::string placement, std::string provider, ConnectionCheck check);

    IPurchaseOrchestrator& m_orchestrator = Get();
    InternetReachability::OnlineActionHandler& m_onlineActions = Get();
    Popups::LoaderWithSpinnerPopupService& m_spinner = Get();
    Analytics::LoadingScreenAnalytics& m_analytics = Get();
    Engine::ServiceTasks m_buying{Services()};
};

}
