#pragma once

#include <array>
#include <memory>

#include "Game/Core/Context/LogicDataContext.h"
#include "Game/Core/Simulation/SimulationWorld.h"
#include "Game/Core/Simulation/StrategySystem.h"
#include "Game/Core/Systems/CoreSystem.h"
#include "Game/Core/Worlds/LogicWorld.h"

namespace Game::Core::inline Simulation {

enum class StrategyType : uint8_t { Priority, Equality, None };

// How a play-out went.
struct SimulationResult {
    bool isWon = false;
    int32_t stepsAmount = 0;
    StrategyType strategyType = StrategyType::None;
    GameStateEntity gameState;
};

// Plays a level out by itself, to find out whether it can be won and in how many moves. Two strategies take turns: each
// play-out is the other one's.
//
// Made once and used for many deals: Reset lays the context's level out anew.
class SimulationController {
public:
    static constexpr int StrategySystemsCount = 2;

    explicit SimulationController(const LogicDataContext& logicContext);
    ~SimulationController();

    // Plays on from the present position until the level is won, nothing more can be done, or 500 moves are made. A win
    // with the very last of them does not count.
    SimulationResult TryToWinLevel();

    void Reset();

private:
    void InitializeSystems();
    void DestroySystems();
    void DoSimulation();
    void ProcessGameTick();
    bool IsSettled() const;

    LogicWorld m_logicWorld;
    SimulationWorld m_simulationWorld;
    SystemList m_simulationSystems;
    std::array<std::unique_ptr<StrategySystem>, StrategySystemsCount> m_strategySystems;
    int m_currentStrategyIndex = 0;
};

}
