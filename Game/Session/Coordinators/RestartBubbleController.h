#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Frame/Frame.h"
#include "Engine/Tasks/TaskScope.h"
#include "Game/Board/Table/RestartBubbleView.h"
#include "Game/Services/Player/Economy/PaidRestoreStockService.h"

namespace Game::Session::Coordinators {

// When only a stock that the player can't pay could still help, a bubble offers after a while to begin the level anew.
class RestartBubbleController : Engine::ServiceUser {
public:
    RestartBubbleController(Engine::Container& services, Board::RestartBubbleView* view);

    void OnStuckStateDetected(bool onlyRestoreStockAvailable);
    void OnRestoreStockPurchased();
    // Coins come and go, and the player may have been away to get some.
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
    // While the bubble can be seen, or will be soon.
    bool m_isActive = false;
    Engine::TaskScope m_showing;
};

}
