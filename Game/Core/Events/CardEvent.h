#pragma once

#include <cstdint>

#include "Game/Core/Collections/SwapEventQueue.h"
#include "Game/Core/Entities/Handles.h"

namespace Game::Core::inline Events {

// What is asked of the cards and what has become of it. Requests come from the board; every request to place a card is
// answered with OnCardPlaced, whose `isActionSuccessful` tells the outcome.
enum class CardEvent : uint8_t {
    OnCardPlaced,
    OnCardPlaceRequest,
    OnCategoryCompleted,
    OnStock,  // the top card of the stock goes to the waste: request and record in one
    OnStockRestored,
    OnRestoreStockRequest,  // the waste becomes the stock again
    OnUseUndo,
    OnUseUndoRequest,
    OnUseHintRequest,
    OnUseHint,
    OnActivateJokerRequest,
    OnJokerActivated,
    OnCardBeforeLosePlaced,  // the last move has been spent
    OnCheckNoMovesLeft,
    OnInGameStreakChanged,
};

enum class UndoType : uint8_t { Empty, Place, Stock, RestoreStock };

enum class InGameStreakActionType : uint8_t { None, Success, Fail, Undo };

enum class ActivatedCardType : uint8_t { None, Puzzle };

// Fill in what the event is about and leave the rest: CardEventData{.cardID = card, .isActionSuccessful = true}.
struct CardEventData {
    CardHandle cardID;
    ContainerHandle sourceContainerID;
    ContainerHandle targetContainerID;
    uint16_t sourcePosition = 0;
    CardHandle puzzlePart1CardID;  // the two halves that became `cardID`
    CardHandle puzzlePart2CardID;
    UndoType undoType = UndoType::Empty;
    InGameStreakActionType inGameStreakActionType = InGameStreakActionType::None;
    ActivatedCardType activatedCardType = ActivatedCardType::None;
    bool isActionSuccessful = false;
    bool isInGameStreakTierCompleted = false;
    bool isInGameStreakTierUndone = false;
    bool isInGameStreakCycled = false;
    bool isPrimaryMoveAction = false;  // the player's own move, which may cost a step
    bool isStarterBoosterFollowUp = false;
    bool isCompletedInOneMove = false;
    bool isNeutralForStreak = false;
    uint16_t targetPosition = 0;

    // A move of the player's own, as it is asked for.
    static CardEventData Move(CardHandle card, ContainerHandle source, ContainerHandle target) {
        return {.cardID = card,
                .sourceContainerID = source,
                .targetContainerID = target,
                .isActionSuccessful = true,
                .isPrimaryMoveAction = true};
    }
};

using CardSwapEventQueue = SwapEventQueue<CardEvent, CardEventData>;

}
