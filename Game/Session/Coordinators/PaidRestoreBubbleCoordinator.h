#pragma once

#include "Game/Board/GameplaySignals.h"
#include "Game/Board/Table/StockContainer.h"
#include "Game/Core/Gameplay/CoreGameplayController.h"
#include "Game/Services/Connections/Analytics/Senders/GameplayScreenAnalytics.h"
#include "Game/Services/Interface/Windows/Contracts/IGameWindowView.h"
#include "Game/Session/Coordinators/RestartBubbleController.h"

namespace Game::Session::Coordinators {

// Handles taps on the restore button, which turns the waste into a new stock.
class PaidRestoreBubbleCoordinator : Engine::ServiceUser {
public:
    PaidRestoreBubbleCoordinator(Engine::Container& services, const Core::CoreGameplayController& rules,
                                 Board::StockContainer& stock, Board::GameplaySignals& signals,
                                 Services::Windows::IGameWindowView& window);

    void OnGameplayResumed() { m_bubble.CheckCoins(); }
    void OnLevelLost() { m_bubble.Dismiss(); }

private:
    void OnRestoreStockShown();
    void OnRestoreCardClicked();
    // A restore takes a move. If it takes the last one, the player pays for cards that cannot be played any more. So the
    // first tap only shows a warning.
    bool WarnsOfLastMove();
    void Run(Engine::Task<> work);
    Engine::Task<> WatchStock(Board::GameplaySignals& signals);
    Engine::Task<> OnBubbleClicked();

    // For this number of seconds after a level is created, the countdown to the restart bubble does not start.
    static constexpr double BubbleEvaluateDelay = 0.85;
    Services::Economy::PaidRestoreStockService& m_restores = Get();
    Services::Analytics::GameplayScreenAnalytics& m_analytics = Get();
    const Core::CoreGameplayController& m_rules;
    Services::Windows::IGameWindowView& m_window;
    Board::StockContainer& m_stock;
    Board::RestoreStockView* m_view;
    RestartBubbleController m_bubble;
    bool m_hasWarned = false;
    std::vector<Engine::Subscription> m_subscriptions;
    Engine::TaskScope m_work;
};

}
