#pragma once

#include <cstddef>

#include "Game/Core/Entities/CardEntity.h"

// What a card's place makes of it: face up or down, covered or not, free to be picked up or not.
namespace Game::Core::inline Rules::ContainerCardStateHelper {

CardState ComputeCardState(const CardEntity& card, ContainerType containerType, size_t position, size_t cardsCount);

CardState ComputeStockCardState();
CardState ComputeWasteCardState(bool isLast);
// The top card of a play stack turns face up. A locker stays where it is.
CardState ComputePlayStackCardState(const CardEntity& card, bool isLast);
CardState ComputeHomeCardState(const CardEntity& card, size_t position, size_t cardsCount, bool isLast);

// Whether two cards that lie on one another part when the lower one is lifted.
inline bool ShouldBreakPuzzleChain(const CardEntity& previous, const CardEntity& current) {
    return previous.IsJoker() ||
           (previous.IsPuzzleCard() && current.IsPuzzleCard() && previous.puzzleID != current.puzzleID);
}

// Whether `current` moves along with the cards below it, whose top card is `previous`, all of one category. Without a
// `previous` it is the first card of the run. A joker moves alone.
inline bool CanJoinDraggedStack(const CardEntity& current, CardHandle categoryCardID, const CardEntity* previous) {
    if (!current.HasFlag(CardState::Available)) {
        return false;
    }
    if (current.IsJoker()) {
        return !previous;
    }
    return current.categoryCardID == categoryCardID && (!previous || !ShouldBreakPuzzleChain(*previous, current));
}

}

namespace Game::Core::inline Rules::PuzzleCardHelper {

// Whether the two are halves of one word.
inline bool IsMatchingPair(const CardEntity& part1, const CardEntity& part2) {
    return part1.IsPuzzleCard() && part1.puzzleID == part2.puzzleID;
}

}
