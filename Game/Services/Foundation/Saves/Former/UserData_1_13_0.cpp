/*
 * Reads a player's save of format 1.13.0 from its binary form and turns it into the current save
 * record. The RECORD_MEMBERS lists describe the records to the reader, and the ReadBinary methods
 * handle those whose layout or missing values need special care. UserData::ReadBinary starts the
 * read and notes how many members the file had, so that the caller can check IsIntact() before it
 * uses ToCurrent. The records lie one after another in the data, so each method must consume
 * exactly the bytes of its own record, or the following ones are misread.
 */
#include "Game/Services/Foundation/Saves/Former/UserData_1_13_0.h"

#include <algorithm>

#include "Engine/Records/Migrate.h"
#include "Engine/Records/RecordBinary.h"

namespace Game::Services::Saves::_1_13_0 {

using Engine::BinaryReader;

// The order in a list is the order in the file, and the count in front of a record tells how many
// entries from the start of the list are present. With a count of 2, UserSettingsData gets
// soundEnabled and vibrationEnabled, and musicEnabled is missing. An entry must therefore not be
// moved or removed, and its name must match the current record for the copy in ToCurrent. The list
// of UserData names memberCount apart from the others, because it is worked out while reading and
// is not in the file.
RECORD_MEMBERS(UserProgressData, "Game.Common.User.Models._1_13_0.UserProgressData", boosterUndoCount, totalLevelCompleted,
               boosterHintCount, currentLevel, coinsCount, coinsStartAmountReceived, lastOpenedLevelId,
               boosterWildJokerCount, paywallAttempts, isRestartState)
RECORD_MEMBERS(RateUsData, "Game.Common.User.Models._1_13_0.RateUsData", pendingToShowRateUs, canShowRateUs)
RECORD_MEMBERS(UserSettingsData, "Game.Common.User.Models._1_13_0.UserSettingsData", soundEnabled, vibrationEnabled,
               musicEnabled)
RECORD_MEMBERS(JokerTutorialData, "Game.Common.User.Models._1_13_0.JokerTutorialData", tutorialShown, tutorialShownNew)
RECORD_MEMBERS(ShopData, "Game.Common.User.Models._1_13_0.ShopData", lastTimeCoinsForReward, adsRemoved, freePacksInRowCount,
               restoredNoAds, purchasedMade, pendingCoins, lastTimePurchased)
RECORD_MEMBERS(AdsLimitationState, "Game.Common.User.Models._1_13_0.AdsLimitationState", resetDate, reviveWatchedCount,
               boosterWatchedCount)
RECORD_MEMBERS(NoInternetData, "Game.Common.User.Models._1_13_0.NoInternetData", levelsWithoutInternet)
RECORD_MEMBERS(UpdatePopupData, "Game.Common.User.Models._1_13_0.UpdatePopupData", lastTimePopupShown)
RECORD_MEMBERS(Compensation, "Game.Common.User.Models._1_13_0.Compensation", version, popupWasShown, received)
RECORD_MEMBERS(CompensationData, "Game.Common.User.Models._1_13_0.CompensationData", compensations)
RECORD_MEMBERS(CurrentStreakMilestoneInfo, "Game.Common.User.Models._1_13_0.CurrentStreakMilestoneInfo", stageIndex,
               currentProgress, maxProgress)
RECORD_MEMBERS(StoredWinStreakAward, "Game.Common.User.Models._1_13_0.StoredWinStreakAward", iconId, amount)
RECORD_MEMBERS(StoredWinStreakMilestone, "Game.Common.User.Models._1_13_0.StoredWinStreakMilestone", rewards, chestId,
               maxProgress)
RECORD_MEMBERS(WinStreakData, "Game.Common.User.Models._1_13_0.WinStreakData", hasPlayerStartedEvent, eventEndTime,
               currentStreakMilestoneInfo, lastClaimedMilestoneIndex, shouldShowWinStreakInfoPopup, winStreakKeyAmountPerWin,
               winStreakMilestones, lastShownStageProgress, hasUserAcceptedLoseStreak, pendingResourceRewardAmountForWin,
               eventEndTimeStoredAsUtc)
RECORD_MEMBERS(InGameStreakData, "Game.Common.User.Models._1_13_0.InGameStreakData", shouldShowInGameStreakTutorial)
RECORD_MEMBERS(StarterOfferData, "Game.Common.User.Models._1_13_0.StarterOfferData", lastTimeOfferShown, offerType,
               showTimesCount, finishReasonType, contentId)
RECORD_MEMBERS(TutorialData, "Game.Common.User.Models._1_13_0.TutorialData", isTutorialShown)
RECORD_MEMBERS(WeekendRaceParticipantData, "Game.Common.User.Models._1_13_0.WeekendRaceParticipantData", startDateTicks,
               finishDateTicks, intervals, finishPosition, currentProgress, lastSeenProgress, name, minStageDuration,
               resultSetDateTicks)
RECORD_MEMBERS(WeekendActiveRaceData, "Game.Common.User.Models._1_13_0.WeekendActiveRaceData", playerStartLevel,
               playerFinishPlace, playerLastSeenProgress, targetLevelsCount, isFinished, participantDatas, progressSetDate,
               playerFinishLevel)
RECORD_MEMBERS(WeekendRaceEventData, "Game.Common.User.Models._1_13_0.WeekendRaceEventData", id, startDateTicks,
               endDateTicks, activeRaceData, currentStage, isForced, isTutorialShown, isWelcomePopupShown, lastRacePosition,
               raceNumber, isFinished, isStarted, utcDelta)
RECORD_MEMBERS(UserDynamicDifficultyData, "Game.Common.User.Models._1_13_0.UserDynamicDifficultyData", pointer, startLevel,
               penalty, restartProgressCount, progress, currentWinrate)
RECORD_MEMBERS(LivesData, "Game.Common.User.Models._1_13_0.LivesData", currentLives, isInited, purchasesByAdsInDay,
               purchasesByCurrencyInDay, limitsResetTime, startRestoreTime, infiniteLivesFinishTime, reservedLivesAmount,
               livesReservationTime)
RECORD_MEMBERS(PiggyBankData, "Game.Common.User.Models._1_13_0.PiggyBankData", lastTimeOfferShown, offerType, showTimesCount,
               finishReasonType, earnedCoins, contentId)
RECORD_MEMBERS(DailyRewardsData, "Game.Common.User.Models._1_13_0.DailyRewardsData", lastReceivedRewardDayOfYear,
               lastReceivedRewardIndex, receivedRewardsCount, lastReceivedGiftIndex, actualRewardWeekIndex,
               lastReceivedRewardYear)
RECORD_MEMBERS(CascadeEventStageSaveData, "Game.Common.User.Models._1_13_0.CascadeEventStageSaveData", tokensRequired,
               rewardType, rewardAmount)
RECORD_MEMBERS(CascadeEventDomainSaveData, "Game.Common.User.Models._1_13_0.CascadeEventDomainSaveData", id, eventType,
               scheduleType, startWeekday, startTimeTicks, durationSeconds, tokenSourceType, tokensPerUnit, multiplierType,
               multiplierValue, stages, minLevel)
RECORD_MEMBERS(CascadeEventCompletedStageData, "Game.Common.User.Models._1_13_0.CascadeEventCompletedStageData", stageIndex,
               previousStageProgress, newStageProgress, maxStageProgress, hasPickedUpReward)
RECORD_MEMBERS(CascadeEventsProgressData, "Game.Common.User.Models._1_13_0.CascadeEventsProgressData", domainSaveData,
               activeEventId, eventStartTime, currentStageIndex, totalTokens, levelTokens, isCompleted, stagesData,
               hasShownEntryFlow, hasBlockOnResourceCollection, utcOffsetHours, potentialWinTokensForLevelWin)
RECORD_MEMBERS(CascadeEventsPersistentData, "Game.Common.User.Models._1_13_0.CascadeEventsPersistentData",
               hasShownBarFirstTime, hasShownBarUnlock, isGoldenCardTutorialShown)
RECORD_MEMBERS(CascadeEventsData, "Game.Common.User.Models._1_13_0.CascadeEventsData", progressData, persistentData)
RECORD_MEMBERS(PuzzleEventArtworkPartData, "Game.Common.User.Models._1_13_0.PuzzleEventArtworkPartData", currencyPrice,
               isBought)
RECORD_MEMBERS(PuzzleEventArtworkData, "Game.Common.User.Models._1_13_0.PuzzleEventArtworkData", puzzleId, parts, isUnlocked,
               isCompleted, isRewardClaimed, shouldShowTransition, markForClaimReward)
RECORD_MEMBERS(PuzzleEventTutorialData, "Game.Common.User.Models._1_13_0.PuzzleEventTutorialData", isForceTutorialShown,
               isBuyPuzzleTutorialShown)
RECORD_MEMBERS(PuzzleEventData, "Game.Common.User.Models._1_13_0.PuzzleEventData", eventId, eventStarTimeTicks,
               eventEndTimeTicks, currencyAmount, puzzleArtworkDatas, isUnderLevelPopupShown, isForcedSheduled, isStarted,
               isFinished, isGrandRewardClaimed, currentStage, currentPhase, phaseStartTimeTicks, isGiftPopupShown,
               tutorialData, isWidgetUnlockShown)
RECORD_MEMBERS(QuestEntryData, "Game.Common.User.Models._1_13_0.QuestEntryData", questId, status, progress, stage)
RECORD_MEMBERS(QuestsData, "Game.Common.User.Models._1_13_0.QuestsData", entries)
RECORD_MEMBERS(MovesOfferSaveData, "Game.Common.User.Models._1_13_0.MovesOfferSaveData", hasEverPurchased, dayShowCount,
               lastShowDate)
RECORD_MEMBERS_BUT((memberCount), UserData, "Game.Common.User.Models._1_13_0.UserData", schemaVersion, targetSchemaVersion,
                   userProgress, rateUsData, userSettings, jokerTutorialData, nonce, shopData, hmac, adsLimitationState,
                   noInternet, updatePopupData, compensationData, winStreakData, inGameStreakData, starterOfferData,
                   lockersTutorialData, weekendRaceEventData, dynamicDifficultyData, livesData, piggyBankData,
                   puzzleCardTutorialData, dailyRewardsData, cascadeEventsData, puzzleEventData, questsData, movesOfferData)

namespace {

// Takes the place of the member count where the file has no record. A record can therefore have at
// most 254 members.
constexpr uint8_t NoRecord = 255;

// Reads a record that only has flags. Its number of members takes four bytes in the file instead of one.
std::string_view ReadFlags(BinaryReader& reader) { return reader.Take(reader.ReadCount().value_or(0)); }

// Returns the number of members in the file. Missing members are set to zero.
template <class T>
size_t ReadMembers(BinaryReader& reader, T& record) {
    const auto count = reader.Read<uint8_t>();
    // Nothing is read after this marker, so the record keeps the values it had. The callers treat
    // the result 0 like that of a record that is too short.
    if (count == NoRecord) return 0;
    const Engine::RecordType& type = T::Describe();
    // The list has no description for further members, so they could not be read. The check comes
    // before the read, so the record is still unchanged when the error is thrown. UserData has 27
    // members, so for it counts from 28 to 254 end here.
    if (count > type.members.size()) throw Engine::BinaryError(std::string(type.name) + " has too many members");
    // The reader is not asked for the defaults here, unlike in UserProgressData. Members after the
    // first `count` become zero even where the struct starts them with true.
    reader.ReadMembers(type, &record, count);
    return count;
}

}

// Does not use the ReadMembers template above, because that would set missing members to zero. If
// the file has only 7 members, boosterWildJokerCount is missing and gets its default of -1.
// Without a record, no member is touched.
void UserProgressData::ReadBinary(BinaryReader& reader) {
    const auto count = reader.Read<uint8_t>();
    if (count != NoRecord) reader.ReadMembers(Describe(), this, count, Engine::MissingMembers::Default);
}

// Flags that the file lacks keep their defaults, so canShowRateUs stays true if there is one flag
// or none. Further flags after the second are ignored, as ReadFlags has already moved the reader
// past them.
void RateUsData::ReadBinary(BinaryReader& reader) {
    const std::string_view flags = ReadFlags(reader);
    // A byte other than 0 counts as true. The size must be checked first, because the view is
    // empty both for a missing record and for a count of 0.
    if (!flags.empty()) pendingToShowRateUs = flags[0] != 0;
    if (flags.size() > 1) canShowRateUs = flags[1] != 0;
}

void UserSettingsData::ReadBinary(BinaryReader& reader) {
    // If the file has only the first two members, ReadMembers has just set musicEnabled to false,
    // and this turns it on again. With 3 members the stored value stays, even if it is false. The
    // read has to come first, or it would overwrite the correction.
    if (ReadMembers(reader, *this) < 3) musicEnabled = true;
}

void JokerTutorialData::ReadBinary(BinaryReader& reader) {
    const std::string_view flags = ReadFlags(reader);
    // With more than two flags none is used, unlike in RateUsData, which takes the first two. The
    // return comes after ReadFlags, so the reader is already past these bytes and the next record
    // starts at the right place.
    if (flags.size() > 2) return;
    if (!flags.empty()) tutorialShown = flags[0] != 0;
    if (flags.size() > 1) tutorialShownNew = flags[1] != 0;
}

// Keeps the number of members for IsIntact(). A file with 8 members causes no error in the count
// check, as 8 is below 27, so only this number shows that it has another format.
void UserData::ReadBinary(BinaryReader& reader) { memberCount = ReadMembers(reader, *this); }

// The order of the members may differ between the two formats, as it does in
// CascadeEventsProgressData, because they are matched by name.
Saves::UserData ToCurrent(const UserData& former) {
    auto data = Engine::Migrate<Saves::UserData>(former);
    // The count is signed and is not checked while reading, so it can be negative: -50 becomes 0,
    // and 120 stays 120. Only the coins are corrected; the booster counts may be -1.
    data.userProgress.coinsCount = std::max(data.userProgress.coinsCount, 0);
    return data;
}

}
