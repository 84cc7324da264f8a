#pragma once

#include <cstdint>

#include "Game/Core/Collections/SwapEventQueue.h"
#include "Game/Core/Entities/Handles.h"

namespace Game::Core::inline Events {

// OnCardPlaced is the answer to a request to place a card, and its `isActionSuccessful` tells whether the card was
// placed.
enum class CardEvent : uint8_t {
    OnCardPlaced,
    OnCardPlaceRequest,
    OnCategoryCompleted,
    OnStock,  // the top card of the stock goes to the waste; both request and result
    OnStockRestored,
    OnRestoreStockRequest,  // the waste becomes the stock again
    OnUseUndo,
    OnUseUndoRequest,
    OnUseHintRequest,
    OnUseHint,
    OnActivateJokerRequest,
    OnJokerActivated,
    OnCardBeforeLosePlaced,  // the move limit is reached; the player loses unless all categories are complete
    OnCheckNoMovesLeft,      // the player continues a lost level, and loses again if the cards allow no move
    OnInGameStreakChanged,
};

enum class UndoType : uint8_t { Empty, Place, Stock, RestoreStock };

enum class InGameStreakActionType : uint8_t { None, Success, Fail, Undo };

enum class ActivatedCardType : uint8_t { None, Puzzle };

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
    bool isPrimaryMoveAction = false;  // the player's own action, not a consequence of it; may cost a move
    bool isStarterBoosterFollowUp = false;
    bool isCompletedInOneMove = false;
    bool isNeutralForStreak = false;
    uint16_t targetPosition = 0;

    // Data for a request to make one of the player's own moves. `isActionSuccessful` is already true, because OnStock
    // is both request and result.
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
