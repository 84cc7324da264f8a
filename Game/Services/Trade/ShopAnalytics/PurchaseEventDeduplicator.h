#pragma once

#include <vector>

#include "Engine/Composition/ServiceUser.h"
#include "Modules/Lifecycle/ApplicationEventsInvoker.h"

namespace Game::Services::ShopAnalytics {

// Ensures that each purchase event is sent once, even if the store reports the purchase again after a restart.
class PurchaseEventDeduplicator : public Velmora::Lifecycle::IApplicationEventsListener, Engine::ServiceUser {
public:
    static constexpr const char* ReportedTransactionsKey = "analytics_reported_purchase_tx";
    static constexpr size_t MaxTrackedTransactions = 128;

    using ServiceUser::ServiceUser;
    void Initialize();

    // Returns whether the event may be sent, and remembers it as sent. Events without a transaction id are always sent.
    bool TryRegister(const std::string& eventName, const std::string& transactionId);

    Engine::Task<> OnPause(bool isPaused) override;
    Engine::Task<> OnFocus(bool hasFocus) override;

private:
    void SetInBackground(bool isInBackground);

    bool m_isInBackground = false;
    std::vector<std::string> m_cached;  // events sent while the game is in the background; not yet saved
    Engine::Subscription m_listening;
};

}
