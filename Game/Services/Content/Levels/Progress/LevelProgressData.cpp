#include "Game/Services/Content/Levels/Progress/LevelProgressData.h"

namespace Game::Core::Levels {

OUTSIDE_RECORD_MEMBERS(CardSaveDto, "Game.Common.Level.Progress.Current.CardSaveDto", cardID, categoryID, wordsRequired,
                       positionInContainer, containerIdx, cardType, containerType, keyType, lockerType, keyCount,
                       keysCollected, puzzleID, goldenHealth, order, logicalState)
OUTSIDE_RECORD_MEMBERS(GoldenCardLevelSaveDto, "Game.Common.Level.Progress.Current.GoldenCardLevelSaveDto", totalGoldenCards,
                       bonusActivatedGoldenCards)
OUTSIDE_RECORD_MEMBERS(InGameStreakProgress, "Game.Common.Level.Progress.Current.InGameStreakProgress", currentStreak,
                       currentStage)
OUTSIDE_RECORD_MEMBERS_BUT((starterBoosters), LevelSaveDto, "Game.Common.Level.Progress.Current.LevelSaveDto", levelId,
                           slotsDefault, slotsRewarded, movesLimit, totalCategories, stockSize, accuracy, penalty, isRandom,
                           isStableMoves, tutorialType, levelOutcome, playStacksSize, allCards, currentSteps, movesCount,
                           categoriesCompleted, playedTime, bundleHash, paywallLevelSeed, levelType, lockersLevelSeed,
                           lockerPattern, difficulty, puzzleCards, goldenCardLevel, paidRestoreCount, visualFeedbackShows,
                           loseReason)

}

namespace Game::Services::Levels::Progress {

RECORD_MEMBERS(MovesOfferPayments, "Game.Common.Level.Progress.Current.MovesOfferPayments", coins)
RECORD_MEMBERS_BUT((others), LevelProgressData, "Game.Common.Level.Progress.Current.LevelProgressData", levelProgress,
                   inGameStreakProgress, attemptCount, streakStageCompleted, lockersUnlocked, keysCollected,
                   puzzlesCollected, jokerUsed, hintUsed, undoUsed, adsMovesUsed, streakActionsSuccess, streakActionsFail,
                   orderedCategoryCompleted, movesForCoinsUsed, movesAddedAmount, wasHammerSelected, wasMagnetSelected)

}
