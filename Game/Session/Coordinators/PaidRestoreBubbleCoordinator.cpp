#include "Game/Session/Coordinators/PaidRestoreBubbleCoordinator.h"

#include "Engine/Input/TouchInput.h"
#include "Game/Services/Content/Levels/LevelFlowEvents.h"
#include "Game/Services/Interface/LayerCommunication/Events.h"
#include "Game/Services/Interface/LiveOps/IWinStreakService.h"
#include "Game/Services/Interface/Windows/Payloads.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Game/Services/Player/Economy/CoinAwardService.h"
#include "Game/Services/Player/Lives/ILivesService.h"
#include "Game/Session/LevelStartService.h"
#include "Game/Session/LogFailure.h"
#include "Modules/Layers/LayerCommunicatorService.h"
#include "Modules/Windows/IWindowsVariantResolver.h"
#include "Modules/Windows/StateWindows.h"

namespace Game::Session::Coordinators {

using namespace Services::LayerCommunication;
using namespace Services::Windows;
using Velmora::Layers::LayerCommunicatorService;

PaidRestoreBubbleCoordinator::PaidRestoreBubbleCoordinator(Engine::Container& services,
                                                           const Core::CoreGameplayController& rules,
                                                           Board::StockContainer& stock, Board::GameplaySignals& signals,
                                                           IGameWindowView& window)
    : ServiceUser(services), m_rules(rules), m_window(window), m_stock(stock), m_view(stock.restoreStockView.Get()),
      m_bubble(services, m_view ? m_view->restartBubbleView.Get() : nullptr), m_work(Get<Engine::Frame>().Errors()) {
    const auto keep = [this](Engine::Subscription subscription) { m_subscriptions.push_back(std::move(subscription)); };
    keep(signals.onRestoreStockUndone.Subscribe([this] { m_restores.RefundRestore(); }));
    keep(Get<Game::Services::Economy::CoinAwardService>().Balance().Subscribe([this](int32_t) { m_bubble.CheckCoins(); }));
    Run(WatchStock(signals));
    if (!m_view) return;
    keep(stock.onRestoreStockShown.Subscribe([this] { OnRestoreStockShown(); }));
    keep(m_view->restoreCardHandler->clicked.Subscribe([this] { OnRestoreCardClicked(); }));
    if (const auto* bubble = m_view->restartBubbleView.Get()) {
        keep(bubble->restartHandler->clicked.Subscribe([this] { Run(OnBubbleClicked()); }));
    }
    if (stock.IsShowingRestore()) OnRestoreStockShown();
}

void PaidRestoreBubbleCoordinator::Run(Engine::Task<> work) {
    m_work.Run(LogFailure(Get<Velmora::Logging::IGlobalLogger>(), "Unhandled exception in PaidRestoreBubbleCoordinator",
                          std::move(work)));
}

Engine::Task<> PaidRestoreBubbleCoordinator::WatchStock(Board::GameplaySignals& signals) {
    co_await Get<Engine::Frame>().Seconds(BubbleEvaluateDelay);
    m_subscriptions.push_back(
        signals.onlyRestoreStockAvailable.Subscribe([this](bool isOnly) { m_bubble.OnStuckStateDetected(isOnly); }));
}

void PaidRestoreBubbleCoordinator::OnRestoreStockShown() {
    m_view->UpdateButtonDisplay(m_restores.IsFeatureEnabled(), m_restores.IsFreeRestoreAvailable(),
                                m_restores.CurrentRestoreCost());
    if (!m_restores.IsFeatureEnabled() || m_restores.IsFreeRestoreAvailable()) return;
    const bool isFirstPaid = m_restores.PaidRestoreCount() == 1;
    if (isFirstPaid) m_window.SetDescriptionText("Stock/Price");
}

void PaidRestoreBubbleCoordinator::OnRestoreCardClicked() {
    if (WarnsOfLastMove()) {
        Get<Engine::TouchInput>().ShowNews();
        return m_view->UnlockClick();
    }
    if (m_restores.IsFeatureEnabled()) {
        m_analytics.SendScreenActionEvent("gamescreen", "gamescreen", "restore_stock_click",
                                          {{"paid_restore_enabled", true},
                                           {"restore_iteration", m_restores.PaidRestoreCount() + 1},
                                           {"restore_price", m_restores.CurrentRestoreCost()}});
        if (!m_restores.TryPurchaseRestore()) {
            Get<LayerCommunicatorService>().Send(ShopRequestedEvent{"paid_restore_stock"});
            m_view->UnlockClick();
            return;
        }
        m_bubble.OnRestoreStockPurchased();
    }
    m_stock.InvokeClick();
}

bool PaidRestoreBubbleCoordinator::WarnsOfLastMove() {
    const bool isPaid = m_restores.IsFeatureEnabled() && !m_restores.IsFreeRestoreAvailable();
    m_hasWarned = isPaid && m_rules.CurrentStepsCount() == 1 && !m_hasWarned;
    if (m_hasWarned) m_window.SetDescriptionText("Stock/LastMove");
    return m_hasWarned;
}

Engine::Task<> PaidRestoreBubbleCoordinator::OnBubbleClicked() {
    using namespace Game::Services;
    auto& layers = Get<LayerCommunicatorService>();
    auto& windows = Get<Velmora::Windows::StateWindows>();
    auto& variants = Get<Velmora::Windows::IWindowsVariantResolver>();
    m_analytics.SendScreenActionEvent("gamescreen", "gamescreen", "restore_stock_restart");
    const auto start = co_await Get<LevelStartService>().CanStartLevelAsync("gamescreen");
    if (start.result == LevelStartResult::FailNotEnoughLife) {
        m_bubble.Dismiss();
        co_await windows.ShowAsync(
            variants.Resolve(GameWindowsNames::NeedMoreLivesPopup),
            NeedMoreLivesPopupPayload{.transferOnMainMenuAfterCloseClicked = true, .calledInGame = true});
    }
    if (!start.IsSuccess()) co_return;

    m_bubble.Dismiss();
    layers.Send(UpdateHoodStateEvent{InvokeSource::GameScreen});
    const auto* lives = Services().Try<Lives::ILivesService>();
    if (!lives || !lives->IsEnable() || lives->HasInfinityLives()) {
        layers.Send(Levels::GameplayUIStateEvent{Levels::GameplayState::TryAgain, Levels::TriggerSource::PaidRestoreStock});
        co_return;
    }
    const auto* streak = Services().Try<LiveOps::IWinStreakService>();
    const bool losesStreak = streak && streak->ShouldPreventStreakLoss();
    co_await windows.ShowAsync(variants.Resolve(GameWindowsNames::LevelRestartConfirmationPopup),
                               LevelRestartConfirmationPayload{losesStreak ? LevelRestartConfirmationStartState::WinStreak
                                                                           : LevelRestartConfirmationStartState::LifeLost});
}

}
