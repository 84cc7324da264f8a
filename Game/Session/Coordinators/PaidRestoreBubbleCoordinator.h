#pragma once

#include "Game/Board/GameplaySignals.h"
#include "Game/Board/Table/StockContainer.h"
#include "Game/Services/Connections/Analytics/Senders/GameplayScreenAnalytics.h"
#include "Game/Services/Interface/Windows/Contracts/IGameWindowView.h"
#include "Game/Session/Coordinators/RestartBubbleController.h"

namespace Game::Session::Coordinators {

// Handles taps on the restore button, which turns the waste into a new stock. The first restore of a level is free.
// Later ones may cost coins, which an undo refunds. If the player is stuck and cannot pay, a speech bubble offers a
// restart.
class PaidRestoreBubbleCoordinator : Engine::ServiceUser {
public:
    PaidRestoreBubbleCoordinator(Engine::Container& services, Board::StockContainer& stock, Board::GameplaySignals& signals,
                                 Services::Windows::IGameWindowView& window);

    // Call this when the player returns to the level from a window or from another application.
    void OnGameplayResumed() { m_bubble.CheckCoins(); }
    void OnLevelLost() { m_bubble.Dismiss(); }

private:
    void OnRestoreStockShown();
    void OnRestoreCardClicked();
    Engine::Task<> WatchStock(Board::GameplaySignals& signals);
    Engine::Task<> OnBubbleClicked();

    // Taps are ignored for this number of seconds after the price has appeared, so that fast taps through the stock do
    // not buy a restore.
    static constexpr double SecondsToSeeThePrice = 1;
    // Seconds until the cards have been dealt. The bubble cannot appear earlier.
    static constexpr double BubbleEvaluateDelay = 0.85;
    Services::Economy::PaidRestoreStockService& m_restores = Get();
    Services::Analytics::GameplayScreenAnalytics& m_analytics = Get();
    Services::Windows::IGameWindowView& m_window;
    Board::StockContainer& m_stock;
    Board::RestoreStockView* m_view;
    RestartBubbleController m_bubble;
    double m_pricedAt = -SecondsToSeeThePrice;
    std::vector<Engine::Subscription> m_subscriptions;
    Engine::TaskScope m_work;
};

}
