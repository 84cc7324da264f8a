#pragma once

#include "Game/Core/Simulation/SimulationWorld.h"
#include "Game/Core/Systems/CoreSystem.h"
#include "Game/Core/Worlds/LogicWorld.h"

namespace Game::Core::inline Simulation {

// Plays a simulated level: makes one move after each update of the list of possible moves.
class StrategySystem : public CoreSystem {
public:
    StrategySystem(LogicWorld& logicWorld, SimulationWorld& simulationWorld)
        : m_world(logicWorld), m_simulationWorld(simulationWorld) {}

    void Initialize() override {}
    void ProcessQueue() override;

protected:
    // Returns one of `moves`, or null to give up. `moves` is never empty.
    virtual const MoveData* ChooseMove(const std::vector<MoveData>& moves) = 0;

    LogicWorld& m_world;

private:
    void Simulate();

    SimulationWorld& m_simulationWorld;
};

// Prefers moves to home slots and moves that uncover cards.
class PriorityStrategySystem : public StrategySystem {
public:
    using StrategySystem::StrategySystem;

private:
    const MoveData* ChooseMove(const std::vector<MoveData>& moves) override;
    int PriorityOf(const MoveData& move) const;
};

// Takes the first move that MoveFilter accepts, or the last move if it accepts none.
class EqualityStrategySystem : public StrategySystem {
public:
    using StrategySystem::StrategySystem;

private:
    const MoveData* ChooseMove(const std::vector<MoveData>& moves) override;
};

}
