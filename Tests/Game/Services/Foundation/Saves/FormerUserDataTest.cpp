/*
 * Checks that saves in three former binary layouts are turned into the current UserData without
 * loss. FormerSave writes such a save from the tables in Records and notes which value belongs at
 * which path. The tests put the bytes into the data folder, run UserDataLoader on it and flatten
 * the loaded data into the same kind of paths, so that the two can be compared as text. Further
 * tests cover damaged files, the backup copy, a file that cannot be opened, and saves that lack
 * members.
 */
#include "Engine/Json/JsonReader.h"
#include "Engine/Records/AJson.h"
#include "Game/Services/Foundation/Saves/Records/UserData.h"
#include "Game/Services/Foundation/Saves/UserDataLoader.h"
#include "Tests/Game/Services/Foundation/Storage/StorageFixture.h"

namespace Game::Services::Saves {
namespace {

// The members of the records in old saves, in the order in which they are stored. A member is written as TYPE:NAME.
// NAME is its name in the current save, or empty if the current save does not have it. Types:
//   b bool   i int32   l int64   f float   d double   t time   s text   B bytes   I ten int32   F ten floats
//   {X} a record   [X] a list with one record
// A record whose name begins with * stores its number of members in four bytes instead of one.
const std::map<std::string_view, std::string_view> Records = {
    {"UserData 1.13.0",
     "i: i: {UserProgressData}:userProgress {*RateUsData}:rateUsData {UserSettingsData}:userSettings "
     "{*JokerTutorialData}:jokerTutorialData B: {ShopData}:shopData B: {AdsLimitationState}:adsLimitationState "
     "{NoInternetData}:noInternet {UpdatePopupData}:updatePopupData {CompensationData}:compensationData "
     "{WinStreakData}:winStreakData {InGameStreakData}:inGameStreakData {StarterOfferData}:starterOfferData "
     "{TutorialData}:lockersTutorialData {WeekendRaceEventData}:weekendRaceEventData "
     "{UserDynamicDifficultyData}:dynamicDifficultyData {LivesData}:livesData {PiggyBankData}:piggyBankData "
     "{TutorialData}:puzzleCardTutorialData {DailyRewardsData}:dailyRewardsData {CascadeEventsData}:cascadeEventsData "
     "{PuzzleEventData}:puzzleEventData {QuestsData}:questsData {MovesOfferSaveData}:movesOfferData"},
    {"UserProgressData",
     "i:boosterUndoCount i:totalLevelCompleted i:boosterHintCount i:currentLevel i:coinsCount b:coinsStartAmountReceived "
     "i:lastOpenedLevelId i:boosterWildJokerCount i:paywallAttempts b:isRestartState"},
    {"*RateUsData", "b:pendingToShowRateUs b:canShowRateUs"},
    {"UserSettingsData", "b:soundEnabled b:vibrationEnabled b:musicEnabled"},
    {"ShopData",
     "t:lastTimeCoinsForReward b:adsRemoved i:freePacksInRowCount s:restoredNoAds b:purchasedMade i:pendingCoins "
     "t:lastTimePurchased"},
    {"StarterOfferData", "t:lastTimeOfferShown i:offerType i:showTimesCount i:finishReasonType s:contentId"},
    {"UpdatePopupData", "t:lastTimePopupShown"},
    {"WinStreakData",
     "b:hasPlayerStartedEvent t:eventEndTime {CurrentStreakMilestoneInfo}:currentStreakMilestoneInfo "
     "i:lastClaimedMilestoneIndex b:shouldShowWinStreakInfoPopup i:winStreakKeyAmountPerWin "
     "[StoredWinStreakMilestone]:winStreakMilestones i:lastShownStageProgress b:hasUserAcceptedLoseStreak "
     "i:pendingResourceRewardAmountForWin b:eventEndTimeStoredAsUtc"},
    {"CurrentStreakMilestoneInfo", "i:stageIndex i:currentProgress i:maxProgress"},
    {"StoredWinStreakMilestone", "[StoredWinStreakAward]:rewards s:chestId i:maxProgress"},
    {"StoredWinStreakAward", "s:iconId i:amount"},
    {"WeekendRaceEventData",
     "s:id l:startDateTicks l:endDateTicks {WeekendActiveRaceData}:activeRaceData i:currentStage b:isForced "
     "b:isTutorialShown b:isWelcomePopupShown i:lastRacePosition i:raceNumber b:isFinished b:isStarted i:utcDelta"},
    {"WeekendActiveRaceData",
     "i:playerStartLevel i:playerFinishPlace i:playerLastSeenProgress i:targetLevelsCount b:isFinished "
     "[WeekendRaceParticipantData]:participantDatas t:progressSetDate i:playerFinishLevel"},
    {"WeekendRaceParticipantData",
     "l:startDateTicks l:finishDateTicks F:intervals i:finishPosition i:currentProgress i:lastSeenProgress s:name "
     "f:minStageDuration l:resultSetDateTicks"},
    {"UserDynamicDifficultyData", "i:pointer i:startLevel i:penalty I:restartProgressCount I:progress f:currentWinrate"},
    {"QuestsData", "[QuestEntryData]:entries"},
    {"QuestEntryData", "s:questId i:status i:progress i:stage"},
    {"AdsLimitationState", "t:resetDate i:reviveWatchedCount i:boosterWatchedCount"},
    {"CascadeEventsData", "{CascadeEventsProgressData}:progressData {CascadeEventsPersistentData}:persistentData"},
    {"CascadeEventsProgressData",
     "{CascadeEventDomainSaveData}:domainSaveData s:activeEventId t:eventStartTime i:currentStageIndex i:totalTokens "
     "i:levelTokens b:isCompleted [CascadeEventCompletedStageData]:stagesData b:hasShownEntryFlow "
     "b:hasBlockOnResourceCollection d:utcOffsetHours i:potentialWinTokensForLevelWin"},
    {"CascadeEventDomainSaveData",
     "s:id i:eventType i:scheduleType i:startWeekday l:startTimeTicks i:durationSeconds i:tokenSourceType i:tokensPerUnit "
     "i:multiplierType i:multiplierValue [CascadeEventStageSaveData]:stages i:minLevel"},
    {"CascadeEventStageSaveData", "i:tokensRequired i:rewardType i:rewardAmount"},
    {"CascadeEventCompletedStageData",
     "i:stageIndex i:previousStageProgress i:newStageProgress i:maxStageProgress b:hasPickedUpReward"},
    {"CascadeEventsPersistentData", "b:hasShownBarFirstTime b:hasShownBarUnlock b:isGoldenCardTutorialShown"},
    {"CompensationData", "[Compensation]:compensations"},
    {"Compensation", "s:version b:popupWasShown b:received"},
    {"DailyRewardsData",
     "i:lastReceivedRewardDayOfYear i:lastReceivedRewardIndex i:receivedRewardsCount i:lastReceivedGiftIndex "
     "i:actualRewardWeekIndex i:lastReceivedRewardYear"},
    {"InGameStreakData", "b:shouldShowInGameStreakTutorial"},
    {"*JokerTutorialData", "b:tutorialShown b:tutorialShownNew"},
    {"TutorialData", "b:isTutorialShown"},
    {"PuzzleEventTutorialData", "b:isForceTutorialShown b:isBuyPuzzleTutorialShown"},
    {"LivesData",
     "i:currentLives b:isInited i:purchasesByAdsInDay i:purchasesByCurrencyInDay l:limitsResetTime l:startRestoreTime "
     "l:infiniteLivesFinishTime i:reservedLivesAmount l:livesReservationTime"},
    {"MovesOfferSaveData", "b:hasEverPurchased i:dayShowCount t:lastShowDate"},
    {"NoInternetData", "i:levelsWithoutInternet"},
    {"PiggyBankData", "t:lastTimeOfferShown i:offerType i:showTimesCount i:finishReasonType i:earnedCoins s:contentId"},
    {"PuzzleEventData",
     "s:eventId l:eventStarTimeTicks l:eventEndTimeTicks i:currencyAmount [PuzzleEventArtworkData]:puzzleArtworkDatas "
     "b:isUnderLevelPopupShown b:isForcedSheduled b:isStarted b:isFinished b:isGrandRewardClaimed i:currentStage "
     "i:currentPhase l:phaseStartTimeTicks b:isGiftPopupShown {PuzzleEventTutorialData}:tutorialData b:isWidgetUnlockShown"},
    {"PuzzleEventArtworkData",
     "s:puzzleId [PuzzleEventArtworkPartData]:parts b:isUnlocked b:isCompleted b:isRewardClaimed b:shouldShowTransition "
     "b:markForClaimReward"},
    {"PuzzleEventArtworkPartData", "i:currencyPrice b:isBought"},

    {"UserData 0.1.72",
     "{OldProgress}:userProgress {OldSettings}:userSettings {OldRateUs}:rateUsData {OldJoker}:jokerTutorialData "
     "{OldShop}:shopData {OldAds}:adsLimitationState {OldNoInternet}: i:"},
    {"OldProgress",
     "i:currentLevel i:boosterHintCount i:boosterUndoCount i:totalLevelCompleted {OldLevel}: i:coinsCount "
     "b:coinsStartAmountReceived i:lastOpenedLevelId"},
    {"OldSettings", "b:soundEnabled b:vibrationEnabled b: b:"},
    {"OldRateUs", "b:pendingToShowRateUs b:canShowRateUs"},
    {"OldJoker", "b:tutorialShown"},
    {"OldShop",
     "t:lastTimeCoinsForReward b:adsRemoved i:freePacksInRowCount s:restoredNoAds b:purchasedMade i:pendingCoins t: b: i: "
     "s: "
     "b: i:"},
    {"OldAds", "t:resetDate i:reviveWatchedCount i:boosterWatchedCount t: i: i:"},
    {"OldNoInternet", "i:"},
    {"OldLevel", "i: i: s: [OldStack]: {OldDeck}: [OldHomeSlot]:"},
    {"OldStack", "[OldCard]:"},
    {"OldDeck", "[OldCard]: [OldCard]:"},
    {"OldHomeSlot", "{OldCard}: [OldCard]: b: b:"},
    {"OldCard", "s: i:"},

    {"UserData 0.1.62",
     "{OldestProgress}:userProgress {OldSettings}:userSettings {OldRateUs}:rateUsData {OldJoker}:jokerTutorialData "
     "{OldestShop}:shopData {OldestAds}:adsLimitationState i:"},
    {"OldestProgress",
     "i:currentLevel i:boosterHintCount i:boosterUndoCount i:totalLevelCompleted {OldLevel}: i:coinsCount b: i:"},
    {"OldestShop", "t:lastTimeCoinsForReward b:adsRemoved i:freePacksInRowCount s:restoredNoAds b:purchasedMade i:"},
    {"OldestAds", "t:resetDate i: i: i:reviveWatchedCount i:boosterWatchedCount"},
};

using Values = std::map<std::string, std::string>;

// Writes an old save. Its members have different values, so that the test notices if two of them are mixed up. `kept`
// has the values that the current save must contain, by path.
struct FormerSave {
    std::string bytes;
    // The values are JSON text, as ValuesOf returns them: a text member has its quotes here, and a
    // bool is "true" or "false".
    Values kept;

