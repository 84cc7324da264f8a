#include <gtest/gtest.h>

#include "Game/Board/Table/BoardView.h"
#include "Game/Services/Foundation/Time/InactivityService.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Game/Services/Player/Economy/PaidRestoreStockService.h"
#include "Game/Services/Trade/Ads/InstantAds.h"
#include "Game/Session/PlayedLevel.h"
#include "Modules/Windows/NativeBackButton.h"
#include "Tests/Game/Flow/Phone.h"

namespace Game::Level {
namespace {

using namespace Services::Windows;

struct LevelScreenTest : testing::Test {
    void Enter(int32_t level) {
        phone.level = level;
        phone.Start();
        phone.WaitUntil([&] { return phone.OpenWindows().starts_with("GameplayWindow"); });
        phone.Wait(3);
    }
    void EnterKnowingAll(int32_t level) {
        phone.Start();
        phone.WaitFor(WindowsNames::GameplayWindow);
        phone.SkipTutorials();
        Save().userProgress.boosterHintCount = Save().userProgress.boosterUndoCount = 2;
        Save().userProgress.boosterWildJokerCount = 2;
        phone.Get<Services::Saves::UserDataService>().SavePlayerData();
        phone.Wait(0.5);
        Enter(level);
        ASSERT_EQ(phone.OpenWindows(), "GameplayWindow");
    }

    Services::Saves::UserData& Save() { return phone.Get<Services::Saves::UserDataService>().Data(); }
    Services::Saves::UserProgressData& Progress() { return Save().userProgress; }
    Core::CoreGameplayController& Rules() { return phone.Get<Session::CurrentLevel>().level->Rules(); }

