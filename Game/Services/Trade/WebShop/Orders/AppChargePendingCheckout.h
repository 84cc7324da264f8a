#pragma once

#include "Engine/Frame/Frame.h"
#include "Game/Services/Foundation/Storage/PlayerPrefsStorage.h"
#include "Game/Services/Foundation/Time/IServerTimeProvider.h"
#include "Game/Services/Trade/WebShop/AppChargePolicy.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Services::WebShop::inline Orders {

struct AppChargePendingCheckoutSnapshot {
    int32_t version = 0;
    std::string offerId;
    int64_t checkoutId = 0;
    int64_t openedAtCentiseconds = 0;  // since 1970
    bool serverAcknowledged = false;   // the web shop has the order and waits for the money
    RECORD(AppChargePendingCheckoutSnapshot);
};

// Remembers the checkout page that was opened last, also across restarts, until its result is known or a timeout has
// passed.
class AppChargePendingCheckout : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    const AppChargePendingCheckoutSnapshot* Pending();
    bool HasPending() { return Pending() != nullptr; }
    bool ServerAcknowledged() { return HasPending() && m_pending->serverAcknowledged; }
    // Whether the page has reported a successful payment.
    bool CheckoutSucceeded() const { return m_hasSucceeded; }
    // The offer of the last checkout with a known result. Empty again when the next checkout page opens.
    const std::string& ResolvedOfferId() const { return m_resolvedOfferId; }

    void MarkOpened(const std::string& offerId, int64_t checkoutId);
    void MarkPaymentSucceeded() { m_hasSucceeded = true; }
    void MarkServerAcknowledged();
    void Clear();

private:
    static constexpr const char* LogKey = "AC | AppChargePendingCheckout";

    void Load();
    void Drop();
    bool HasExpired() const;

    Storage::PlayerPrefsStorage& m_preferences = Get();
    const Time::IServerTimeProvider& m_time = Get();
    const AppChargePolicyProvider& m_policy = Get();
    Velmora::Logging::IGlobalLogger& m_logger = Get();
    std::optional<AppChargePendingCheckoutSnapshot> m_pending;
    bool m_isLoaded = false;
    bool m_hasSucceeded = false;
    std::string m_resolvedOfferId;
};

}