    // The root has the empty path, so the paths of its members begin with a dot, as in
    // ".userProgress.currentLevel".
    explicit FormerSave(std::string_view root) { AddRecord(root, ""); }

private:
    // Grows with each member written, records and dropped members included, and supplies the
    // values. In the save 0.1.62, userProgress is member 1, so its currentLevel is 2 and its
    // boosterHintCount is 3. A change in a table shifts the values after it, which is why the
    // tests do not spell them out.
    int32_t m_count = 0;

    // Copies the bytes as they lie in memory, so the type of the argument sets the width in the
    // file. Callers must pass exactly int32_t, uint8_t and so on, and the low byte has to come
    // first, as in the saves written by hand below.
    template <class Number>
    void Add(Number number) {
        bytes.append(reinterpret_cast<const char*>(&number), sizeof number);
    }
    // Two lengths precede the text, the first with its bits inverted: "text12" is written as -7,
    // then 6, then six bytes.
    void AddText(const std::string& text) {
        Add(~static_cast<int32_t>(text.size()));
        Add(static_cast<int32_t>(text.size()));
        bytes += text;
    }

    // A record is its number of members followed by the members without names, so the reader can
    // tell them apart by their position alone. An unknown name makes Records.at throw.
    void AddRecord(std::string_view name, const std::string& place) {
        std::istringstream members{std::string(Records.at(name))};
        const std::vector<std::string> all(std::istream_iterator<std::string>(members), {});
        if (name.starts_with('*')) {
            Add(static_cast<int32_t>(all.size()));
        } else {
            Add(static_cast<uint8_t>(all.size()));
        }
        for (const std::string& member : all) {
            // Splits "i:coinsCount" into the kind "i" and the name "coinsCount". For "i:" the name
            // is empty.
            const size_t colon = member.find(':');
            const std::string memberName = member.substr(colon + 1);
            // A member that the current save does not have gets the path "-". If it is a record, its own members get
            // this path, too.
            const bool isKept = !memberName.empty() && place != "-";
            AddMember(member.substr(0, colon), isKept ? place + "." + memberName : "-");
        }
    }

