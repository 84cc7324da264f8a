#pragma once

#include <cstdint>
#include <vector>

#include "Game/Core/Collections/SwapEventQueue.h"
#include "Game/Core/Entities/MoveData.h"

namespace Game::Core::inline Simulation {

enum class SimulationState : uint8_t { OnPossibleMovesDone };

struct SimulationEventData {};

using SimulationSwapEventQueue = SwapEventQueue<SimulationState, SimulationEventData>;

// Stands beside a simulated logic world and lists what could be done in it.
struct SimulationWorld {
    static constexpr uint16_t MaxSteps = 500;        // of one play-out
    static constexpr uint8_t MaxPossibleMoves = 50;  // seldom more in one position
    static constexpr uint8_t LowPriority = 1;
    static constexpr uint8_t NormalPriority = 2;
    static constexpr uint8_t HighPriority = 3;

    SimulationWorld() { moveDataList.reserve(MaxPossibleMoves); }

    // The waste's top card and the lowest that can be lifted off each play stack.
    std::vector<CardHandle> availableCards;
    std::vector<MoveData> moveDataList;
    SimulationSwapEventQueue simulationSwapEventQueue;

    void Clear() {
        moveDataList.clear();
        availableCards.clear();
        simulationSwapEventQueue.Clear();
    }
};

}
