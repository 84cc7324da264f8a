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

struct SimulationResult {
    bool isWon = false;
    int32_t stepsAmount = 0;
    StrategyType strategyType = StrategyType::None;
    GameStateEntity gameState;
};

// Plays a level automatically to find out whether it can be won, and in how many moves. There are two strategies. The
// controller switches between them after each call of TryToWinLevel.
//
// One controller can be used for many deals: Reset starts again with the current level data.
class SimulationController {
public:
    static constexpr int StrategySystemsCount = 2;

    explicit SimulationController(const LogicDataContext& logicContext);
    ~SimulationController();

    // Plays from the current position until the level is won, the strategy gives up, or 500 moves have been made. A win
    // with the 500th move does not count.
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
