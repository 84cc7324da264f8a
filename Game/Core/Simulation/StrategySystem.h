#pragma once

#include "Game/Core/Simulation/SimulationWorld.h"
#include "Game/Core/Systems/CoreSystem.h"
#include "Game/Core/Worlds/LogicWorld.h"

namespace Game::Core::inline Simulation {

// Plays a simulated level: makes one move whenever the list of moves has been renewed, until its steps are used up or
// nothing is left to do.
class StrategySystem : public CoreSystem {
public:
    StrategySystem(LogicWorld& logicWorld, SimulationWorld& simulationWorld)
        : m_world(logicWorld), m_simulationWorld(simulationWorld) {}

    void Initialize() override {}
    void ProcessQueue() override;

protected:
    // One of `moves`, which are never empty, or null to give up.
    virtual const MoveData* ChooseMove(const std::vector<MoveData>& moves) = 0;

    LogicWorld& m_world;

private:
    void Simulate();

    SimulationWorld& m_simulationWorld;
};

// Prefers moves home and moves that uncover cards.
class PriorityStrategySystem : public StrategySystem {
public:
    using StrategySystem::StrategySystem;

private:
    const MoveData* ChooseMove(const std::vector<MoveData>& moves) override;
    int PriorityOf(const MoveData& move) const;
};

// Takes the first move that makes sense.
class EqualityStrategySystem : public StrategySystem {
public:
    using StrategySystem::StrategySystem;

private:
    const MoveData* ChooseMove(const std::vector<MoveData>& moves) override;
};

}
