#pragma once

#include <vector>

#include "Engine/Composition/ServiceUser.h"
#include "Modules/Lifecycle/ApplicationEventsInvoker.h"

namespace Game::Services::ShopAnalytics {

// Sees to it that each purchase is told once, however often the store tells of it, also after a restart.
class PurchaseEventDeduplicator : public Velmora::Lifecycle::IApplicationEventsListener, Engine::ServiceUser {
public:
    static constexpr const char* ReportedTransactionsKey = "analytics_reported_purchase_tx";
    static constexpr size_t MaxTrackedTransactions = 128;

    using ServiceUser::ServiceUser;
    void Initialize();

    // Whether the event may be sent. What has no transaction may.
    bool TryRegister(const std::string& eventName, const std::string& transactionId);

    Engine::Task<> OnPause(bool isPaused) override;
    Engine::Task<> OnFocus(bool hasFocus) override;

private:
    void SetInBackground(bool isInBackground);

    bool m_isInBackground = false;
    std::vector<std::string> m_cached;  // what happened meanwhile
    Engine::Subscription m_listening;
};

}
