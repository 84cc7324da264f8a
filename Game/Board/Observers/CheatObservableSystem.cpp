#include "Game/Board/Observers/CheatObservableSystem.h"

#include "Game/Services/Windows/Contracts/IGameWindowView.h"

namespace Game::Board {

void CheatObservableSystem::Initialize() {
    m_subscriptions.push_back(m_signals.updateBoosterStatesCheat.Subscribe(
        [this] { m_window.OnBoosterStatesUpdate.Fire(!m_world.undo.undoStack.empty()); }));
    m_subscriptions.push_back(
        m_signals.changeMovesAmountCheat.Subscribe([this](int32_t amount) { ChangeMovesAmountCheat(amount); }));
    m_subscriptions.push_back(m_signals.forceWinCheat.Subscribe([this] { ForceWinCheat(); }));
}

// As if the last category had been completed.
void CheatObservableSystem::ForceWinCheat() {
    m_world.gameState.currentState = Core::GameplayState::WinRequested;
    m_world.gameplayStateSwapEventQueue.Add(Core::GameplayState::WinRequested);
}

void CheatObservableSystem::ChangeMovesAmountCheat(int amount) {
    m_world.gameState.currentSteps = static_cast<int16_t>(amount);
    m_window.SetSteps(amount);
}

}