    Phone phone;
};

TEST_F(LevelScreenTest, APausedLevelContinuesUnchanged) {
    EnterKnowingAll(7);
    const std::string steps = phone.TextOf("Steps");
    for (const char* back : {"KeepPlaying", "Close"}) {
        phone.Press("Pause");
        phone.Wait(0.5);
        EXPECT_EQ(phone.OpenWindows(), "GameplayWindow PauseWindow");
        phone.Press("Sound/Toggle");
        phone.Press(back);
        phone.WaitFor(WindowsNames::GameplayWindow);
        EXPECT_EQ(phone.TextOf("Steps"), steps);
    }
    EXPECT_TRUE(Save().userSettings.soundEnabled) << "the second press must switch the sound on again";
    phone.Get<Velmora::Windows::NativeBackButtonProvider>().NativeBackButtonPressed.Fire();
    phone.Wait(1);
    EXPECT_EQ(phone.OpenWindows(), "GameplayWindow");
    phone.Press("Pause");
    phone.Wait(0.5);
    phone.Press("Home");
    phone.WaitFor(WindowsNames::MainWindow);
}

TEST_F(LevelScreenTest, ABoosterButtonUsesAnOwnedBoosterOrGetsNewOnes) {
    EnterKnowingAll(7);
    auto& ads = phone.Get<Services::Ads::InstantAds>();
    const struct {
        const char* what;
        int32_t hints, coins;
        int32_t hintsAfter, coinsAfter;
        size_t adsShown;
    } cases[] = {
        {"one of two owned boosters", 2, 1000, 1, 1000, 0},
        {"the last owned booster", 1, 1000, 0, 1000, 0},
        {"a pack for coins", 0, 1000, 2, 700, 0},
        {"one booster for an advertisement", 0, 10, 1, 10, 1},
    };
    for (const auto& [what, hints, coins, hintsAfter, coinsAfter, adsShown] : cases) {
        SCOPED_TRACE(what);
        Progress().boosterHintCount = hints;
        Progress().coinsCount = coins;
        phone.Press("Hint");
        phone.Wait(0.8);
        phone.Press("Hint");  // the first hint has not ended yet, and a second one would show the same move
        phone.Wait(2);
        EXPECT_EQ(Progress().boosterHintCount, hintsAfter);
        EXPECT_EQ(Progress().coinsCount, coinsAfter);
        EXPECT_EQ(ads.shown.size(), adsShown);
        EXPECT_EQ(phone.TextOf("Hint/Count"), std::to_string(hintsAfter));
        EXPECT_EQ(phone.OpenWindows(), "GameplayWindow");
    }
}

TEST_F(LevelScreenTest, QuickTapsOnTheStockDoNotBuyANewStock) {
    EnterKnowingAll(7);
    Progress().coinsCount = 1000;
    Testers::LevelCheatService(phone.Services()).SetMovesLeft(200);
    const Board::BoardView& board = phone.Get<Session::CurrentLevel>().level->Board().View();
    const auto& restores = phone.Get<Services::Economy::PaidRestoreStockService>();
    const auto tap = [&] {
        const auto place = board.camera->ToScreen(board.stock->stockCards->WorldPosition());
        phone.Application().touches.Down(0, place);
        phone.Wait(0.05);
        phone.Application().touches.Up(0, place);
        phone.Wait(0.1);
    };
    const auto hasPrice = [&] { return restores.PaidRestoreCount() == 1 && board.stock->IsShowingRestore(); };
    for (int taps = 0; taps < 300 && !hasPrice(); ++taps) tap();
    ASSERT_TRUE(hasPrice());
    for (int taps = 0; taps < 4; ++taps) tap();
    EXPECT_EQ(Progress().coinsCount, 1000);
    EXPECT_EQ(phone.TextOf("Box/Text"), "From now on, a new stock costs coins");
    phone.Wait(1);
    Testers::LevelCheatService(phone.Services()).SetMovesLeft(1);
    for (int taps = 0; taps < 2; ++taps) tap();
    EXPECT_EQ(Progress().coinsCount, 1000);
    EXPECT_EQ(phone.TextOf("Box/Text"), "This would be your last move");
    phone.Wait(1);
    tap();
    EXPECT_EQ(Progress().coinsCount, 940) << "a tap after a pause buys a new stock";
}

TEST_F(LevelScreenTest, TouchesPostponeTheIdleHint) {
    EnterKnowingAll(7);
    const auto& activity = phone.Get<Services::Time::InactivityService>();
    using Engine::Drawing::TouchEvent;
    const auto touch = [&](TouchEvent::Phase phase) {
        phone.Application().windowEvent.Fire(TouchEvent{phase, 0, {20, 1500}});
    };
    for (int touches = 0; touches < 4; ++touches) {
        phone.Wait(8);
        EXPECT_FALSE(activity.IsIdle());
        touch(TouchEvent::Phase::Down);
        touch(TouchEvent::Phase::Up);
    }
    touch(TouchEvent::Phase::Down);
    phone.Wait(20);
    EXPECT_FALSE(activity.IsIdle()) << "a finger rests on the screen";
    touch(TouchEvent::Phase::Up);
    phone.Wait(14);
    EXPECT_FALSE(activity.IsIdle());
    phone.Wait(2);
    EXPECT_TRUE(activity.IsIdle());
}

TEST_F(LevelScreenTest, BoosterButtonsCannotBeTappedBehindTheRewardsOfAWin) {
    EnterKnowingAll(7);
    Testers::LevelCheatService(phone.Services()).Win();
    phone.WaitUntil([&] { return phone.IsShown("CoinsText"); });
    phone.Wait(0.1);
    const auto* hint = phone.Application().world.Root().Find("Layers/**/Hint");
    const auto* seen = phone.Application().interface.HitTest(hint->Get<Engine::Area>()->WindowRect().At({0.5f, 0.5f}));
    ASSERT_TRUE(seen);
    EXPECT_FALSE(seen == hint || seen->IsBelow(*hint));
}

TEST_F(LevelScreenTest, AnUndoIsNotUsedUpIfThereIsNothingToUndo) {
    EnterKnowingAll(7);
    phone.Press("Undo");
    phone.Wait(0.5);
    EXPECT_EQ(Progress().boosterUndoCount, 2);
    EXPECT_EQ(phone.TextOf("Box/Text"), "There is nothing to undo");

    const Board::BoardView* board = phone.Application().world.Root().GetInChildren<Board::BoardView>();
    const auto stock = board->camera->ToScreen(board->stock->pile->Owner().WorldPosition());
    for (int draws = 0; draws < 3; ++draws) {
        phone.Application().touches.Down(0, stock);
        phone.Wait(0.1);
        phone.Application().touches.Up(0, stock);
        phone.Wait(1);
    }
    phone.Press("Undo");
    phone.Wait(1);
    phone.Press("Undo");
    phone.Wait(0.5);
    EXPECT_EQ(Progress().boosterUndoCount, 1);
    EXPECT_EQ(phone.TextOf("Box/Text"), "Only the last move can be taken back");
}

TEST_F(LevelScreenTest, AJokerIsUsedUpOnlyWhenAStackIsChosen) {
    EnterKnowingAll(7);
    phone.Press("WildJoker");
    phone.Wait(0.5);
    EXPECT_EQ(phone.OpenWindows(), "GameplayWindow WildJokerSelectionPopup");
    phone.Press("Close");
    phone.WaitFor(WindowsNames::GameplayWindow);
    EXPECT_EQ(Progress().boosterWildJokerCount, 2);

    phone.Press("WildJoker");
    phone.Wait(0.5);
    phone.Press("Stacks/StackButton");
    phone.WaitFor(WindowsNames::GameplayWindow);
    phone.Wait(1);
    EXPECT_EQ(Progress().boosterWildJokerCount, 1);
    const auto& world = Rules().World();
    const auto& stack = world.containerEntities[world.playStackContainerEntities[0]].cardList;
    EXPECT_TRUE(world.cardEntities[stack.back()].IsJoker());
}

TEST_F(LevelScreenTest, TutorialsAppearOneAfterAnotherAndOnlyOnce) {
    phone.Start();
    phone.WaitFor(WindowsNames::GameplayWindow);
    phone.LeaveLevel();
    phone.WaitFor(WindowsNames::MainWindow);
    Progress().currentLevel = 27;  // a level with locks
    const auto play = [&] {
        phone.Press("Play");
        phone.Wait(1);
        if (phone.OpenWindows().ends_with("StarterBoosterSelectionPopup")) phone.Press("Panel/Play");
        phone.WaitUntil([&] { return phone.OpenWindows().starts_with("GameplayWindow"); });
        phone.Wait(3);
    };
    play();
    std::string seen;
    while (phone.OpenWindows() != "GameplayWindow" && seen.size() < 200) {
        seen += phone.OpenWindows().substr(std::string("GameplayWindow").size());
        phone.Press("Continue");
        phone.Wait(1);
    }
    EXPECT_EQ(seen,
              " InGameStreakTutorialPopup LockersTutorialPopup MagnetCardTutorialPopup HammerCardLockerTutorialPopup"
              " WildJokerTutorialPopup");

    // A hand points at the joker button. No other button works until the joker has been placed.
    EXPECT_TRUE(phone.IsShown("WildJoker/Hand"));
    phone.Press("Pause");
    phone.Wait(0.5);
    EXPECT_EQ(phone.OpenWindows(), "GameplayWindow");
    phone.Press("WildJoker");
    phone.Wait(0.5);
    phone.Press("Stacks/StackButton");
    phone.WaitFor(WindowsNames::GameplayWindow);

    phone.LeaveLevel();
    phone.WaitFor(WindowsNames::MainWindow);
    play();
    EXPECT_EQ(phone.OpenWindows(), "GameplayWindow");
    EXPECT_TRUE(phone.errors.empty()) << phone.errors.front();
}

// The last move can uncover the player's first golden card. The tutorial about golden cards then opens at the moment
// when the level is lost.
TEST_F(LevelScreenTest, ALostLevelWaitsForAnOpenTutorial) {
    EnterKnowingAll(7);
    Save().cascadeEventsData.persistentData.isGoldenCardTutorialShown = false;
    auto& layers = phone.Get<Velmora::Layers::LayerCommunicatorService>();
    layers.Send(
        Services::LayerCommunication::GameWindowView{[](IGameWindowView& view) { view.OnGoldenCardTutorialShow.Fire(); }});
    layers.Send(Services::LayerCommunication::GameplayControllerLoseEvent{Core::LoseReason::StepsOver, 9});
    phone.Wait(5);
    EXPECT_EQ(phone.OpenWindows(), "GameplayWindow GoldenCardTutorialPopup");
    phone.Press("Continue");
    phone.WaitUntil([&] { return phone.OpenWindows() == "GameplayWindow LoseWindow"; });
}

}
}
