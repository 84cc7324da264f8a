#pragma once

#include "Game/Core/Collections/Flags.h"
#include "Game/Core/Context/LogicDataContext.h"
#include "Game/Core/Simulation/SimulationWorld.h"
#include "Game/Core/Systems/CoreSystem.h"
#include "Game/Core/Worlds/LogicWorld.h"

// Creates the systems that contain the rules of a level. Their order matters: for example, UndoSystem must see a move
// before it is made.
namespace Game::Core::inline Systems::SystemCreator {

SystemList CreateLogicSystems(LogicWorld& logicWorld, const LogicDataContext& logicContext);

// For tests: the rules that CreateTestLogicSystems adds to the basic systems.
enum class TestRules : uint8_t { None = 0, Lockers = 1, Golden = 2, Booster = 4, Streak = 8 };
void IsFlagSet(TestRules);
SystemList CreateTestLogicSystems(LogicWorld& logicWorld, const LogicDataContext& logicContext, TestRules rules);

// All rules except the streak and the golden cards. For the search for hints, which tries out moves and undoes them.
SystemList CreateTreeSimulationLogicSystems(LogicWorld& logicWorld, const LogicDataContext& logicContext);

// The systems for simulated games, which never undo moves but need the list of possible moves.
SystemList CreateSimulationLogicSystems(LogicWorld& logicWorld, SimulationWorld& simulationWorld,
                                        const LogicDataContext& logicContext);

}
