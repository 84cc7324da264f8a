#pragma once

#include "Game/Core/Entities/CardEntity.h"
#include "Game/Core/Entities/ContainerEntity.h"

// Where a card may go.
//
// On a play stack a card goes on another of its category, or on a joker. A home slot opens with a category card and
// then takes its words. Words of an ordered category go down in order on a play stack and up in a home slot.
namespace Game::Core::inline Rules {

// A card over the top card of a play stack.
struct PlayStackPlacementCheck {
    bool isTargetCardCategory = false;
    bool isTargetAvailable = false;
    bool isTargetJoker = false;
    bool sameCategoryCard = false;
    bool isPuzzleIDMatched = false;  // two ordinary cards match as well
    uint16_t sourceOrder = 0;
    uint16_t targetOrder = 0;

    bool IsRegularPlacement() const {
        return isTargetAvailable && sameCategoryCard && !isTargetCardCategory && isPuzzleIDMatched;
    }
    bool IsOrderMatched() const { return sourceOrder == 0 || sourceOrder + 1 == targetOrder; }
    bool IsValidPlacement() const { return (IsRegularPlacement() && IsOrderMatched()) || isTargetJoker; }
};

// A card, with all that lies on it, over a home slot.
struct HomePlacementCheck {
    bool hasCards = false;
    bool validCategory = false;
    bool isSourceCategory = false;
    bool isLastCardInSourceCategory = false;  // the run to be moved is topped by a category card, which arrives first
    uint16_t sourceOrder = 0;                 // of the card that arrives first
    uint16_t topTargetOrder = 0;

    bool IsOrderMatched() const { return sourceOrder == 0 || sourceOrder - 1 == topTargetOrder; }
    bool IsValidPlacement() const {
        return hasCards ? validCategory && IsOrderMatched() : isSourceCategory || isLastCardInSourceCategory;
    }
};

namespace CardPlacementHelper {

inline PlayStackPlacementCheck EvaluatePlayStackPlacement(const CardEntity& source, const CardEntity& target) {
    return {
        .isTargetCardCategory = target.IsCategoryCard(),
        .isTargetAvailable = (target.logicalState & (CardState::Hidden | CardState::Locked)) == CardState{},
        .isTargetJoker = target.IsJoker(),
        .sameCategoryCard = source.categoryCardID == target.categoryCardID,
        .isPuzzleIDMatched = source.puzzleID == target.puzzleID,
        .sourceOrder = source.order,
        .targetOrder = target.order,
    };
}

// Half a word never goes home.
inline bool CanConsiderHomePlacement(const CardEntity& source) { return !source.IsPuzzleCard(); }

inline uint16_t GetTopTargetOrder(const ContainerEntity& target, const StableArray<CardEntity>& cards) {
    return target.IsEmpty() ? uint16_t{0} : cards[target.cardList.back()].order;
}

inline HomePlacementCheck EvaluateHomePlacement(const CardEntity& source, const ContainerEntity& target,
                                                const ContainerEntity& sourceContainer,
                                                const StableArray<CardEntity>& cards) {
    // A run leaves a play stack from the top, so its top card arrives first. Stock and waste give one card at a time.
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
