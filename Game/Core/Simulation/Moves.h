#pragma once

#include <cstdint>

#include "Game/Core/Entities/MoveData.h"
#include "Game/Core/Worlds/LogicWorld.h"

namespace Game::Core::inline Simulation {

// Adds the event of this move to the queue of `logicWorld`, as if the player had made the move. The rules carry it out
// when they process the queue.
void ExecuteMove(LogicWorld& logicWorld, const MoveData& move);

// Filters out two kinds of moves that are rarely useful. The first moves a card that has no card below it to an empty
// play stack. The second moves a card to an empty place, although a move of this card to another empty place of the
// same type has already been accepted.
//
// Use a new filter for each position. Pass all moves of a card one after another, because the filter only remembers the
// last card.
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
