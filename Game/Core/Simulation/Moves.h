#pragma once

#include <cstdint>

#include "Game/Core/Entities/MoveData.h"
#include "Game/Core/Worlds/LogicWorld.h"

namespace Game::Core::inline Simulation {

// Sends the same request as for a player's move.
void ExecuteMove(LogicWorld& logicWorld, const MoveData& move);

// Filters out moves that are rarely useful: moving a card from the bottom of its container to an empty play stack, and
// moving the same card to a second empty place of the same type. Use a new filter after each move, and pass all moves
// of a card one after another.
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
