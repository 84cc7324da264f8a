#pragma once

#include <cstdint>

#include "Engine/Records/Record.h"
#include "Game/Core/Entities/CardEntity.h"

namespace Game::Board {

// The part of a card that the player can see.
enum class CardSide : uint8_t {
    None,  // nothing: the card is not on the board, or lies in the stock or deep in the waste
    Back,
    Front,
    Locked,
    Strip,  // the upper edge of the face; the next card of the stack covers the rest
    Edge,   // one side of the face, without text; the next card of the waste covers the rest
};
ENUM_NAMES(CardSide, None, Back, Front, Locked, Strip, Edge)

constexpr CardSide SideOf(Core::CardState state) {
    using enum Core::CardState;
    const auto has = [state](Core::CardState flag) { return Core::HasFlag(state, flag); };
    if (state == Invisible || (state & ~Available) == Stock) return CardSide::None;
    if (has(Hidden)) return has(Stock) ? CardSide::None : CardSide::Back;
    if (has(Under)) return has(Stock) ? CardSide::Edge : CardSide::Strip;
    return has(Locked) ? CardSide::Locked : CardSide::Front;
}

constexpr bool IsFaceUp(CardSide side) { return side >= CardSide::Front; }

// Flags for special features that a card shows. `Ordered` marks a card of an ordered category, `Fresh` a new joker that
// the player has not picked up yet, and `Held` a card in the player's hand.
enum class CardFacade : uint8_t { None = 0, Golden = 1, Ordered = 2, Locked = 4, Key = 8, Fresh = 16, Held = 32 };
ENUM_NAMES(CardFacade, None, Golden, Ordered, Locked, Key, Fresh, Held)
void IsFlagSet(CardFacade);

}
