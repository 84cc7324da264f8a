#pragma once

#include <cstdint>

#include "Engine/Records/Record.h"
#include "Game/Core/Entities/CardEntity.h"

namespace Game::Board {

// What a player sees of a card.
enum class CardSide : uint8_t {
    None,    // it has left the board, or lies in a pile
    Back,    // it lies face down
    Front,   // all of its face
    Locked,  // the same, behind a lock
    Strip,   // the upper edge of its face; the next card of the stack lies on the rest
    Edge,    // one side of its face, blank; the next card of the waste lies on the rest
};
ENUM_NAMES(CardSide, None, Back, Front, Locked, Strip, Edge)

// The side that shows in a state of the rules.
constexpr CardSide SideOf(Core::CardState state) {
    using enum Core::CardState;
    const auto has = [state](Core::CardState flag) { return Core::HasFlag(state, flag); };
    if (state == Invisible || (state & ~Available) == Stock) return CardSide::None;
    if (has(Hidden)) return has(Stock) ? CardSide::None : CardSide::Back;
    if (has(Under)) return has(Stock) ? CardSide::Edge : CardSide::Strip;
    return has(Locked) ? CardSide::Locked : CardSide::Front;
}

constexpr bool IsFaceUp(CardSide side) { return side >= CardSide::Front; }

// What makes a card special. It shows as something around or on the card.
enum class CardFacade : uint8_t { None = 0, Golden = 1, Ordered = 2, Locked = 4, Key = 8, Fresh = 16 };
ENUM_NAMES(CardFacade, None, Golden, Ordered, Locked, Key, Fresh)
void IsFlagSet(CardFacade);

}
