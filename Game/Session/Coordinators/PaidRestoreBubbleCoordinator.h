#pragma once

#include "Game/Board/GameplaySignals.h"
#include "Game/Board/Table/StockContainer.h"
#include "Game/Services/Connections/Analytics/Senders/GameplayScreenAnalytics.h"
#include "Game/Services/Interface/Windows/Contracts/IGameWindowView.h"
#include "Game/Session/Coordinators/RestartBubbleController.h"

namespace Game::Session::Coordinators {

// When the stock is empty, a card in its place turns it over. From the second time on that costs coins, and an undo gives them
// back.
class PaidRestoreBubbleCoordinator : Engine::ServiceUser {
public:
    PaidRestoreBubbleCoordinator(Engine::Container& services, Board::StockContainer& stock, Board::GameplaySignals& signals,
                                 Services::Windows::IGameWindowView& window);

    // The player comes back to the level.
    void OnGameplayResumed() { m_bubble.CheckCoins(); }
    void OnLevelLost() { m_bubble.Dismiss(); }

private:
    void OnRestoreStockShown();
    void OnRestoreCardClicked();
    Engine::Task<> WatchStock(Board::GameplaySignals& signals);
    Engine::Task<> OnBubbleClicked();

    // Whoever taps through the stock does not buy the next one by the way.
    static constexpr double SecondsToSeeThePrice = 1;
    // The level is dealt first.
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
