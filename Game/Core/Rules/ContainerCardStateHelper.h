/*
 * Declares the rules that derive a card's state from its place, and decides inline which cards can
 * be dragged together and which puzzle halves match.
 */
#pragma once

#include <cstddef>

#include "Game/Core/Entities/CardEntity.h"

namespace Game::Core::inline Rules::ContainerCardStateHelper {

CardState ComputeCardState(const CardEntity& card, ContainerType containerType, size_t position, size_t cardsCount);

CardState ComputeStockCardState();
CardState ComputeWasteCardState(bool isLast);
CardState ComputePlayStackCardState(const CardEntity& card, bool isLast);
CardState ComputeHomeCardState(const CardEntity& card, size_t position, size_t cardsCount, bool isLast);

// A puzzle half and a whole word do not break the chain; only two halves of different words do.
inline bool ShouldBreakPuzzleChain(const CardEntity& below, const CardEntity& card) {
    return below.IsJoker() || (below.IsPuzzleCard() && card.IsPuzzleCard() && below.puzzleID != card.puzzleID);
}

// `below` is null if `card` is the lowest card that is moved.
inline bool CanJoinDraggedStack(const CardEntity& card, CardHandle categoryCardID, const CardEntity* below) {
    if (!card.HasFlag(CardState::Available)) {
        return false;
    }
    // A joker can only be the lowest card, and ShouldBreakPuzzleChain lets nothing follow it, so
    // it moves alone.
    if (card.IsJoker()) {
        return !below;
    }
    return card.categoryCardID == categoryCardID && (!below || !ShouldBreakPuzzleChain(*below, card));
}

}

namespace Game::Core::inline Rules::PuzzleCardHelper {

// A half also matches itself, so callers must exclude that case.
inline bool IsMatchingPair(const CardEntity& part1, const CardEntity& part2) {
    return part1.IsPuzzleCard() && part1.puzzleID == part2.puzzleID;
}

}
