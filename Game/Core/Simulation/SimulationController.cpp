#include "Game/Core/Simulation/SimulationController.h"

#include "Game/Core/Systems/SystemCreator.h"

namespace Game::Core::inline Simulation {

SimulationController::SimulationController(const LogicDataContext& logicContext)
    : m_logicWorld(logicContext, /* isSimulation */ true, /* undoSnapshotPreAlloc */ 0),
      m_simulationSystems(SystemCreator::CreateSimulationLogicSystems(m_logicWorld, m_simulationWorld, logicContext)),
      m_strategySystems{std::make_unique<PriorityStrategySystem>(m_logicWorld, m_simulationWorld),
                        std::make_unique<EqualityStrategySystem>(m_logicWorld, m_simulationWorld)} {
    InitializeSystems();
}

SimulationController::~SimulationController() { DestroySystems(); }

void SimulationController::Reset() {
    DestroySystems();
    m_logicWorld.Clear();
    m_simulationWorld.Clear();
    InitializeSystems();
}

void SimulationController::InitializeSystems() {
    for (const auto& system : m_simulationSystems) {
        system->Initialize();
    }
}

void SimulationController::DestroySystems() {
    for (const auto& system : m_simulationSystems) {
        system->Destroy();
    }
}

SimulationResult SimulationController::TryToWinLevel() {
    GameStateEntity& gameState = m_logicWorld.gameState;
    gameState.simulationSteps = SimulationWorld::MaxSteps;
    // The moves made before the latest call of DoSimulation. They cannot be counted afterwards, because the strategy sets
    // `simulationSteps` to 0 when it gives up.
    int32_t movesMade = SimulationWorld::MaxSteps;  // the result for a level that is already won
    bool isStuck = false;
    while (!gameState.IsWon() && gameState.simulationSteps > 0 && !isStuck) {
        movesMade = SimulationWorld::MaxSteps - gameState.simulationSteps;
        DoSimulation();
        // If the rules reject a move, the list of moves is not updated, and the strategy makes no further move. Without
        // this check, the loop would never end.
        isStuck = IsSettled();
    }
    const SimulationResult result{.isWon = gameState.IsWon() && gameState.simulationSteps > 0,
                                  .stepsAmount = movesMade,
                                  .strategyType = static_cast<StrategyType>(m_currentStrategyIndex),
                                  .gameState = gameState};
    m_currentStrategyIndex = (m_currentStrategyIndex + 1) % StrategySystemsCount;
    return result;
}

void SimulationController::DoSimulation() {
    do {
        ProcessGameTick();
    } while (!m_logicWorld.IsEventQueueSwapEmpty() && !m_simulationWorld.simulationSwapEventQueue.IsEmpty());
}

void SimulationController::ProcessGameTick() {
    for (const auto& system : m_simulationSystems) {
        system->ProcessQueue();
    }
    m_strategySystems[m_currentStrategyIndex]->ProcessQueue();
    m_simulationWorld.simulationSwapEventQueue.CleanSwap();
    m_logicWorld.CleanSwapEventQueues();
}

bool SimulationController::IsSettled() const {
    return m_logicWorld.IsEventQueueSwapEmpty() && m_simulationWorld.simulationSwapEventQueue.IsEmpty();
}

}
