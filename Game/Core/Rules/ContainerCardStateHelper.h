#pragma once

#include <cstddef>

#include "Game/Core/Entities/CardEntity.h"

// Computes a card's state from its position: whether it is face up, covered and movable.
namespace Game::Core::inline Rules::ContainerCardStateHelper {

CardState ComputeCardState(const CardEntity& card, ContainerType containerType, size_t position, size_t cardsCount);

CardState ComputeStockCardState();
CardState ComputeWasteCardState(bool isLast);
// The top card of a play stack turns face up. A locked card stays locked.
CardState ComputePlayStackCardState(const CardEntity& card, bool isLast);
CardState ComputeHomeCardState(const CardEntity& card, size_t position, size_t cardsCount, bool isLast);

// Returns whether `current` cannot be moved together with `previous`, the card below it, because `previous` is a joker
// or because the two are halves of different words.
inline bool ShouldBreakPuzzleChain(const CardEntity& previous, const CardEntity& current) {
    return previous.IsJoker() ||
           (previous.IsPuzzleCard() && current.IsPuzzleCard() && previous.puzzleID != current.puzzleID);
}

// Returns whether `current` can be moved together with `previous`, the card below it. `previous` is null if `current`
// is the lowest card that is moved. Only cards of the same category can be moved together. A joker moves alone.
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

// Returns whether the two cards are halves of the same word.
inline bool IsMatchingPair(const CardEntity& part1, const CardEntity& part2) {
    return part1.IsPuzzleCard() && part1.puzzleID == part2.puzzleID;
}

}
