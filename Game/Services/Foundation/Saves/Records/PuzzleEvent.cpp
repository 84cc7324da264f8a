#include "Game/Services/Foundation/Saves/Records/PuzzleEvent.h"

namespace Game::Services::Saves {

RECORD_MEMBERS(PuzzleEventArtworkPartData, "Game.Common.User.Models.Current.PuzzleEventArtworkPartData", currencyPrice,
               isBought)
RECORD_MEMBERS(PuzzleEventArtworkData, "Game.Common.User.Models.Current.PuzzleEventArtworkData", puzzleId, parts, isUnlocked,
               isCompleted, isRewardClaimed, shouldShowTransition, markForClaimReward)
RECORD_MEMBERS(PuzzleEventTutorialData, "Game.Common.User.Models.Current.PuzzleEventTutorialData", isForceTutorialShown,
               isBuyPuzzleTutorialShown)
RECORD_MEMBERS(PuzzleEventData, "Game.Common.User.Models.Current.PuzzleEventData", eventId, eventStarTimeTicks,
               eventEndTimeTicks, utcOffsetHours, currencyAmount, puzzleArtworkDatas, isUnderLevelPopupShown,
               isForcedSheduled, isStarted, isFinished, isGrandRewardClaimed, currentStage, currentPhase,
               phaseStartTimeTicks, isGiftPopupShown, tutorialData, isWidgetUnlockShown, lastDynamicAssetVariant)

}
