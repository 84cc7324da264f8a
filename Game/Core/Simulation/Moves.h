#pragma once

#include <cstdint>

#include "Game/Core/Entities/MoveData.h"
#include "Game/Core/Worlds/LogicWorld.h"

namespace Game::Core::inline Simulation {

// Adds the event of this move to the queue of `logicWorld`, as if the player had made the move.
void ExecuteMove(LogicWorld& logicWorld, const MoveData& move);

// Rejects two kinds of moves that are rarely useful:
// - moving a card to an empty play stack if no other card lies under it;
// - moving a card to an empty play stack or home slot if the filter has already accepted a move of the same card to
//   another empty one.
//
// Use a new filter whenever the cards have changed. Pass all moves of a card one after another, because the filter only
// remembers the last card.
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
