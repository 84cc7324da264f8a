#pragma once

#include "Engine/Composition/ServiceTasks.h"
#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Interface/Popups/LoaderWithSpinnerPopupService.h"
#include "Game/Services/Trade/Purchases/Contents/IRewardsCompleteFlow.h"
#include "Game/Services/Trade/Purchases/IAlternativePaymentProvider.h"
#include "Game/Services/Trade/Purchases/IPurchaseOrchestrator.h"

namespace Game::Services::Purchases {

// Selects the seller of a product: an alternative payment provider, if one sells it and the player chooses it, or the
// platform's store.
class PurchaseOrchestratorGate : public IPurchaseOrchestrator, Engine::ServiceUser {
public:
    PurchaseOrchestratorGate(Engine::Container& services, IPurchaseOrchestrator& store);
    ~PurchaseOrchestratorGate() override { m_alternatives.SetRewardScreenHandler(nullptr); }

    void Initialize() override { m_store.Initialize(); }
    Engine::Task<> SyncNoAdsState() override { return m_store.SyncNoAdsState(); }
    Engine::Task<bool> PurchaseItem(std::string productId, std::string placement, std::string forcedProviderId) override;
    Engine::Task<> Restore() override { return m_store.Restore(); }

private:
    static constexpr const char* LogKey = "PurchaseOrchestratorGate";

    Engine::Task<bool> PurchaseWithForcedProviderAsync(std::string productId, std::string placement, std::string providerId);
    Engine::Task<bool> TryHandleWithSpinnerSuspendedAsync(IAlternativePaymentProvider& provider, std::string productId,
                                                          std::string placement);
    Engine::Task<> ShowAlternativeRewardScreenAsync(std::string productId, std::vector<Rewards::GameRewardEntry> rewards);
    Engine::Task<bool> CompletesBeforeTimeoutAsync(Engine::Task<> task);

    IPurchaseOrchestrator& m_store;
    IAlternativePurchaseCompletionSignal& m_alternatives = Get();
    Engine::Subscription m_soldByStore;
    Engine::Subscription m_soldByOthers;
    // The tasks that show reward screens. They continue when CompletesBeforeTimeoutAsync stops waiting for them.
    Engine::ServiceTasks m_screens;
};

}
