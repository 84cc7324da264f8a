#include <gtest/gtest.h>

#include "Game/LiveOps/Digging/Ground/DiggingStageController.h"
#include "Game/LiveOps/PuzzleEvent/PuzzleEventSystem.h"
#include "Game/Services/Player/CloudSave/CloudSaveClient.h"
#include "Game/Services/Player/Login/LoginFlowService.h"
#include "Tests/Game/CloudSave/HeadlessPhone.h"
#include "Tests/Game/Flow/Phone.h"
#include "Tests/Game/Services/Foundation/Time/TestServerTime.h"

namespace Game {
namespace {

using namespace Services::Windows;
using namespace std::chrono;
using LiveOps::Digging::DiggingService;
using LiveOps::Digging::DiggingStageController;
using LiveOps::PuzzleEvent::PuzzleEventSystem;
using Services::CloudSave::CloudSaveService;

struct EventTransferTest : testing::Test {
    EventTransferTest() {
        for (Phone* phone : {&first, &second}) phone->backend = cloud.Url();
    }
    static Services::Saves::UserData& Save(Phone& phone) { return phone.Get<Services::Saves::UserDataService>().Data(); }

    static void ComeHome(Phone& phone, int32_t level) {
        phone.Start();
        phone.WaitFor(WindowsNames::GameplayWindow);
        phone.WaitUntil([&] { return phone.Get<CloudSaveService>().IsSyncing(); });
        phone.SkipTutorials();
        Save(phone).userProgress.currentLevel = level;
        phone.Get<Services::Saves::UserDataService>().SavePlayerData();
        phone.Close();
        phone.Start();
        phone.WaitFor(WindowsNames::MainWindow);
        phone.WaitUntil([&] { return phone.Get<CloudSaveService>().IsSyncing(); });
    }
    static void SignIn(Phone& phone) {
        auto signingIn =
            phone.Get<Services::Login::LoginFlowService>().SignInWithSocialAsync(Velmora::Login::GoogleAdapterId, {});
        phone.WaitUntil([&] { return signingIn.IsDone() || phone.IsOpen(GameWindowsNames::CloudSaveConflictPopup); });
        phone.RunInBackground(std::move(signingIn));
    }
    void GoOnOnTheOtherPhone(int32_t replacedLevel) {
        SignIn(first);
        first.Wait(5);
        first.WaitUntil([&] { return first.Get<CloudSaveService>().SyncPoint() > 0; }, 90);
        first.Close();

        ComeHome(second, replacedLevel);
        SignIn(second);
        second.WaitUntil([&] {
            if (second.IsOpen(GameWindowsNames::CloudSaveConflictPopup)) second.Press("Cloud/Keep");
            return second.Application().HasQuit();
        });
        second.Start();
        second.WaitFor(WindowsNames::MainWindow);
    }

    sys_days today = January / 5 / 2026;
    std::function<void(Engine::Container&)> onThatDay = [this](Engine::Container& container) {
        Services::Time::InstallTestServerTime(container, [this](Services::Time::TestServerTime& time) {
            time.shift = today + hours(12) - time.frame.Clock().UtcNow();
        });
    };
    Services::SharedBackend cloud;
    Phone first{onThatDay}, second{onThatDay};
};

TEST_F(EventTransferTest, APictureCanBeFinishedOnTheOtherPhone) {
    today = January / 9 / 2026;
    ComeHome(first, 30);
    auto* puzzle = &first.Get<PuzzleEventSystem>();
    first.WaitUntil([&] { return puzzle->IsInitialized(); });
    puzzle->ClaimWelcomeGift();
    puzzle->ChangeCurrency(5, 0);
    const std::string picture = puzzle->CurrentArtwork()->puzzleId.value();
    ASSERT_TRUE(puzzle->TryUnlockPuzzlePart(picture, 0));
    const int32_t tokens = puzzle->TokensAmount();

    // The second phone has its own progress in the same event. The first phone's progress must replace it.
    GoOnOnTheOtherPhone(16);
    puzzle = &second.Get<PuzzleEventSystem>();
    second.WaitUntil([&] { return puzzle->IsInitialized(); });
    EXPECT_EQ(Save(second).userProgress.currentLevel, 30);
    EXPECT_EQ(puzzle->TokensAmount(), tokens);
    EXPECT_FALSE(puzzle->IsGiftPopupAvailable()) << "the gift was already claimed on the first phone";
    ASSERT_EQ(puzzle->CurrentArtwork()->puzzleId, picture);
    EXPECT_TRUE(puzzle->CurrentArtwork()->parts->front().isBought);
    puzzle->ChangeCurrency(30, 0);
    for (int32_t part = 1; part < 4; ++part) EXPECT_TRUE(puzzle->TryUnlockPuzzlePart(picture, part)) << part;
    EXPECT_EQ(puzzle->ArtworksComplete(), 1);
    for (const auto& error : second.errors) ADD_FAILURE() << error;
}

TEST_F(EventTransferTest, TheDugCellsAreTheSameOnTheOtherPhone) {
    ComeHome(first, 30);
    first.WaitUntil([&] { return first.Get<DiggingService>().CanEnter(); });
    auto* ground = &first.Get<DiggingStageController>();
    ground->EnsureStageGenerated();
    for (int32_t cell = 0; cell < 3; ++cell) ground->TryTapCell(cell, 1);
    const auto holes = ground->CurrentState()->cellDurability;
    const int32_t spades = Save(first).diggingEventData.tokens;

    GoOnOnTheOtherPhone(16);
    second.WaitUntil([&] { return second.Get<DiggingService>().CanEnter(); });
    ground = &second.Get<DiggingStageController>();
    ground->EnsureStageGenerated();
    EXPECT_EQ(ground->CurrentState()->cellDurability, holes);
    EXPECT_EQ(Save(second).diggingEventData.tokens, spades);
    for (const auto& error : second.errors) ADD_FAILURE() << error;
}

}
}
