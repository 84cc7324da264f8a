#pragma once

#include <cstdint>
#include <vector>

#include "Game/Core/Collections/SwapEventQueue.h"
#include "Game/Core/Entities/MoveData.h"

namespace Game::Core::inline Simulation {

enum class SimulationState : uint8_t { OnPossibleMovesDone };

struct SimulationEventData {};

using SimulationSwapEventQueue = SwapEventQueue<SimulationState, SimulationEventData>;

// The possible moves in a LogicWorld that is used for a simulation or for hints.
struct SimulationWorld {
    static constexpr uint16_t MaxSteps = 500;
    static constexpr uint8_t MaxPossibleMoves = 50;  // initial capacity of the list; more moves are rare
    static constexpr uint8_t LowPriority = 1;
    static constexpr uint8_t NormalPriority = 2;
    static constexpr uint8_t HighPriority = 3;

    SimulationWorld() { moveDataList.reserve(MaxPossibleMoves); }

    // The cards that can be moved: the top card of the waste, and the lowest card in each play stack that can be lifted
    // together with the cards on top of it.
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
