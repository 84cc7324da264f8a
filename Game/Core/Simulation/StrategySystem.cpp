/*
 * Plays one move per OnPossibleMovesDone event: Simulate hands the current move list to the
 * strategy's ChooseMove and executes the result. The shared simulationSteps counts down the
 * remaining moves, and setting it to 0 is how a strategy that gives up ends the loop in
 * TryToWinLevel.
 */
#include "Game/Core/Simulation/StrategySystem.h"

#include "Game/Core/Simulation/Moves.h"

namespace Game::Core::inline Simulation {

void StrategySystem::ProcessQueue() {
    for (const auto& [event, payload] : m_simulationWorld.simulationSwapEventQueue) {
        if (event == SimulationState::OnPossibleMovesDone) {
            Simulate();
        }
    }
}

void StrategySystem::Simulate() {
    GameStateEntity& gameState = m_world.gameState;
    const auto& moves = m_simulationWorld.moveDataList;
    // ChooseMove is skipped for an empty list, because EqualityStrategySystem calls back() on it.
    const bool canMove = !moves.empty() && gameState.simulationSteps > 0;
    if (const MoveData* move = canMove ? ChooseMove(moves) : nullptr) {
        ExecuteMove(m_world, *move);
        --gameState.simulationSteps;
    } else if (!gameState.IsWon()) {
        gameState.simulationSteps = 0;
    }
}

const MoveData* PriorityStrategySystem::ChooseMove(const std::vector<MoveData>& moves) {
    MoveFilter filter(m_world);
    const MoveData* best = nullptr;
    int bestPriority = 0;
    for (const MoveData& move : moves) {
        if (!filter.IsMoveValid(move)) {
            continue;
        }
        const int priority = PriorityOf(move);
        // The strict comparison keeps the first of several equal moves: priorities 1, 2, 2 select
        // the second move. A priority of 0 is never chosen.
        if (priority > bestPriority) {
            best = &move;
            bestPriority = priority;
        }
    }
    return best;
}

int PriorityStrategySystem::PriorityOf(const MoveData& move) const {
    switch (move.moveType) {
        case MoveType::PlaceToHome:
            // Adding to an occupied home slot ranks above opening an empty one.
            return m_world.containerEntities[move.targetContainerID].IsEmpty() ? SimulationWorld::NormalPriority
                                                                               : SimulationWorld::HighPriority;
        case MoveType::PlaceToPlayStack:
            // At position 0 there is no card underneath to uncover.
            return m_world.cardEntities[move.cardID].positionInContainer == 0 ? SimulationWorld::LowPriority
                                                                              : SimulationWorld::NormalPriority;
        case MoveType::StockCard:
        case MoveType::RestoreStock:
            return SimulationWorld::LowPriority;
    }
    return 0;
}

const MoveData* EqualityStrategySystem::ChooseMove(const std::vector<MoveData>& moves) {
    MoveFilter filter(m_world);
    for (const MoveData& move : moves) {
        if (filter.IsMoveValid(move)) {
            return &move;
        }
    }
    return &moves.back();
}

}
