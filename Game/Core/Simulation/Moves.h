#pragma once

#include <cstdint>

#include "Game/Core/Entities/MoveData.h"
#include "Game/Core/Worlds/LogicWorld.h"

namespace Game::Core::inline Simulation {

// Asks for the move as the player would.
void ExecuteMove(LogicWorld& logicWorld, const MoveData& move);

// Leaves out moves that lead nowhere: onto an empty play stack from another one's bottom, and all but the first of a
// card's moves to empty places of one kind. To be asked about the moves of one position in their order.
class MoveFilter {
public:
    explicit MoveFilter(const LogicWorld& logicWorld) : m_world(logicWorld) {}

    bool IsMoveValid(const MoveData& move);

private:
    static constexpr uint16_t None = 65535;

    const LogicWorld& m_world;
    uint16_t m_foundEmptyPlayStackCardIdx = None;
    uint16_t m_foundEmptyHomeCardIdx = None;
};

}