    // Writes the number and notes the same value as text. boolalpha makes a bool read as in JSON
    // instead of 1 or 0.
    template <class Number>
    void AddNumber(Number number, const std::string& place) {
        Add(number);
        std::ostringstream text;
        text << std::boolalpha << number;
        kept[place] = text.str();
    }

    template <class Number>
    void AddNumbers(const std::string& place) {
        // The length comes first, as with any list. The elements get the paths ".0" to ".9" and
        // values of their own, so a shifted list is noticed.
        Add(int32_t{10});
        for (int i = 0; i < 10; ++i) AddNumber(static_cast<Number>(++m_count), place + "." + std::to_string(i));
    }

    void AddMember(const std::string& kind, const std::string& place) {
        ++m_count;
        // Neighbouring flags get opposite values, so swapping them shows up: member 2 is true,
        // member 3 false.
        if (kind == "b") return AddNumber(m_count % 2 == 0, place);
        // `pointer` is an index into ten values, so it must be less than 10.
        if (kind == "i") return AddNumber(place.ends_with(".pointer") ? 7 : m_count, place);
        // Far beyond the range of int32, so a reader that takes just four bytes cannot pass. Times
        // are stored like plain int64 numbers.
        if (kind == "l" || kind == "t") return AddNumber(int64_t{638'000'000'000'000'000} + m_count, place);
        // The fraction shows whether the member was really read as a floating-point number. Halves
        // and quarters are exact in binary, so the text is the same on both sides.
        if (kind == "f") return AddNumber(static_cast<float>(m_count) + 0.5f, place);
        if (kind == "d") return AddNumber(m_count + 0.25, place);
        if (kind == "I") return AddNumbers<int32_t>(place);
        if (kind == "F") return AddNumbers<float>(place);
        if (kind == "s") {
            AddText("text" + std::to_string(m_count));
            kept[place] = "\"text" + std::to_string(m_count) + "\"";
        } else if (kind == "B") {
            // Two bytes after their length. They are not noted in kept, because the tables give
            // members of this kind no name.
            Add(int32_t{2});
            bytes += "xy";
        } else {
            // A list is its length, here 1, and then its record, whose path gets the index ".0". A
            // dropped list keeps the bare "-", so that AddRecord still recognises it and drops its
            // members too.
            if (kind[0] == '[') Add(int32_t{1});
            const std::string inner = kind[0] == '[' && place != "-" ? place + ".0" : place;
            // Cuts off the brackets: "{*RateUsData}" becomes "*RateUsData", with the star that the
            // key in Records has.
            AddRecord(std::string_view(kind).substr(1, kind.size() - 2), inner);
        }
    }
};

// Collects all values of a JSON text by their path, such as ".livesData.currentLives".
void Flatten(Engine::JsonReader& reader, const std::string& place, Values& values) {
    using enum Engine::JsonToken;
    // On entry the reader stands on the first token of a value, and on return on its last one. The
    // loops below rely on this when they call Next.
    if (reader.Token() == StartObject) {
        while (reader.Next() == Name) {
            const std::string name = reader.Text();
            reader.Next();
            Flatten(reader, place + "." + name, values);
        }
    } else if (reader.Token() == StartArray) {
        // An empty list or object leaves no entry at all, so it differs from null, which is kept
        // as "null".
        for (int i = 0; reader.Next() != EndArray; ++i) Flatten(reader, place + "." + std::to_string(i), values);
    } else {
        // Takes the value as it is written in the JSON, with the quotes of a text.
        values[place] = reader.Skip();
    }
}

Values ValuesOf(const UserData& data) {
    Values values;
    const std::string json = Engine::AJson::Serialize(data);
    Engine::JsonReader reader(json);
    // Moves to the first token, where Flatten expects the reader to be.
    reader.Next();
    Flatten(reader, "", values);
    values.erase(".payerRvLimitData.resetDate");  // set by the system clock, not by the test's clock
    return values;
}

struct FormerUserDataTest : Storage::StorageFixture {
    // What the loader reported, by key. A later load overwrites the same key, so a check must
    // follow the load it is about.
    std::map<std::string, std::string> report;

    // Makes a new loader for each load, as after a restart, so what it finds can come just from
    // the folder.
    UserData Load() {
        UserDataLoader loader(storage, clock, log,
                              [this](const std::string& key, const std::string& value) { report[key] = value; });
        return Wait(loader.LoadAsync());
    }
    // An empty string stands for a file that does not exist, not for an empty file.
    UserData Load(const std::string& main, const std::string& backup = "") {
        // Also removes what an earlier load has written. Otherwise that newer save would be used
        // and the given bytes ignored.
        std::filesystem::remove_all(folder / "Data");
        if (!main.empty()) folder.Write("Data/playerSaveData.bin", main);
        if (!backup.empty()) folder.Write("Data/playerSaveData__bak.bin", backup);
        return Load();
    }
    // What a game without a save begins with, at the time of the test's clock.
    Values NewPlayer() { return ValuesOf(NewUserData(Engine::ToLocal(clock.UtcNow()))); }
};

TEST_F(FormerUserDataTest, SavesOfAllFormerVersionsAreRead) {
    // The number is a lower limit for the kept values. It guards against a table that loses its
    // names, which would leave almost nothing to compare.
    for (const auto& [version, keptValues] : {std::pair{"1.13.0", 200u}, {"0.1.72", 20u}, {"0.1.62", 15u}}) {
        FormerSave former("UserData " + std::string(version));
        // The dropped members share the path "-", which does not occur in a loaded save.
        former.kept.erase("-");
        EXPECT_GT(former.kept.size(), keptValues);
        // Members that the old version did not have are expected to be as for a new player, and
        // the kept values go on top.
        Values expected = NewPlayer();
        for (const auto& [place, value] : former.kept) expected[place] = value;
        const UserData data = Load(former.bytes);
        const Values values = ValuesOf(data);
        for (const auto& [place, value] : expected) {
            const auto found = values.find(place);
            // A new player has null here. The loaded save has a list or a record instead, whose values have longer
            // paths.
            if (found == values.end() && value == "null") continue;
            EXPECT_EQ(found == values.end() ? "nothing" : found->second, value) << version << " " << place;
        }
        EXPECT_EQ(report["user_data_migration_status"], "success");

        // Once there is a new save, the old one is ignored.
        folder.Write("Data/playerSaveData.bin", "x");
        EXPECT_EQ(ValuesOf(Load()), values);
        EXPECT_EQ(report["user_data_migration_version"], "1");
    }
}

TEST_F(FormerUserDataTest, ADamagedSaveIsReplacedByItsCopy) {
    const FormerSave former("UserData 1.13.0");
    // An intact save supplies the reference value. It must not be 0, or else a lost save could
    // pass for a loaded one.
    const int32_t coins = Load(former.bytes).userProgress.coinsCount;
    ASSERT_GT(coins, 0);
    const struct {
        const char* name;
        std::string bytes;
    } cases[] = {
        {"none", ""},
        {"cut short", former.bytes.substr(0, 300)},
        {"one member too many", "\x1c" + former.bytes.substr(1)},
        {"no record", "\xff"},
        {"text", "{\"coins\": 5}"},
    };
    // The copy is intact each time, so the coins must come through whatever is wrong with the main
    // file.
    for (const auto& entry : cases) EXPECT_EQ(Load(entry.bytes, former.bytes).userProgress.coinsCount, coins) << entry.name;

    // Without a copy the damaged save leads to a new player, and the report says "failed". The
    // damaged file stays as it was, byte for byte. Without any file the result is the same new
    // player, but the report says "not_needed".
    EXPECT_EQ(ValuesOf(Load(cases[1].bytes)), NewPlayer());
    EXPECT_EQ(report["user_data_migration_status"], "failed");
    EXPECT_EQ(folder.Read("Data/playerSaveData.bin"), cases[1].bytes);
    EXPECT_EQ(ValuesOf(Load("")), NewPlayer());
    EXPECT_EQ(report["user_data_migration_status"], "not_needed");
}

TEST_F(FormerUserDataTest, ASaveThatCannotBeOpenedIsNotReplaced) {
    const FormerSave former("UserData 1.13.0");
    // The failure lies in opening the file and not in its content. The good copy next to it must
    // not be used then, because the main save may be newer and readable later.
    std::filesystem::create_directories(folder / "Data/playerSaveData.bin");  // a folder cannot be read as a file
    folder.Write("Data/playerSaveData__bak.bin", former.bytes);
    EXPECT_THROW(Load(), std::filesystem::filesystem_error);
    // A new save written at this point would make later loads ignore the former one, and the
    // player's progress would be lost.
    EXPECT_FALSE(std::filesystem::exists(folder / "Data/playerSaveData2.bin"));
    // Clears the folder away and puts a readable file in its place: the progress can still be
    // loaded after the failed attempt.
    EXPECT_GT(Load(former.bytes).userProgress.coinsCount, 0);
}

TEST_F(FormerUserDataTest, MissingMembersHaveTheirDefaultValues) {
    using namespace std::string_literals;
    // Eight zero bytes, which fill the two unnamed int32 members at the start of the save.
    const std::string version(8, '\0');
    // An absent record is the byte 0xff in place of its number of members. Lists, byte arrays and
    // the records with a star have a number of four bytes, so there it is -1.
    const std::string none = "\xff", noList = "\xff\xff\xff\xff";
    UserData nothing =
        Load("\x1b" + version + none + noList + none + noList + noList + none + noList + std::string(18, '\xff'));
    // The load has filled in a date. It is replaced by the time that a new player gets from the
    // test's clock, so that the comparison is about the other members.
    EXPECT_FALSE(nothing.adsLimitationState.resetDate.IsNever());
    nothing.adsLimitationState.resetDate = Engine::StoredTime::Unspecified(Engine::ToLocal(clock.UtcNow()));
    EXPECT_EQ(ValuesOf(nothing), NewPlayer());

    // In this save, userProgress has only two members, rateUsData one, and userSettings two. jokerTutorialData has
    // three, which is one too many, so all three are ignored.
    const UserData data = Load("\x9" + version + "\2\7\0\0\0\x8\0\0\0"s + "\1\0\0\0\1"s + "\2\1\0"s + "\3\0\0\0\1\1\1"s +
                               noList + none + noList);
    // The first byte, 9, ends the save after the second byte array. In userProgress the 2 is
    // followed by 7 and 8, which go to the first two members of UserProgressData. The suffix s
    // keeps the zero bytes, at which a plain literal would end.
    EXPECT_EQ(data.userProgress.boosterUndoCount, 7);
    EXPECT_EQ(data.userProgress.totalLevelCompleted, 8);
    // The third member is beyond the two stored ones, and its default is -1 and not 0.
    EXPECT_EQ(data.userProgress.boosterHintCount, -1);
    // The first flag is stored as 1 and the second is absent, so true is its default. In the same
    // way musicEnabled is true below, while vibrationEnabled has the stored 0.
    EXPECT_TRUE(data.rateUsData.pendingToShowRateUs && data.rateUsData.canShowRateUs);
    EXPECT_TRUE(data.userSettings.soundEnabled && !data.userSettings.vibrationEnabled && data.userSettings.musicEnabled);
    // The stored flags are all 1, so false shows that the record with too many members was skipped
    // as a whole, while the records before it kept their values.
    EXPECT_FALSE(data.jokerTutorialData.tutorialShown);
}

}
}
