/*
 * Derives the state flags of a card from its container, its position and, in play stacks, the
 * flags it already has. Nothing is written to the card, so the caller must store the result.
 */
#include "Game/Core/Rules/ContainerCardStateHelper.h"

namespace Game::Core::inline Rules::ContainerCardStateHelper {

using enum CardState;

CardState ComputeCardState(const CardEntity& card, ContainerType containerType, size_t position, size_t cardsCount) {
    const bool isLast = position + 1 == cardsCount;
    switch (containerType) {
        case ContainerType::Stock:
            return ComputeStockCardState();
        case ContainerType::Waste:
            return ComputeWasteCardState(isLast);
        case ContainerType::PlayStack:
            return ComputePlayStackCardState(card, isLast);
        case ContainerType::Home:
            return ComputeHomeCardState(card, position, cardsCount, isLast);
    }
    return card.logicalState;
}

CardState ComputeStockCardState() { return Stock; }

CardState ComputeWasteCardState(bool isLast) { return isLast ? Available | Above : Stock | Under; }

// A hidden card stays hidden until it is the last one, and then it is turned up. A lock outlives
// this: a hidden, locked card that becomes last gets Locked | Above, not Available.
CardState ComputePlayStackCardState(const CardEntity& card, bool isLast) {
    const bool isLocked = card.HasFlag(Locked);
    if (card.HasFlag(Hidden) && !isLast) {
        return isLocked ? Locked | Hidden : Hidden;
    }
    if (isLocked) {
        return Locked | Above;
    }
    return isLast ? Available | Above : Available | Under | PlayStack;
}

// A category card alone in its slot is just Above; with two more cards on it, it is Under |
// HomeCategory.
CardState ComputeHomeCardState(const CardEntity& card, size_t position, size_t cardsCount, bool isLast) {
    const CardState state = isLast ? Above : Under;
    return card.IsCategoryCard() && position == 0 && cardsCount >= 2 ? state | HomeCategory : state;
}

}
