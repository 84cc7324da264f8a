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
    systems.push_back(std::make_unique<GameStateLogicSystem>(logicWorld, logicContext));
    systems.push_back(std::make_unique<CardLogicSystem>(logicWorld, logicContext));
    if (logicContext.IsAnyStarterBoosterAvailable()) {
        systems.push_back(std::make_unique<StarterBoosterLogicSystem>(logicWorld, logicContext));
    }
    systems.push_back(std::make_unique<LockersLogicSystem>(logicWorld, logicContext));
}

SystemList CreateLogicSystems(LogicWorld& logicWorld, const LogicDataContext& logicContext) {
    SystemList systems = CreateTreeSimulationLogicSystems(logicWorld, logicContext);
    if (logicContext.IsInGameStreakAvailable()) {
        systems.push_back(std::make_unique<InGameStreakLogicSystem>(logicWorld, logicContext));
    }
    if (logicContext.isCascadeEventAvailable) {
        systems.push_back(std::make_unique<GoldenCardLogicSystem>(logicWorld, logicContext));
    }
    return systems;
}

SystemList CreateTestLogicSystems(LogicWorld& logicWorld, const LogicDataContext& logicContext, TestRules rules) {
    SystemList systems;
    const auto add = [&]<class System>(TestRules rule) {
        if (HasFlag(rules, rule)) {
            systems.push_back(std::make_unique<System>(logicWorld, logicContext));
        }
    };
    systems.push_back(std::make_unique<UndoSystem>(logicWorld));
    systems.push_back(std::make_unique<GameStateLogicSystem>(logicWorld, logicContext));
    systems.push_back(std::make_unique<CardLogicSystem>(logicWorld, logicContext));
    add.operator()<StarterBoosterLogicSystem>(TestRules::Booster);
    add.operator()<LockersLogicSystem>(TestRules::Lockers);
    add.operator()<InGameStreakLogicSystem>(TestRules::Streak);
    add.operator()<GoldenCardLogicSystem>(TestRules::Golden);
    return systems;
}

SystemList CreateTreeSimulationLogicSystems(LogicWorld& logicWorld, const LogicDataContext& logicContext) {
    SystemList systems;
    systems.push_back(std::make_unique<UndoSystem>(logicWorld));
    AddRules(systems, logicWorld, logicContext);
    return systems;
}

SystemList CreateSimulationLogicSystems(LogicWorld& logicWorld, SimulationWorld& simulationWorld,
                                        const LogicDataContext& logicContext) {
    SystemList systems;
    AddRules(systems, logicWorld, logicContext);
    systems.push_back(std::make_unique<PossibleMovesSystem>(logicWorld, simulationWorld, logicContext));
    return systems;
}

}
