#include <gmock/gmock.h>

#include "Game/Services/Foundation/Deletion/UserDeletionService.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Game/Services/Player/CloudSave/CloudSaveClient.h"
#include "Game/Services/Player/Login/LoginFlowService.h"
#include "Tests/Game/CloudSave/HeadlessPhone.h"
#include "Tests/Game/Flow/Phone.h"

namespace Game {
namespace {

using Services::CloudSave::CloudSaveService;
using Velmora::Login::LoginService;
namespace GameWindowsNames = Services::Windows::GameWindowsNames;

// Two phones of one player, with the same Google account.
struct TwoPhonesTest : testing::Test {
    TwoPhonesTest() {
        for (Phone* phone : {&first, &second}) phone->backend = cloud.Url();
    }

    static Services::Saves::UserData& Progress(Phone& phone) { return phone.Get<Services::Saves::UserDataService>().Data(); }

    static std::pair<int, int> Game(Phone& phone) {
        const auto& progress = Progress(phone).userProgress;
        return {progress.currentLevel, progress.coinsCount};
    }

    static void Begin(Phone& phone) {
        phone.Start();
        phone.WaitUntil([&] { return phone.Get<CloudSaveService>().IsSyncing(); });
        phone.Wait(3);
    }

    static void PlayTo(Phone& phone, int32_t level, int32_t coins) {
        Begin(phone);
        Progress(phone).userProgress.currentLevel = level;
        Progress(phone).userProgress.coinsCount = coins;
        phone.Get<Services::Saves::UserDataService>().SavePlayerData();
        phone.Wait(0.3);
    }

    static void SignInWithGoogle(Phone& phone) {
        auto signingIn =
            phone.Get<Services::Login::LoginFlowService>().SignInWithSocialAsync(Velmora::Login::GoogleAdapterId, {});
        phone.WaitUntil([&] { return signingIn.IsDone() || phone.IsOpen(GameWindowsNames::CloudSaveConflictPopup); });
        phone.RunInBackground(std::move(signingIn));
    }

    // Answers the question which game to keep: "Device" or "Cloud". Presses the button until the window closes, because
    // a new window ignores taps at first.
    static void Choose(Phone& phone, const std::string& game) {
        phone.WaitUntil([&] { return phone.IsOpen(GameWindowsNames::CloudSaveConflictPopup); });
        phone.WaitUntil([&] {
            if (phone.IsOpen(GameWindowsNames::CloudSaveConflictPopup)) phone.Press(game + "/Keep");
            return !phone.IsOpen(GameWindowsNames::CloudSaveConflictPopup);
        });
    }

    static void WaitUntilSynced(Phone& phone) {
        phone.WaitUntil([&] { return phone.Get<CloudSaveService>().SyncPoint() > 0; }, 90);
    }

