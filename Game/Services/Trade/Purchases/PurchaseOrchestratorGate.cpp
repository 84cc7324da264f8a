#include "Game/Services/Trade/Purchases/PurchaseOrchestratorGate.h"

#include "Engine/Tasks/Together.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Services::Purchases {

using Engine::Task;

static constexpr double RewardScreenTimeoutSeconds = 30;

PurchaseOrchestratorGate::PurchaseOrchestratorGate(Engine::Container& services, IPurchaseOrchestrator& store)
    : ServiceUser(services), m_store(store), m_screens(Services()) {
    const auto announce = [this](const std::string& productId, bool isBought) {
        const auto report = [this](const std::exception_ptr& error) { Get<Engine::Frame>().Errors().Report(error); };
        OnPurchaseCompleted.FireToAll(report, productId, isBought);
    };
    m_soldByStore = m_store.OnPurchaseCompleted.Subscribe(announce);
    m_soldByOthers = m_alternatives.Completed.Subscribe(announce);
    m_alternatives.SetRewardScreenHandler([this](std::string productId, std::vector<Rewards::GameRewardEntry> rewards) {
        return ShowAlternativeRewardScreenAsync(std::move(productId), std::move(rewards));
    });
}

Task<bool> PurchaseOrchestratorGate::PurchaseItem(std::string productId, std::string placement,
                                                  std::string forcedProviderId) {
    if (!forcedProviderId.empty() && forcedProviderId != NativeProviderId) {
        co_return co_await PurchaseWithForcedProviderAsync(productId, placement, forcedProviderId);
    }
    if (forcedProviderId.empty()) {
        for (auto* provider : Services().All<IAlternativePaymentProvider>()) {
            if (!co_await provider->CanHandleAsync(productId)) continue;
            if (co_await TryHandleWithSpinnerSuspendedAsync(*provider, productId, placement)) co_return true;
            break;
        }
    }
    co_return co_await m_store.PurchaseItem(productId, placement);
}

Task<bool> PurchaseOrchestratorGate::PurchaseWithForcedProviderAsync(std::string productId, std::string placement,
                                                                     std::string providerId) {
    for (auto* provider : Services().All<IAlternativePaymentProvider>()) {
        if (provider->ProviderId() != providerId) continue;
        co_return co_await provider->CanHandleAsync(productId) &&
            co_await provider->PurchaseDirectlyAsync(productId, placement);
    }
    co_return false;
}

Task<bool> PurchaseOrchestratorGate::TryHandleWithSpinnerSuspendedAsync(IAlternativePaymentProvider& provider,
                                                                        std::string productId, std::string placement) {
    auto& spinner = Get<Popups::LoaderWithSpinnerPopupService>();
    co_await spinner.CloseAsync();
    auto handling = provider.TryHandleAsync(std::move(productId), std::move(placement));
    co_await handling.Settled();
    if (handling.Error() || handling.Status() != Engine::TaskStatus::Succeeded) {
        co_await spinner.ShowAsync();
        co_return handling.Take();
    }
    const bool isHandled = handling.Take();
    if (!isHandled) co_await spinner.ShowAsync();
    co_return isHandled;
}

Task<> PurchaseOrchestratorGate::ShowAlternativeRewardScreenAsync(std::string productId,
                                                                  std::vector<Rewards::GameRewardEntry> rewards) {
    auto& screen = Get<IRewardsCompleteFlow>();
    auto& logger = Get<Velmora::Logging::IGlobalLogger>();
    if (screen.IsOpened() && !co_await CompletesBeforeTimeoutAsync(screen.WaitForCloseAsync())) {
        logger.Warning(
            "IAP | {0} | Previous rewards screen did not close in time, skipping the screen for productId '{1}', "
            "rewards are already granted",
            LogKey, productId);
    } else if (!co_await CompletesBeforeTimeoutAsync(screen.ShowAsync(productId, std::move(rewards)))) {
        logger.Warning(
            "IAP | {0} | Rewards screen for productId '{1}' did not close in time, dropping the wait, rewards are "
            "already granted",
            LogKey, productId);
    }
}

Task<bool> PurchaseOrchestratorGate::CompletesBeforeTimeoutAsync(Task<> task) {
    Task<> shown = m_screens.Join(std::move(task));
    Task<> timeout = [](Engine::Frame& frame) -> Task<> {
        co_await frame.Seconds(RewardScreenTimeoutSeconds);
    }(Get<Engine::Frame>());
    co_return co_await Engine::FirstOf(shown, timeout) == 0;
}

}
