#include "Engine/Records/Record.h"
#include "Game/Core/Context/InGameStreakConfig.h"
#include "Game/Core/Levels/Level.h"
#include "Game/Core/Levels/LevelSaveDto.h"
#include "Game/Core/Levels/LockerPattern.h"

// The records of the rules as they stand in files and in what servers send.

namespace Game::Core::Levels {

RECORD_MEMBERS(WordData, "Game.Common.Level.WordData", id, puzzleId, order, wordId, icon)
RECORD_MEMBERS(Category, "Game.Common.Level.Category", id, order, categoryId, icon, wordsRequired, wordsData)
RECORD_MEMBERS(CardColumn, "Game.Common.Level.CardColumn", cards)
RECORD_MEMBERS(Level, "Game.Common.Level.Level", levelId, slotsDefault, slotsRewarded, movesLimit, isStableMoves,
               isRandom, tutorialType, categories, stock, cardColumns, puzzleCards)

RECORD_MEMBERS(PatternElement, "PatternElement", keyCount, position, container)
RECORD_MEMBERS(LockerData, "LockerData", lockerType, locker, keys)
RECORD_MEMBERS(LockerPattern, "LockerPattern", id, lockers)

RECORD_MEMBERS(CardSaveDto, "Game.Common.Level.Progress.Current.CardSaveDto", cardID, categoryID, wordsRequired,
               positionInContainer, containerIdx, cardType, containerType, keyType, lockerType, keyCount, keysCollected,
               puzzleID, goldenHealth, order, logicalState)
RECORD_MEMBERS(GoldenCardLevelSaveDto, "Game.Common.Level.Progress.Current.GoldenCardLevelSaveDto", totalGoldenCards,
               bonusActivatedGoldenCards)
RECORD_MEMBERS(LevelSaveDto, "Game.Common.Level.Progress.Current.LevelSaveDto", levelId, slotsDefault, slotsRewarded,
               movesLimit, totalCategories, stockSize, accuracy, penalty, isRandom, isStableMoves, tutorialType,
               levelOutcome, playStacksSize, allCards, currentSteps, movesCount, categoriesCompleted, playedTime,
               bundleHash, paywallLevelSeed, levelType, lockersLevelSeed, lockerPattern, difficulty, puzzleCards,
               goldenCardLevel, paidRestoreCount, visualFeedbackShows, loseReason)
RECORD_MEMBERS(InGameStreakProgress, "Game.Common.Level.Progress.Current.InGameStreakProgress", currentStreak,
               currentStage)

}

namespace Game::Core::inline Context {

RECORD_MEMBERS(StreakStage, "StreakStage", streakAmount, coins)
RECORD_MEMBERS(InGameStreakConfig, "InGameStreakConfig", enable, minLevel, moveBreakStreak, stockBreakStreak,
               streakStages)

}
