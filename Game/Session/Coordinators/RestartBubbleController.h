#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Frame/Frame.h"
#include "Engine/Tasks/TaskScope.h"
#include "Game/Board/Table/RestartBubbleView.h"
#include "Game/Services/Player/Economy/PaidRestoreStockService.h"

namespace Game::Session::Coordinators {

// Shows a speech bubble that offers to restart the level. It appears after a delay, if the only move left is to restore
// the stock and the player has too few coins for that.
class RestartBubbleController : Engine::ServiceUser {
public:
    RestartBubbleController(Engine::Container& services, Board::RestartBubbleView* view);

    void OnStuckStateDetected(bool onlyRestoreStockAvailable);
    void OnRestoreStockPurchased();
    // Call this when the number of coins may have changed, also when the player returns to the game.
    void CheckCoins();
    void Dismiss();

private:
    bool IsEnabled() const;
    void Evaluate();
    Engine::Task<> ShowLater();

    static constexpr double ShowDelaySec = 4.5;
    Services::Economy::PaidRestoreStockService& m_restores = Get();
    Board::RestartBubbleView* m_view;
    bool m_onlyRestoreStockAvailable = false;
    // True while the bubble is visible or its delay is running.
    bool m_isActive = false;
    Engine::TaskScope m_showing;
};

}
