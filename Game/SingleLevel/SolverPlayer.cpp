#include "Game/SingleLevel/SolverPlayer.h"

#include "Engine/Frame/Frame.h"
#include "Game/SingleLevel/SolverMoves.h"

namespace Game::SingleLevel {

SolverPlayer::SolverPlayer(Engine::Container& services)
    : ServiceUser(services), m_update(Get<Engine::Frame>().OnPhase(Engine::FramePhase::EarlyUpdate, [this] { PlayOn(); })) {}

void SolverPlayer::PlayOn() {
    if (std::exchange(m_level, m_table.level) != m_table.level) {
        m_hand.reset();
        ForgetPlan();
        if (m_level) m_hand.emplace(Get<Engine::TouchInput>(), m_level->Board(), m_level->Rules().World());
    }
    if (!m_level) return;
    // Waits one more frame after each move, because the rules must process it before the next move is chosen.
    const bool wasDone = std::exchange(m_isMoveDone, m_hand->Advance(Get<Engine::Frame>().Delta()));
    if (!wasDone || !m_isMoveDone) return;
    if (m_level->Rules().World().gameState.currentState != Core::GameplayState::Game) return;
    const int steps = m_level->Rules().CurrentStepsCount();
    // If the last move cost no step, the rules may have refused it, for example because cards were still moving in its
    // target.
    if (std::exchange(m_lastSteps, steps) == steps) ForgetPlan();
    if (const auto move = NextMove()) m_hand->Begin(*move, {});
}

void SolverPlayer::ForgetPlan() {
    m_moves.clear();
    m_nextMove = 0;
}

// Returns nullopt if the tutorial allows no move yet, cards are still moving, or the solver finds no way to win.
std::optional<Core::MoveData> SolverPlayer::NextMove() {
    auto& rules = m_level->Rules();
    if (const auto& guided = m_level->Board().Table().GuidedMove()) {
        ForgetPlan();
        const auto& source = rules.World().containerEntities[guided->source].cardList;
        if (guided->source == guided->target || source.empty() || rules.HasPlayingAnimations()) return std::nullopt;
        const bool isDrawn = guided->source == Core::LogicWorld::StockID;
        return Core::MoveData{.cardID = source.back(),
                              .sourceContainerID = guided->source,
                              .targetContainerID = guided->target,
                              .moveType = isDrawn ? Core::MoveType::StockCard : Core::MoveType::PlaceToPlayStack};
    }
    if (m_nextMove == m_moves.size()) {
        if (rules.HasPlayingAnimations()) return std::nullopt;
        m_moves = FindWinningMoves(m_level->CurrentState());
        m_nextMove = 0;
    }
    return m_moves.empty() ? std::nullopt : std::optional(m_moves[m_nextMove++]);
}

}
