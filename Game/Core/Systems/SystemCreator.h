#pragma once

#include "Game/Core/Context/LogicDataContext.h"
#include "Game/Core/Simulation/SimulationWorld.h"
#include "Game/Core/Systems/CoreSystem.h"
#include "Game/Core/Worlds/LogicWorld.h"

// Decides which rules take part in a level. The order is part of the rules: undo, for one, sees a move before it is
// made.
namespace Game::Core::inline Systems::SystemCreator {

SystemList CreateLogicSystems(LogicWorld& logicWorld, const LogicDataContext& logicContext);

// The rules of a simulated level, and the list of its moves.
SystemList CreateSimulationLogicSystems(LogicWorld& logicWorld, SimulationWorld& simulationWorld,
                                        const LogicDataContext& logicContext);

// The same for one in which moves can be taken back.
SystemList CreateTreeSimulationLogicSystems(LogicWorld& logicWorld, SimulationWorld& simulationWorld,
                                            const LogicDataContext& logicContext);

}