    Services::SharedBackend cloud;
    Phone first, second;
};

TEST_F(TwoPhonesTest, TheChosenGameIsLoadedEvenIfTheApplicationIsKilled) {
    PlayTo(first, 40, 900);
    SignInWithGoogle(first);
    WaitUntilSynced(first);
    first.Close();

    PlayTo(second, 7, 50);
    SignInWithGoogle(second);
    ASSERT_TRUE(second.IsOpen(GameWindowsNames::CloudSaveConflictPopup)) << second.OpenWindows();
    EXPECT_EQ(Game(second), std::pair(7, 50));

    for (const double moment : {0.05, 0.2, 0.4, 1.0}) {
        second.Press("Cloud/Keep");
        second.Wait(moment);
        second.Kill();
        second.Start();
        second.WaitUntil([&] {
            return second.IsOpen(GameWindowsNames::CloudSaveConflictPopup) || second.Get<CloudSaveService>().IsSyncing();
        });
        const auto game = Game(second);
        EXPECT_TRUE(game == std::pair(7, 50) || game == std::pair(40, 900)) << game.first << " " << game.second;
        if (game.first == 40) break;
        // If no question is open, the accounts were not merged before the kill. Then the player has to sign in again.
        if (!second.IsOpen(GameWindowsNames::CloudSaveConflictPopup)) {
            second.Wait(3);
            SignInWithGoogle(second);
        }
        second.Wait(1);
    }
    if (Game(second).first != 40) {
        Choose(second, "Cloud");
        second.WaitUntil([&] { return second.Application().HasQuit(); });
        Begin(second);
    }
    EXPECT_EQ(Game(second), std::pair(40, 900));
}

TEST_F(TwoPhonesTest, APhoneWithAPendingDeletionGetsNoGameFromTheOtherPhone) {
    PlayTo(first, 40, 900);
    SignInWithGoogle(first);
    WaitUntilSynced(first);
    // The backend refuses to delete the player's data, so the deletion stays pending.
    cloud.SimulateFault({.route = "gdpr", .times = 100, .status = 500});
    auto& saves = first.Get<Services::Saves::UserDataService>();
    first.RunInBackground(saves.DeleteSaveData());
    first.Wait(0.5);
    first.RunInBackground(first.Get<Services::Deletion::UserDeletionService>().Delete());
    first.WaitUntil([&] { return first.Application().HasQuit(); });

    Begin(second);
    SignInWithGoogle(second);
    second.WaitUntil([&] { return second.Application().HasQuit(); });
    PlayTo(second, 45, 950);
    const int uploads = cloud.CallsTo("api/user-progress/update");
    second.WaitUntil([&] { return cloud.CallsTo("api/user-progress/update") > uploads; }, 90);
    second.Close();

    first.Start();
    first.WaitUntil([&] { return first.Get<Velmora::Login::LoginService>().IsSignedIn(); });
    first.Wait(10);
    EXPECT_FALSE(first.Application().HasQuit());
    EXPECT_LT(Progress(first).userProgress.currentLevel, 2);
}

TEST_F(TwoPhonesTest, APendingDeletionDoesNotDeleteTheGameOfTheOtherPhone) {
    PlayTo(first, 40, 900);
    SignInWithGoogle(first);
    WaitUntilSynced(first);
    first.Close();

    PlayTo(second, 7, 50);
    cloud.SimulateFault({.route = "gdpr", .times = 100, .status = 500});
    second.RunInBackground(second.Get<Services::Deletion::UserDeletionService>().Delete());
    second.WaitUntil([&] { return second.Application().HasQuit(); });
    second.Start();
    second.WaitUntil([&] { return second.Get<LoginService>().IsSignedIn(); });
    second.RunInBackground(
        second.Get<Services::Login::LoginFlowService>().SignInWithSocialAsync(Velmora::Login::GoogleAdapterId, {}));
    second.Wait(10);
    cloud.EndFaults();

    Begin(second);
    SignInWithGoogle(second);
    Choose(second, "Cloud");
    second.WaitUntil([&] { return second.Application().HasQuit(); });
    Begin(second);
    EXPECT_EQ(Game(second), std::pair(40, 900));
}

TEST_F(TwoPhonesTest, ASignInFromTheSettingsGetsTheGameOfTheOtherPhone) {
    PlayTo(first, 40, 900);
    SignInWithGoogle(first);
    WaitUntilSynced(first);
    first.Close();

    second.SavePlayerWithWonLevels(7);
    Begin(second);
    const auto openSettings = [&] {
        second.WaitFor(Services::Windows::WindowsNames::MainWindow);
        second.Press("Settings");
        second.Wait(1);
    };
    auto& prompt = second.Get<Platform::PlayGamesStandIn>().prompt;
    openSettings();
    const std::string player = std::exchange(prompt.answer, "");
    second.Press("Ways/SignInButton");
    second.Wait(1);
    EXPECT_EQ(prompt.shown, 1);
    EXPECT_TRUE(second.IsShown("Ways/SignInButton"))
        << "after closing the platform's sign-in, the player must be able to try again";

    prompt.answer = player;
    prompt.seconds = 1;
    second.Press("Ways/SignInButton");
    second.Press("Ways/SignInButton");
    cloud.SimulateFault({.route = "merge", .status = 500});
    Choose(second, "Cloud");
    EXPECT_EQ(prompt.shown, 2);
    second.WaitUntil([&] { return second.IsOpen(GameWindowsNames::SomethingWentWrongPopup); });
    second.Wait(1);
    second.Press("Ok");
    second.WaitUntil([&] { return second.Get<CloudSaveService>().IsSyncing(); });
    EXPECT_EQ(Game(second).first, 7);

    second.Wait(1);
    second.Press("Ways/SignInButton");
    Choose(second, "Cloud");
    second.WaitUntil([&] { return second.Application().HasQuit(); });

    Begin(second);
    EXPECT_EQ(Game(second), std::pair(40, 900));
    openSettings();
    EXPECT_FALSE(second.IsShown("Ways/SignInButton"));
    EXPECT_EQ(second.TextOf("Progress/Saved/Text"), "With Google");
}

TEST_F(TwoPhonesTest, WithoutANetworkASignInCanBeRetriedAgainAndAgain) {
    first.SavePlayerWithWonLevels(7);
    first.backend = "http://127.0.0.1:1";
    first.Start();
    first.WaitFor(Services::Windows::WindowsNames::MainWindow);
    first.Press("Settings");
    first.Wait(1);
    first.Press("Ways/SignInButton");
    for (int attempt = 0; attempt < 3; ++attempt) {
        first.Wait(1);
        ASSERT_TRUE(first.IsShown("Retry")) << attempt;
        first.Press("Retry");
    }
}

TEST_F(TwoPhonesTest, ALostGameCanStillBeRestoredAfterThePlayerClosedTheQuestion) {
    PlayTo(first, 40, 900);
    WaitUntilSynced(first);
    first.Close();
    for (const char* copy : {"", ".copy", ".last"}) {
        fs::remove(first.Folder() / "Data" / (std::string("playerSaveData2.bin") + copy));
    }
    // The player begins a new game without a network.
    first.backend = "http://127.0.0.1:1";
    first.SavePlayerWithWonLevels(7);
    first.backend = cloud.Url();
    first.Start();

    const auto answer = [&](const Velmora::Windows::WindowId& question, const char* button) {
        first.WaitUntil([&] { return first.IsOpen(question); });
        first.Press(button);
        first.Wait(0.3);
        EXPECT_TRUE(first.IsOpen(question)) << "a window that has just opened must ignore taps";
        first.Wait(1);
        first.Press(button);
    };
    answer(GameWindowsNames::SocialLoginAnotherSaveFound, "Panel/Close");
    answer(GameWindowsNames::CloudSaveOverwriteConfirmPopup, "Cancel");
    answer(GameWindowsNames::SocialLoginAnotherSaveFound, "Confirm");
    first.WaitUntil([&] { return first.Application().HasQuit(); });
    Begin(first);
    EXPECT_EQ(Game(first), std::pair(40, 900));
}

TEST_F(TwoPhonesTest, ThePlayerCanKeepTheGameOfThisPhone) {
    PlayTo(first, 40, 900);
    SignInWithGoogle(first);
    WaitUntilSynced(first);
    first.Close();

    PlayTo(second, 7, 50);
    SignInWithGoogle(second);
    Choose(second, "Device");
    second.WaitUntil([&] { return second.Get<CloudSaveService>().IsSyncing(); });
    EXPECT_EQ(Game(second), std::pair(7, 50));
    Begin(second);
    EXPECT_EQ(Game(second), std::pair(7, 50));
}

TEST_F(TwoPhonesTest, ANewPhoneGetsTheGameWithoutAQuestion) {
    PlayTo(first, 40, 900);
    SignInWithGoogle(first);
    WaitUntilSynced(first);
    first.Close();

    Begin(second);
    SignInWithGoogle(second);
    second.WaitUntil([&] { return second.Application().HasQuit(); });
    Begin(second);
    EXPECT_EQ(Game(second), std::pair(40, 900));
    EXPECT_THAT(second.errors, testing::IsEmpty());
}

}
}
