/*
 * Lists the fields of the gameplay settings, with no logic of its own. Some of the records belong
 * to the game core and are declared in its headers, so their lists stand in the namespaces of the
 * core. The others are declared in the header of this section.
 */
#include "Game/Services/Foundation/Configuration/Sections/Gameplay.h"

namespace Game::Core {

// Context is an inline namespace, so its types can be named as direct members of Game::Core. The
// record names leave it out accordingly, whereas Levels is not inline and is part of the names
// below.
inline namespace Context {
OUTSIDE_RECORD_MEMBERS(StreakStage, "Game.Core.StreakStage", streakAmount, coins)
OUTSIDE_RECORD_MEMBERS(InGameStreakConfig, "Game.Core.InGameStreakConfig", enable, minLevel, moveBreakStreak,
                       stockBreakStreak, streakStages)
}

namespace Levels {
// LockersConfig holds its patterns as a vector of LockerPattern, which is why these core types
// need field lists too.
OUTSIDE_RECORD_MEMBERS(PatternElement, "Game.Core.Levels.PatternElement", keyCount, position, container)
OUTSIDE_RECORD_MEMBERS(LockerData, "Game.Core.Levels.LockerData", lockerType, locker, keys)
OUTSIDE_RECORD_MEMBERS(LockerPattern, "Game.Core.Levels.LockerPattern", id, lockers)
}

}

namespace Game::Services::Configuration {

// InGameStreakConfig is missing here because this namespace only takes over its name with a using
// declaration. Its list is the one in Game::Core.
RECORD_MEMBERS(CoreLogicConfig, "Game.Services.Configuration.CoreLogicConfig", activeLogicType)
RECORD_MEMBERS(AnimationsConfig, "Game.Services.Configuration.AnimationsConfig", flipAnimationEnable)
RECORD_MEMBERS(BoosterConfig, "Game.Services.Configuration.BoosterConfig", hintsFromInstall, hintsPerRewarded,
               undoFromInstall, undoPerRewarded, amountMovesRevive, amountMovesReviveAds, undoPerCoins, hintsPerCoins,
               wildJokerFromInstall, wildJokerPerRewarded, wildJokerPerCoins)
RECORD_MEMBERS(LockersConfig, "Game.Services.Configuration.LockersConfig", enable, minLevel, patterns)
RECORD_MEMBERS(CoreVisualFeedbackConfig, "Game.Services.Configuration.CoreVisualFeedbackConfig", cardPlacement,
               firstCategory, secondToLastCategory, commonCategory, completedAtOnceCategory, fullFoundations)
RECORD_MEMBERS(MissedValidMoveHintConfig, "Game.Services.Configuration.MissedValidMoveHintConfig", enable, minLevel,
               allowedCardTypes)
RECORD_MEMBERS(DynamicDifficultyConfig, "Game.Services.Configuration.DynamicDifficultyConfig", enable, minLevel,
               winRateRange, hardPenalty, easyPenalty)
RECORD_MEMBERS(PaywallConfig, "Game.Services.Configuration.PaywallConfig", enable, isPotentialPayer, minLevel,
               paywallAttempts, payerDayLimit, payerTypeList, campaignList)
RECORD_MEMBERS(PaidRestoreConfig, "Game.Services.Configuration.PaidRestoreConfig", enable, minLevel, restartBubbleEnable,
               restartBubbleDelaySec)

}
