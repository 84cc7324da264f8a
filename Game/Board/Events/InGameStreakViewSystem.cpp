#include "Game/Board/Events/InGameStreakViewSystem.h"

#include <algorithm>

namespace Game::Board {

using Core::CardEvent;
using Core::GameplayState;

void InGameStreakViewSystem::ProcessQueue() {
    const Core::GameStateEntity& game = m_world.gameState;
    for (const auto& [event, payload] : m_world.gameplayStateSwapEventQueue) {
        if (event == GameplayState::Initialized)
            m_view.InitInGameStreakView(BarOf(game.currentStreakStage, game.currentStreak));
    }
    for (const auto& [event, payload] : m_world.cardSwapEventQueue) {
        if (event == CardEvent::OnInGameStreakChanged) ShowChange(payload);
    }
    for (const auto& [event, payload] : m_viewWorld.cardViewSwapEventQueue) {
        const bool isAction = event == CardViewEvent::OnBeginDrag || event == CardViewEvent::OnStockClicked;
        if (isAction && game.currentState == GameplayState::Game) m_view.HideInGameStreakInfo();
    }
}

void InGameStreakViewSystem::ShowChange(const Core::CardEventData& change) {
    const Core::GameStateEntity& game = m_world.gameState;
    const bool isWon = game.currentState == GameplayState::WinRequested;
    m_view.StopStageCompleteAnimation();
    if (!change.isInGameStreakTierCompleted) {
        m_view.UpdateInGameStreakView(BarOf(game.currentStreakStage, game.currentStreak), isWon, {});
        return;
    }
    // `currentStreakStage` is already the next stage, except after the final stage, which repeats. The bar first shows
    // the completed stage as full. When the bar's animation ends, a new event makes the bar show the current stage.
    const int completed = game.currentStreakStage - (change.isInGameStreakCycled ? 0 : 1);
    InGameStreakBar bar = BarOf(completed, 0);
    bar.filled = bar.slots;
    m_view.UpdateInGameStreakView(bar, isWon, [this] { m_world.cardSwapEventQueue.Add(CardEvent::OnInGameStreakChanged); });
}

InGameStreakBar InGameStreakViewSystem::BarOf(int stage, int filled) const {
    const auto& stages = m_config.streakStages;
    if (stages.empty()) return {};
    const auto& shown = stages[static_cast<size_t>(std::clamp(stage, 0, static_cast<int>(stages.size()) - 1))];
    return {.coins = shown.coins, .slots = shown.streakAmount, .filled = filled};
}

}
