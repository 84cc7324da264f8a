/*
 * Names each digging record for RECORD_MEMBERS, with a dotted name and a list of its members, and
 * turns a configured shape text into a DiggingShapeType. The records nest: DiggingEventData may
 * hold a frozen configuration and a current stage, and the stage holds the hidden objects, bonuses
 * and moles. Both parts of the event are optional, so their presence must be checked before they
 * are read.
 */
#include "Game/Services/Foundation/Saves/Records/Digging.h"

namespace Game::Services::Saves {

// The dotted name is a separate text, so renaming the C++ struct does not change it.
RECORD_MEMBERS(DiggingFrozenConfig, "Game.Common.User.Models.Current.DiggingFrozenConfig", tokenAmountTutorial,
               tokenAmountStart, tokenAmountWin, tokenOfferAmount, offerId)
RECORD_MEMBERS(DiggingPlacedHiddenObject, "Game.Common.User.Models.Current.DiggingPlacedHiddenObject", shapeType, originX,
               originY, shapeWidth, shapeHeight, cellIndices, isFound)
RECORD_MEMBERS(DiggingPlacedBonus, "Game.Common.User.Models.Current.DiggingPlacedBonus", subType, amount, cellIndex,
               isCollected, durationSeconds)
RECORD_MEMBERS(DiggingPlacedMole, "Game.Common.User.Models.Current.DiggingPlacedMole", cellIndex, orientation, direction,
               isTriggered)
RECORD_MEMBERS(DiggingStageState, "Game.Common.User.Models.Current.DiggingStageState", stageIndex, width, height, cellKinds,
               cellDurability, cellOpened, hiddenObjects, bonuses, isCompleted, isRewardPending, isRewardClaimed, moles)
RECORD_MEMBERS(DiggingEventData, "Game.Common.User.Models.Current.DiggingEventData", startDateTicks, endDateTicks, utcDelta,
               isStarted, isFinished, isCompleted, tokens, currentStage, frozenConfig, currentStageState, isFirstShowDone,
               eventLaunchCount, owedTokens)
RECORD_MEMBERS(DiggingTutorialData, "Game.Common.User.Models.Current.DiggingTutorialData", isTutorialShown, playerSeed)

DiggingShapeType ParseDiggingShape(std::string_view text) {
    // The position of a text is its enum value, so this list and DiggingShapeType must keep the
    // same order: "2x1" is at index 2, which is TwoByOne.
    static constexpr std::string_view Shapes[] = {"", "1x1", "2x1", "1x2", "3x1", "1x3", "2x2"};
    // Index 0 only holds the place of None, so the search starts behind it.
    for (size_t i = 1; i < std::size(Shapes); ++i) {
        // The whole text must match exactly; "2X1" or "2x1 " is not found.
        if (Shapes[i] == text) return static_cast<DiggingShapeType>(i);
    }
    return DiggingShapeType::None;
}

}
