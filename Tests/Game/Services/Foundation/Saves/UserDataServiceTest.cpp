/*
 * Runs the save service inside a whole set of player parts on a temporary folder and checks what
 * reaches the disk. A typical test changes `saves.Data()`, requests a save, lets simulated time
 * pass and then starts a second `PlayerParts` on the same folder to see what the next start would
 * load. Log lines serve as the count of writes. The last two tests need no file: they check the
 * counter of offer shows and the reading of snapshots from text.
 */
#include "Game/Services/Foundation/Saves/UserDataService.h"

#include "Engine/Records/AJson.h"
#include "Game/Services/Foundation/Saves/OfferShows.h"
#include "Game/Services/Foundation/Saves/SaveAfterPurchase.h"
#include "Game/Services/Foundation/Saves/UserDataSnapshot.h"
#include "Tests/Game/Services/Player/Economy/PlayerParts.h"

namespace Game::Services::Saves {
namespace {

struct TrialData {
    static constexpr std::string_view NameInSave = "trialData";
    int32_t wins = 0;
    RECORD(TrialData);
};
RECORD_MEMBERS(TrialData, "Tests.TrialData", wins)

struct UserDataServiceTest : PlayerFixture {
    UserDataService& saves = Get<UserDataService>();

    UserDataServiceTest() {
        RunFor(1);
        // `Writes()` counts all log lines, not only those about saves, so the lines logged while
        // starting must go first.
        log.lines.clear();
    }
    size_t Writes() const { return log.lines.size(); }
    // Reads the level through newly started parts, so the result comes from the folder and not
    // from the memory of `saves`.
    int32_t KeptLevel() {
        PlayerParts next(folder.Path());
        next.Start();
        return next.Data().userProgress.currentLevel;
    }
};

TEST_F(UserDataServiceTest, SeveralSavesAreCombinedAndLeavingTheGameSavesTheLastChanges) {
    for (int i = 0; i < 3; ++i) {
        ++saves.Data().userProgress.currentLevel;
        saves.SavePlayerData();
    }
    RunFor(0.13);
    EXPECT_EQ(Writes(), 1u);

    // This change is made without asking for a save. Gaining the focus must not write it, losing
    // the focus must.
    saves.Data().userProgress.currentLevel = 7;
    windowEvent.Fire(Engine::Drawing::FocusEvent{true});
    RunFor(1);
    EXPECT_EQ(Writes(), 1u);
    windowEvent.Fire(Engine::Drawing::FocusEvent{false});
    RunFor(1);
    EXPECT_EQ(Writes(), 2u);
    EXPECT_EQ(KeptLevel(), 7);
}

TEST_F(UserDataServiceTest, TheRecordOfAFeatureIsKeptEvenByVersionsWithoutIt) {
    TrialData& trial = saves.Data<TrialData>();
    trial.wins = 3;
    Wait(saves.SavePlayerDataAsync());
    {
        // A version of the game without the feature saves the record with everything else.
        PlayerParts older(folder.Path());
        older.Start();
        Wait(older.Get<UserDataService>().SavePlayerDataAsync());
    }
    // `older` has loaded and rewritten the file without ever asking for `TrialData`. The 3 can
    // only arrive here if the unknown record was carried through.
    PlayerParts next(folder.Path());
    next.Start();
    EXPECT_EQ(next.Get<UserDataService>().Data<TrialData>().wins, 3);

    Wait(saves.DeleteSaveData());
    // `trial` was obtained before the deletion: the record is reset in place, so references held
    // by features stay usable.
    EXPECT_EQ(trial.wins, 0);
}

TEST_F(UserDataServiceTest, AFailedSaveOfAPurchaseIsRetried) {
    const auto fillDisk = [&] { std::filesystem::create_symlink("/dev/full", folder / "Data/playerSaveData2.bin.tmp"); };
    int failures = 0;
    const auto give = [&](int32_t level) {
        saves.Data().userProgress.currentLevel = level;
        // A failed write removes the link, so each attempt that has to fail needs a new one.
        fillDisk();
        auto saving = SaveAfterPurchase(saves, frame, [&](const std::string&) { ++failures; });
        // The first attempt has to end before the link is created again, because `create_symlink`
        // throws if the link still exists.
        worker.Finish();
        // After a failed save, `saves` tries once more by itself. This second attempt must fail, too.
        fillDisk();
        RunFor(0.2);
        EXPECT_FALSE(saving.IsDone());
        return saving;
    };
    const auto alone = give(7);
    RunFor(2);
    EXPECT_TRUE(alone.IsDone());
    EXPECT_EQ(KeptLevel(), 7);

    const auto withAnother = give(8);
    // An ordinary save also stores the purchase. It ends the waiting task after 0.21 seconds,
    // without the longer wait that `alone` needed.
    saves.SavePlayerData();
    RunFor(0.2);
    RunFor(0.01);
    EXPECT_TRUE(withAnother.IsDone());
    EXPECT_EQ(KeptLevel(), 8);
    // Each call of `give` makes two writes fail, but the callback runs once per purchase: 2 calls
    // for 4 failed writes.
    EXPECT_EQ(failures, 2);
}

TEST_F(UserDataServiceTest, DeletingTheSaveResetsThePlayer) {
    saves.Data().userProgress.currentLevel = 7;
    Wait(saves.SavePlayerDataAsync());
    Wait(saves.DeleteSaveData());
    EXPECT_TRUE(IsCurrentLevelTutorial(saves.Data()));
    EXPECT_EQ(Engine::AJson::Serialize(saves.Data()),
              Engine::AJson::Serialize(NewUserData(Engine::ToLocal(clock.UtcNow()))));
    EXPECT_EQ(KeptLevel(), 0);
}

TEST_F(UserDataServiceTest, TheSaveCountsHowOftenAnOfferWasShownAtEachPlacement) {
    auto& shows = saves.Data().offerShowIterationData;
    EXPECT_EQ(GetShowTimes(shows, "pack", "shop"), 0);
    // The count belongs to the pair of offer and placement: "shop" reaches 2 while "win" starts at
    // 1, which makes two entries.
    for (const int32_t times : {1, 2}) EXPECT_EQ(RegisterShow(shows, "pack", "shop"), times);
    EXPECT_EQ(RegisterShow(shows, "pack", "win"), 1);
    EXPECT_EQ(shows.entries.size(), 2u);
}

TEST_F(UserDataServiceTest, ASaveWhoseMemberNamesStartWithACapitalIsRead) {
    const auto data = ReadSnapshot(
        R"({"Nonce":[1],"SchemaVersion":3,"UserProgress":{"CurrentLevel":4,"CoinsCount":-1,"CoinsStartAmountReceived":true},)"
        R"("UserSettings":{"SoundEnabled":false},"WinStreakData":null,)"
        R"("CompensationData":{"Compensations":[{"Version":"1.5","Received":true}]}})");
    ASSERT_TRUE(data);
    EXPECT_EQ(data->userProgress.currentLevel, 4);
    EXPECT_EQ(data->userProgress.coinsCount, -1);
    // Members missing from the text keep their defaults, here -1, and a null object such as
    // `WinStreakData` does the same.
    EXPECT_EQ(data->userProgress.boosterHintCount, -1);
    EXPECT_TRUE(!data->userSettings.soundEnabled && data->userSettings.musicEnabled);
    EXPECT_EQ(data->compensationData.compensations.at(0).version, "1.5");
    EXPECT_TRUE(data->winStreakData.shouldShowWinStreakInfoPopup);
    // Text that is cut off or isn't an object gives an empty result, not an exception.
    EXPECT_FALSE(ReadSnapshot("{"));
    EXPECT_FALSE(ReadSnapshot("7"));
}

}
}
