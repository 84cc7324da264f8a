#include "Game/Session/Coordinators/RestartBubbleController.h"

#include "Game/Services/Foundation/Configuration/Sections/Gameplay.h"
#include "Game/Services/Player/Economy/CurrencyAvailabilityProvider.h"

namespace Game::Session::Coordinators {

RestartBubbleController::RestartBubbleController(Engine::Container& services, Board::RestartBubbleView* view)
    : ServiceUser(services), m_view(view), m_showing(Get<Engine::Frame>().Errors()) {}

bool RestartBubbleController::IsEnabled() const {
    return Get<Game::Services::Economy::CurrencyAvailabilityProvider>().IsAvailable() && m_restores.IsFeatureEnabled() &&
           Get<Game::Services::Configuration::PaidRestoreConfig>().restartBubbleEnable;
}

void RestartBubbleController::OnStuckStateDetected(bool onlyRestoreStockAvailable) {
    m_onlyRestoreStockAvailable = onlyRestoreStockAvailable;
    if (IsEnabled()) Evaluate();
}

void RestartBubbleController::OnRestoreStockPurchased() {
    m_onlyRestoreStockAvailable = false;
    Dismiss();
}

void RestartBubbleController::CheckCoins() {
    if (m_onlyRestoreStockAvailable && IsEnabled()) Evaluate();
}

void RestartBubbleController::Evaluate() {
    if (!m_onlyRestoreStockAvailable || m_restores.IsFreeRestoreAvailable() || m_restores.CanAffordRestore()) {
        Dismiss();
    } else if (!std::exchange(m_isActive, true)) {
        m_showing.Run(ShowLater());
    }
}

Engine::Task<> RestartBubbleController::ShowLater() {
    co_await Get<Engine::Frame>().Seconds(ShowDelaySec);
    if (m_view) m_view->Show("Stock/Restart");
}

void RestartBubbleController::Dismiss() {
    m_showing.EndAll();
    m_isActive = false;
    if (m_view) m_view->Hide();
}

}
