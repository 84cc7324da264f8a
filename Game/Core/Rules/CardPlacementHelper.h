#pragma once

#include "Game/Core/Entities/CardEntity.h"
#include "Game/Core/Entities/ContainerEntity.h"

// An empty play stack accepts any card. On other play stacks, a card may be placed on a word of the same category, and
// a puzzle half only on its other half. A joker accepts any card. A home slot takes a category card first and then its
// words. Words of an ordered category are placed in descending order on a play stack, and in ascending order in a home
// slot.
namespace Game::Core::inline Rules {

struct PlayStackPlacementCheck {
    bool isTargetCardCategory = false;
    bool isTargetAvailable = false;
    bool isTargetJoker = false;
    bool sameCategoryCard = false;
    bool isPuzzleIDMatched = false;  // also true if neither card is a puzzle half
    uint16_t sourceOrder = 0;
    uint16_t targetOrder = 0;

    bool IsRegularPlacement() const {
        return isTargetAvailable && sameCategoryCard && !isTargetCardCategory && isPuzzleIDMatched;
    }
    bool IsOrderMatched() const { return sourceOrder == 0 || sourceOrder + 1 == targetOrder; }
    bool IsValidPlacement() const { return (IsRegularPlacement() && IsOrderMatched()) || isTargetJoker; }
};

struct HomePlacementCheck {
    bool hasCards = false;
    bool validCategory = false;
    bool isSourceCategory = false;
    bool isLastCardInSourceCategory = false;  // the moved cards have a category card on top, which arrives first
    uint16_t sourceOrder = 0;                 // of the card that arrives first
    uint16_t topTargetOrder = 0;

    bool IsOrderMatched() const { return sourceOrder == 0 || sourceOrder - 1 == topTargetOrder; }
    bool IsValidPlacement() const {
        return hasCards ? validCategory && IsOrderMatched() : isSourceCategory || isLastCardInSourceCategory;
    }
};

namespace CardPlacementHelper {

inline PlayStackPlacementCheck EvaluatePlayStackPlacement(const CardEntity& source, const CardEntity& topCard) {
    return {
        .isTargetCardCategory = topCard.IsCategoryCard(),
        .isTargetAvailable = (topCard.logicalState & (CardState::Hidden | CardState::Locked)) == CardState{},
        .isTargetJoker = topCard.IsJoker(),
        .sameCategoryCard = source.categoryCardID == topCard.categoryCardID,
        .isPuzzleIDMatched = source.puzzleID == topCard.puzzleID,
        .sourceOrder = source.order,
        .targetOrder = topCard.order,
    };
}

inline bool CanConsiderHomePlacement(const CardEntity& source) { return !source.IsPuzzleCard(); }

inline uint16_t GetTopTargetOrder(const ContainerEntity& target, const StableArray<CardEntity>& cards) {
    return target.IsEmpty() ? uint16_t{0} : cards[target.cardList.back()].order;
}

inline HomePlacementCheck EvaluateHomePlacement(const CardEntity& source, const ContainerEntity& target,
                                                const ContainerEntity& sourceContainer,
                                                const StableArray<CardEntity>& cards) {
    // If several cards leave a play stack together, the top card arrives first, so it decides whether they fit. From
    // other containers, only single cards are moved.
    const bool movesAsRun =
        !source.IsCategoryCard() && !sourceContainer.IsEmpty() && sourceContainer.containerType == ContainerType::PlayStack;
    const CardEntity& first = movesAsRun ? cards[sourceContainer.cardList.back()] : source;
    return {
        .hasCards = !target.IsEmpty(),
        .validCategory = !target.IsEmpty() && target.cardList.front() == source.categoryCardID,
        .isSourceCategory = source.IsCategoryCard(),
        .isLastCardInSourceCategory = movesAsRun && first.IsCategoryCard(),
        .sourceOrder = first.order,
        .topTargetOrder = GetTopTargetOrder(target, cards),
    };
}

}

}
