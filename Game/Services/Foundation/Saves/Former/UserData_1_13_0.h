/*
 * Holds a save of format 1.13.0 in memory between reading and conversion. UserData is the root and
 * owns the nested records by value, so the whole save is one tree that can be copied or dropped as
 * a unit. It is filled by ReadBinary, judged by IsIntact() and handed to ToCurrent, in that order.
 * The structs follow a fixed file layout, so their names, types and order have to stay as they are
 * even when the current records change. A std::optional keeps an absent record apart from one that
 * is full of zeros.
 */
#pragma once

#include "Game/Services/Foundation/Saves/Records/UserData.h"

// The player's save in the binary format of version 1.13.0. The members are in the order of the file. They are copied
// to the current records by name.
namespace Game::Services::Saves::_1_13_0 {

struct UserProgressData {
    // The three booster counts start at -1, so a count that the file lacks stays distinct from a
    // stored 0. This works only because ReadBinary asks for the defaults instead of zeros.
    int32_t boosterUndoCount = -1;
    int32_t totalLevelCompleted = 0;
    int32_t boosterHintCount = -1;
    int32_t currentLevel = 0;
    // Can be negative after reading; ToCurrent raises such a value to 0.
    int32_t coinsCount = 0;
    bool coinsStartAmountReceived = false;
    int32_t lastOpenedLevelId = 0;
    int32_t boosterWildJokerCount = -1;
    int32_t paywallAttempts = 0;
    bool isRestartState = false;
    RECORD(UserProgressData);
    void ReadBinary(Engine::BinaryReader& reader);
};

// The layout in the file differs from that of the other records, so ReadBinary sets each flag by
// hand. A new member in the list alone would not be filled. The same holds for JokerTutorialData.
struct RateUsData {
    bool pendingToShowRateUs = false;
    // True is also the result for a file without this flag, since ReadBinary then leaves the
    // member alone.
    bool canShowRateUs = true;
    RECORD(RateUsData);
    void ReadBinary(Engine::BinaryReader& reader);
};

struct UserSettingsData {
    bool soundEnabled = true;
    bool vibrationEnabled = true;
    // The default alone is not enough for a file that lacks this member, because the read sets it
    // to false. ReadBinary sets it to true again afterwards.
    bool musicEnabled = true;
    RECORD(UserSettingsData);
    void ReadBinary(Engine::BinaryReader& reader);
};

// Both members stay false if the file has more than two flags, so a record of unexpected size
// counts as no tutorial shown.
struct JokerTutorialData {
    bool tutorialShown = false;
    bool tutorialShownNew = false;
    RECORD(JokerTutorialData);
    void ReadBinary(Engine::BinaryReader& reader);
};

struct ShopData {
    Engine::StoredTime lastTimeCoinsForReward;
    bool adsRemoved = false;
    int32_t freePacksInRowCount = 0;
    // Being optional, it can tell an absent string from an empty one. The same holds for the other
    // optional strings in these records.
    std::optional<std::string> restoredNoAds;
    bool purchasedMade = false;
    int32_t pendingCoins = 0;
    Engine::StoredTime lastTimePurchased;
    RECORD(ShopData);
};

struct AdsLimitationState {
    Engine::StoredTime resetDate;
    int32_t reviveWatchedCount = 0;
    int32_t boosterWatchedCount = 0;
    RECORD(AdsLimitationState);
};

struct NoInternetData {
    int32_t levelsWithoutInternet = 0;
    RECORD(NoInternetData);
};

struct UpdatePopupData {
    Engine::StoredTime lastTimePopupShown;
    RECORD(UpdatePopupData);
};

struct Compensation {
    std::optional<std::string> version;
    bool popupWasShown = false;
    bool received = false;
    RECORD(Compensation);
};

struct CompensationData {
    // A plain vector, so an absent list and an empty one look the same afterwards. Where the
    // difference is kept, as in WeekendActiveRaceData::participantDatas, the vector is optional.
    std::vector<Compensation> compensations;
    RECORD(CompensationData);
};

struct CurrentStreakMilestoneInfo {
    int32_t stageIndex = 0;
    int32_t currentProgress = 0;
    int32_t maxProgress = 0;
    RECORD(CurrentStreakMilestoneInfo);
};

struct StoredWinStreakAward {
    std::optional<std::string> iconId;
    int32_t amount = 0;
    RECORD(StoredWinStreakAward);
};

struct StoredWinStreakMilestone {
    std::vector<StoredWinStreakAward> rewards;
    std::optional<std::string> chestId;
    int32_t maxProgress = 0;
    RECORD(StoredWinStreakMilestone);
};

struct WinStreakData {
    bool hasPlayerStartedEvent = false;
    Engine::StoredTime eventEndTime;
    // Empty if no milestone is stored, which is not the same as a milestone at stage 0 without
    // progress.
    std::optional<CurrentStreakMilestoneInfo> currentStreakMilestoneInfo;
    int32_t lastClaimedMilestoneIndex = 0;
    bool shouldShowWinStreakInfoPopup = false;
    int32_t winStreakKeyAmountPerWin = 0;
    std::vector<StoredWinStreakMilestone> winStreakMilestones;
    int32_t lastShownStageProgress = 0;
    bool hasUserAcceptedLoseStreak = false;
    int32_t pendingResourceRewardAmountForWin = 0;
    // The last member of the list, so it is the first to be missing from a shorter record. It is
    // then false, whether missing members get zero or their default.
    bool eventEndTimeStoredAsUtc = false;
    RECORD(WinStreakData);
};

struct InGameStreakData {
    bool shouldShowInGameStreakTutorial = false;
    RECORD(InGameStreakData);
};

struct StarterOfferData {
    Engine::StoredTime lastTimeOfferShown;
    int32_t offerType = 0;
    int32_t showTimesCount = 0;
    int32_t finishReasonType = 0;
    std::optional<std::string> contentId;
    RECORD(StarterOfferData);
};

// Used twice in UserData, for lockersTutorialData and puzzleCardTutorialData, so a change here
// affects both places in the file.
struct TutorialData {
    bool isTutorialShown = false;
    RECORD(TutorialData);
};

struct WeekendRaceParticipantData {
    int64_t startDateTicks = 0;
    int64_t finishDateTicks = 0;
    std::optional<std::vector<float>> intervals;
    int32_t finishPosition = 0;
    int32_t currentProgress = 0;
    int32_t lastSeenProgress = 0;
    std::optional<std::string> name;
    float minStageDuration = 0;
    int64_t resultSetDateTicks = 0;
    RECORD(WeekendRaceParticipantData);
};

struct WeekendActiveRaceData {
    int32_t playerStartLevel = 0;
    int32_t playerFinishPlace = 0;
    int32_t playerLastSeenProgress = 0;
    int32_t targetLevelsCount = 0;
    bool isFinished = false;
    std::optional<std::vector<WeekendRaceParticipantData>> participantDatas;
    Engine::StoredTime progressSetDate;
    int32_t playerFinishLevel = 0;
    RECORD(WeekendActiveRaceData);
};

struct WeekendRaceEventData {
    std::optional<std::string> id;
    int64_t startDateTicks = 0;
    int64_t endDateTicks = 0;
    // Must be checked before use. The participants are behind a second optional in
    // WeekendActiveRaceData, which needs a check of its own.
    std::optional<WeekendActiveRaceData> activeRaceData;
    int32_t currentStage = 0;
    bool isForced = false;
    bool isTutorialShown = false;
    bool isWelcomePopupShown = false;
    int32_t lastRacePosition = 0;
    int32_t raceNumber = 0;
    bool isFinished = false;
    bool isStarted = false;
    int32_t utcDelta = 0;
    RECORD(WeekendRaceEventData);
};

struct UserDynamicDifficultyData {
    int32_t pointer = 0;
    int32_t startLevel = 0;
    int32_t penalty = 0;
    std::optional<std::vector<int32_t>> restartProgressCount;
    std::optional<std::vector<int32_t>> progress;
    float currentWinrate = 0;
    RECORD(UserDynamicDifficultyData);
};

struct LivesData {
    int32_t currentLives = 0;
    bool isInited = false;
    int32_t purchasesByAdsInDay = 0;
    int32_t purchasesByCurrencyInDay = 0;
    // The times in this record are plain 64-bit numbers, while ShopData and others use StoredTime.
    // The types follow the file, so one cannot be exchanged for the other here.
    int64_t limitsResetTime = 0;
    int64_t startRestoreTime = 0;
    int64_t infiniteLivesFinishTime = 0;
    int32_t reservedLivesAmount = 0;
    int64_t livesReservationTime = 0;
    RECORD(LivesData);
};

// Begins like StarterOfferData, but has earnedCoins before contentId. This order matters if the
// two are ever given a common base.
struct PiggyBankData {
    Engine::StoredTime lastTimeOfferShown;
    int32_t offerType = 0;
    int32_t showTimesCount = 0;
    int32_t finishReasonType = 0;
    int32_t earnedCoins = 0;
    std::optional<std::string> contentId;
    RECORD(PiggyBankData);
};

// The indices start at 0 here, while the current record uses -1 for none. A save without any such
// data is recognized by the empty optional in UserData and not by these values.
struct DailyRewardsData {
    int32_t lastReceivedRewardDayOfYear = 0;
    int32_t lastReceivedRewardIndex = 0;
    int32_t receivedRewardsCount = 0;
    int32_t lastReceivedGiftIndex = 0;
    int32_t actualRewardWeekIndex = 0;
    int32_t lastReceivedRewardYear = 0;
    RECORD(DailyRewardsData);
};

struct CascadeEventStageSaveData {
    int32_t tokensRequired = 0;
    // Uses the older reward numbers, for example 1 for a joker. ToCurrent does not translate them.
    // This format has no rewardSchemaVersion, and the 0 in the current record marks the numbers as
    // old.
    int32_t rewardType = 0;
    int32_t rewardAmount = 0;
    RECORD(CascadeEventStageSaveData);
};

struct CascadeEventDomainSaveData {
    std::optional<std::string> id;
    int32_t eventType = 0;
    int32_t scheduleType = 0;
    int32_t startWeekday = 0;
    int64_t startTimeTicks = 0;
    int32_t durationSeconds = 0;
    int32_t tokenSourceType = 0;
    int32_t tokensPerUnit = 0;
    int32_t multiplierType = 0;
    int32_t multiplierValue = 0;
    std::vector<CascadeEventStageSaveData> stages;
    int32_t minLevel = 0;
    RECORD(CascadeEventDomainSaveData);
};

struct CascadeEventCompletedStageData {
    int32_t stageIndex = 0;
    int32_t previousStageProgress = 0;
    int32_t newStageProgress = 0;
    int32_t maxStageProgress = 0;
    bool hasPickedUpReward = false;
    RECORD(CascadeEventCompletedStageData);
};

// Here stagesData and hasShownEntryFlow come before hasBlockOnResourceCollection, but in the
// current record they are at the end. The order here belongs to the file and must not be adapted.
struct CascadeEventsProgressData {
    std::optional<CascadeEventDomainSaveData> domainSaveData;
    std::optional<std::string> activeEventId;
    Engine::StoredTime eventStartTime;
    int32_t currentStageIndex = 0;
    int32_t totalTokens = 0;
    int32_t levelTokens = 0;
    bool isCompleted = false;
    std::vector<CascadeEventCompletedStageData> stagesData;
    bool hasShownEntryFlow = false;
    bool hasBlockOnResourceCollection = false;
    double utcOffsetHours = 0;
    int32_t potentialWinTokensForLevelWin = 0;
    RECORD(CascadeEventsProgressData);
};

struct CascadeEventsPersistentData {
    bool hasShownBarFirstTime = false;
    bool hasShownBarUnlock = false;
    bool isGoldenCardTutorialShown = false;
    RECORD(CascadeEventsPersistentData);
};

// Both parts can be absent here, while the current CascadeEventsData holds them directly and so
// has a value for each.
struct CascadeEventsData {
    std::optional<CascadeEventsProgressData> progressData;
    std::optional<CascadeEventsPersistentData> persistentData;
    RECORD(CascadeEventsData);
};

struct PuzzleEventArtworkPartData {
    int32_t currencyPrice = 0;
    bool isBought = false;
    RECORD(PuzzleEventArtworkPartData);
};

struct PuzzleEventArtworkData {
    std::optional<std::string> puzzleId;
    std::optional<std::vector<PuzzleEventArtworkPartData>> parts;
    bool isUnlocked = false;
    bool isCompleted = false;
    bool isRewardClaimed = false;
    bool shouldShowTransition = false;
    bool markForClaimReward = false;
    RECORD(PuzzleEventArtworkData);
};

struct PuzzleEventTutorialData {
    bool isForceTutorialShown = false;
    bool isBuyPuzzleTutorialShown = false;
    RECORD(PuzzleEventTutorialData);
};

struct PuzzleEventData {
    std::optional<std::string> eventId;
    // The spelling of this name and of isForcedSheduled matters, because the copy to the current
    // record goes by name. A correction on one side only would separate the two.
    int64_t eventStarTimeTicks = 0;
    int64_t eventEndTimeTicks = 0;
    int32_t currencyAmount = 0;
    std::optional<std::vector<PuzzleEventArtworkData>> puzzleArtworkDatas;
    bool isUnderLevelPopupShown = false;
    bool isForcedSheduled = false;
    bool isStarted = false;
    bool isFinished = false;
    bool isGrandRewardClaimed = false;
    int32_t currentStage = 0;
    int32_t currentPhase = 0;
    int64_t phaseStartTimeTicks = 0;
    bool isGiftPopupShown = false;
    std::optional<PuzzleEventTutorialData> tutorialData;
    bool isWidgetUnlockShown = false;
    RECORD(PuzzleEventData);
};

struct QuestEntryData {
    std::optional<std::string> questId;
    int32_t status = 0;
    int32_t progress = 0;
    int32_t stage = 0;
    RECORD(QuestEntryData);
};

struct QuestsData {
    std::vector<QuestEntryData> entries;
    RECORD(QuestsData);
};

struct MovesOfferSaveData {
    bool hasEverPurchased = false;
    int32_t dayShowCount = 0;
    Engine::StoredTime lastShowDate;
    RECORD(MovesOfferSaveData);
};

// The member count decides how far a file reaches into this list: 8 members end with shopData, 9
// with hmac, and all 27 with movesOfferData.
struct UserData {
    int32_t schemaVersion = 0;
    int32_t targetSchemaVersion = 0;
    std::optional<UserProgressData> userProgress;
    std::optional<RateUsData> rateUsData;
    std::optional<UserSettingsData> userSettings;
    std::optional<JokerTutorialData> jokerTutorialData;
    // Still has a place in the file and has to be read, or shopData and everything after it would
    // be taken from the wrong bytes. The same goes for `hmac`.
    std::vector<uint8_t> nonce;  // `nonce` and `hmac` are no longer used
    std::optional<ShopData> shopData;
    std::vector<uint8_t> hmac;
    std::optional<AdsLimitationState> adsLimitationState;
    std::optional<NoInternetData> noInternet;
    std::optional<UpdatePopupData> updatePopupData;
    std::optional<CompensationData> compensationData;
    std::optional<WinStreakData> winStreakData;
    std::optional<InGameStreakData> inGameStreakData;
    std::optional<StarterOfferData> starterOfferData;
    std::optional<TutorialData> lockersTutorialData;
    std::optional<WeekendRaceEventData> weekendRaceEventData;
    std::optional<UserDynamicDifficultyData> dynamicDifficultyData;
    std::optional<LivesData> livesData;
    std::optional<PiggyBankData> piggyBankData;
    std::optional<TutorialData> puzzleCardTutorialData;
    std::optional<DailyRewardsData> dailyRewardsData;
    std::optional<CascadeEventsData> cascadeEventsData;
    std::optional<PuzzleEventData> puzzleEventData;
    std::optional<QuestsData> questsData;
    std::optional<MovesOfferSaveData> movesOfferData;
    RECORD(UserData);
    void ReadBinary(Engine::BinaryReader& reader);

    // Returns false for files in the two older formats, which can look like this one. They have 7 and 8 members; this
    // format has at least 9.
    bool IsIntact() const { return memberCount >= 9; }
    // Also 0 before ReadBinary has run, so IsIntact() is false for a UserData that was never read.
    size_t memberCount = 0;  // number of members in the file; 0 if the file contains no record
};

// Does not check IsIntact(), so the caller has to do it first. The result is a separate record,
// and `former` is not changed.
Saves::UserData ToCurrent(const UserData& former);

}
