#pragma once

#include "Game/Core/Collections/Flags.h"
#include "Game/Core/Context/LogicDataContext.h"
#include "Game/Core/Simulation/SimulationWorld.h"
#include "Game/Core/Systems/CoreSystem.h"
#include "Game/Core/Worlds/LogicWorld.h"

// Decides which rules take part in a level. The order is part of the rules: undo, for one, sees a move before it is
// made.
namespace Game::Core::inline Systems::SystemCreator {

// All rules of a level.
SystemList CreateLogicSystems(LogicWorld& logicWorld, const LogicDataContext& logicContext);

// Chosen ones, for tests.
enum class TestRules : uint8_t { None = 0, Lockers = 1, Golden = 2, Booster = 4, Streak = 8 };
void IsFlagSet(TestRules);
SystemList CreateTestLogicSystems(LogicWorld& logicWorld, const LogicDataContext& logicContext, TestRules rules);

// Those that decide where the cards lie: enough to try out moves and to take them back.
SystemList CreateTreeSimulationLogicSystems(LogicWorld& logicWorld, const LogicDataContext& logicContext);

// Those of a play-out, which takes nothing back but wants to know its moves.
SystemList CreateSimulationLogicSystems(LogicWorld& logicWorld, SimulationWorld& simulationWorld,
                                        const LogicDataContext& logicContext);

}
