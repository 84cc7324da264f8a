#include "Game/Core/Systems/SystemCreator.h"

#include "Game/Core/Simulation/PossibleMovesSystem.h"
#include "Game/Core/Systems/CardLogicSystem.h"
#include "Game/Core/Systems/GameStateLogicSystem.h"
#include "Game/Core/Systems/GoldenCardLogicSystem.h"
#include "Game/Core/Systems/InGameStreakLogicSystem.h"
#include "Game/Core/Systems/LockersLogicSystem.h"
#include "Game/Core/Systems/StarterBoosterLogicSystem.h"
#include "Game/Core/Undo/UndoSystem.h"

namespace Game::Core::inline Systems::SystemCreator {

static void AddRules(SystemList& systems, LogicWorld& logicWorld, const LogicDataContext& logicContext) {
    AddSystem<GameStateLogicSystem>(systems, logicWorld, logicContext);
    AddSystem<CardLogicSystem>(systems, logicWorld, logicContext);
    if (logicContext.IsAnyStarterBoosterAvailable()) AddSystem<StarterBoosterLogicSystem>(systems, logicWorld, logicContext);
    AddSystem<LockersLogicSystem>(systems, logicWorld, logicContext);
}

SystemList CreateLogicSystems(LogicWorld& logicWorld, const LogicDataContext& logicContext) {
    SystemList systems = CreateTreeSimulationLogicSystems(logicWorld, logicContext);
    if (logicContext.IsInGameStreakAvailable()) AddSystem<InGameStreakLogicSystem>(systems, logicWorld, logicContext);
    if (logicContext.isCascadeEventAvailable) AddSystem<GoldenCardLogicSystem>(systems, logicWorld, logicContext);
    return systems;
}

SystemList CreateTestLogicSystems(LogicWorld& logicWorld, const LogicDataContext& logicContext, TestRules rules) {
    SystemList systems;
    AddSystem<UndoSystem>(systems, logicWorld);
    AddSystem<GameStateLogicSystem>(systems, logicWorld, logicContext);
    AddSystem<CardLogicSystem>(systems, logicWorld, logicContext);
    if (HasFlag(rules, TestRules::Booster)) AddSystem<StarterBoosterLogicSystem>(systems, logicWorld, logicContext);
    if (HasFlag(rules, TestRules::Lockers)) AddSystem<LockersLogicSystem>(systems, logicWorld, logicContext);
    if (HasFlag(rules, TestRules::Streak)) AddSystem<InGameStreakLogicSystem>(systems, logicWorld, logicContext);
    if (HasFlag(rules, TestRules::Golden)) AddSystem<GoldenCardLogicSystem>(systems, logicWorld, logicContext);
    return systems;
}

SystemList CreateTreeSimulationLogicSystems(LogicWorld& logicWorld, const LogicDataContext& logicContext) {
    SystemList systems;
    AddSystem<UndoSystem>(systems, logicWorld);
    AddRules(systems, logicWorld, logicContext);
    return systems;
}

SystemList CreateSimulationLogicSystems(LogicWorld& logicWorld, SimulationWorld& simulationWorld,
                                        const LogicDataContext& logicContext) {
    SystemList systems;
    AddRules(systems, logicWorld, logicContext);
    AddSystem<PossibleMovesSystem>(systems, logicWorld, simulationWorld, logicContext);
    return systems;
}

}
