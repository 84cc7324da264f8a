#include "Game/SingleLevel/SolverMoves.h"

#include "Game/Core/Simulation/StrategySystem.h"
#include "Game/Core/Systems/SystemCreator.h"

namespace Game::SingleLevel {

using namespace Core;

namespace {

std::optional<MoveData> ToMove(CardEvent event, const CardEventData& payload) {
    MoveData move{.cardID = payload.cardID,
                  .sourceContainerID = payload.sourceContainerID,
                  .targetContainerID = payload.targetContainerID};
    switch (event) {
        case CardEvent::OnCardPlaceRequest:
            return move;
        case CardEvent::OnStock:
            move.moveType = MoveType::StockCard;
            return move;
        case CardEvent::OnRestoreStockRequest:
            move.moveType = MoveType::RestoreStock;
            return move;
        default:
            return std::nullopt;
    }
}

template <class Strategy>
std::vector<MoveData> PlayOut(const LogicDataContext& context) {
    LogicWorld world(context, /* isSimulation */ true, /* undoSnapshotPreAlloc */ 0);
    SimulationWorld simulation;
    SystemList systems = SystemCreator::CreateSimulationLogicSystems(world, simulation, context);
    systems.push_back(std::make_unique<Strategy>(world, simulation));
    for (const auto& system : systems) system->Initialize();
    world.gameState.simulationSteps = SimulationWorld::MaxSteps;

    std::vector<MoveData> moves;
    do {
        for (const auto& system : systems) system->ProcessQueue();
        simulation.simulationSwapEventQueue.CleanSwap();
        world.CleanSwapEventQueues();
        for (const auto& [event, payload] : world.cardSwapEventQueue) {
            if (const auto move = ToMove(event, payload)) moves.push_back(*move);
        }
    } while (!world.gameState.IsWon() && !(world.IsEventQueueSwapEmpty() && simulation.simulationSwapEventQueue.IsEmpty()));
    for (const auto& system : systems) system->Destroy();
    return world.gameState.IsWon() ? moves : std::vector<MoveData>();
}

}

std::vector<MoveData> FindWinningMoves(const Levels::LevelDto& level) {
    LogicDataContext context;
    context.levelData = &level;
    auto moves = PlayOut<PriorityStrategySystem>(context);
    return moves.empty() ? PlayOut<EqualityStrategySystem>(context) : moves;
}

}
