#include <gtest/gtest.h>

#include "Game/Board/Table/BoardView.h"
#include "Game/Services/Ads/InstantAds.h"
#include "Game/Services/Configuration/Sections/GameplayRemoteConfigs.h"
#include "Game/Services/Inventory/InventoryService.h"
#include "Game/Services/LayerCommunication/Events.h"
#include "Game/Services/Lives/ILivesService.h"
#include "Game/Services/Windows/WindowsNames.h"
#include "Modules/Layers/LayerCommunicatorService.h"
#include "Tests/Game/Flow/Phone.h"

namespace Game {
namespace {

using namespace Services::LayerCommunication;
using namespace Services::Windows;
namespace Elements = Services::Inventory::InventoryElements;

// Somebody who has come as far as lives and coins, and plays badly.
class Loser : public Phone {
public:
    explicit Loser(int32_t coins = 1000) {
        Start();
        WaitFor(WindowsNames::GameplayWindow);
        Wait(4);
        LeaveLevel();
        SkipTutorials();
        WaitFor(WindowsNames::MainWindow);
        // Where boosters can be chosen, other windows take the place of these.
        Get<Services::Configuration::GameplayRemoteConfigs>().starterBoosterConfig.enable = false;
        Get<Services::Saves::UserDataService>().Data().userProgress.currentLevel = 12;
        Get<Services::Inventory::InventoryService>().Add(Elements::Coins, coins - Coins());
        Begin();
    }

    void Begin() {
        Press("Play");
        WaitForLevel();
    }
    void WaitForLevel() {
        WaitFor(WindowsNames::GameplayWindow);
        Wait(4);
    }

    // Draws a card with the last move.
    void RunOutOfMoves() {
        Get<Velmora::Layers::LayerCommunicatorService>().Send(MovesAmountChangeCheatEvent{1});
        Wait(0.3);
        Board::BoardView* board = nullptr;
        Application().world.Root().ForEach<Board::BoardView>([&](Board::BoardView& found) { board = &found; });
        const auto place = board->camera->ToScreen(board->stock->pile->Owner().WorldPosition());
        Application().touches.Down(0, place);
        Wait(0.1);
        Application().touches.Up(0, place);
        WaitUntil([&] { return OpenWindows() == "GameplayWindow LoseWindow"; });
        Wait(1);
    }

    int32_t Coins() { return Get<Services::Inventory::InventoryService>().Get(Elements::Coins).count; }
    int32_t Lives() { return Get<Services::Lives::ILivesService>().CurrentLives(); }
    std::string Moves() {
        Wait(1.5);  // they are counted up
        return TextOf("Steps");
    }
};

TEST(LosingTest, ALostLevelGoesOnOrCostsALife) {
    Loser player;
    player.RunOutOfMoves();
    player.Press("Panel/Buy");
    player.WaitFor(WindowsNames::GameplayWindow);
    EXPECT_EQ(player.Coins(), 600);
    EXPECT_EQ(player.Moves(), "10");

    player.RunOutOfMoves();
    player.Press("Panel/Rewarded");
    player.WaitFor(WindowsNames::GameplayWindow);
    EXPECT_EQ(player.Coins(), 600);
    EXPECT_EQ(player.Moves(), "5");
    EXPECT_EQ(player.Lives(), 5);

    // It has got dearer, and there is no shop yet that could help.
    player.RunOutOfMoves();
    player.Press("Panel/Buy");
    player.WaitFor(WindowsNames::GameplayWindow);
    EXPECT_EQ(player.Coins(), 0);
    player.RunOutOfMoves();
    player.Press("Panel/Buy");
    player.Wait(1);
    EXPECT_EQ(player.OpenWindows(), "GameplayWindow LoseWindow");

    player.Press("Panel/GiveUp");
    player.WaitUntil([&] { return player.OpenWindows() == "GameplayWindow LevelFailedPopup"; });
    player.Wait(1);
    EXPECT_EQ(player.Lives(), 4);
    player.Press("Panel/TryAgain");
    player.WaitForLevel();
    EXPECT_EQ(player.Lives(), 4);

    player.RunOutOfMoves();
    player.Press("Panel/Close");
    player.WaitUntil([&] { return player.OpenWindows() == "GameplayWindow LevelFailedPopup"; });
    player.Wait(1);
    player.Press("Panel/Home");
    player.WaitFor(WindowsNames::MainWindow);
    EXPECT_EQ(player.Lives(), 3);
    EXPECT_EQ(player.Coins(), 0);
    EXPECT_TRUE(player.errors.empty()) << player.errors.front();
}

TEST(LosingTest, WhoHasNoLifeLeftGetsOneAndPlaysOn) {
    Loser player;
    for (int lives = 4; lives >= 0; --lives) {
        player.RunOutOfMoves();
        player.Press("Panel/GiveUp");
        player.WaitUntil([&] { return player.OpenWindows() == "GameplayWindow LevelFailedPopup"; });
        player.Wait(1);
        EXPECT_EQ(player.Lives(), lives);
        player.Press("Panel/TryAgain");
        if (lives > 0) player.WaitForLevel();
    }
    player.WaitUntil([&] { return player.OpenWindows() == "GameplayWindow NeedMoreLivesPopup"; });
    player.Wait(1);
    player.Press("Panel/GetByCurrency");
    player.WaitUntil([&] { return player.OpenWindows() == "GameplayWindow LevelFailedPopup"; });
    player.Wait(1);
    EXPECT_EQ(player.Lives(), 1);
    EXPECT_EQ(player.Coins(), 800);
    player.Press("Panel/TryAgain");
    player.WaitForLevel();

    player.RunOutOfMoves();
    player.Press("Panel/GiveUp");
    player.WaitUntil([&] { return player.OpenWindows() == "GameplayWindow LevelFailedPopup"; });
    player.Wait(1);
    player.Press("Panel/TryAgain");
    player.WaitUntil([&] { return player.OpenWindows() == "GameplayWindow NeedMoreLivesPopup"; });
    player.Wait(1);
    player.Press("Panel/Close");
    player.WaitFor(WindowsNames::MainWindow);
    EXPECT_EQ(player.Lives(), 0);
    EXPECT_TRUE(player.errors.empty()) << player.errors.front();
}

// Whenever the game is killed, what was paid for is there, and what was not paid is still to be had.
TEST(LosingTest, NothingIsHalfPaidWhenTheGameIsKilled) {
    for (const double after : {0.0, 0.02, 0.05, 0.1, 0.2, 0.4, 1.0}) {
        SCOPED_TRACE(after);
        Loser player;
        player.RunOutOfMoves();
        player.Press("Panel/Buy");
        player.Wait(after);
        player.Kill();
        player.Start();
        player.WaitFor(WindowsNames::MainWindow);
        player.Press("Play");
        player.WaitUntil([&] { return player.OpenWindows().starts_with("GameplayWindow"); });
        player.Wait(5);
        const bool isPaid = player.Coins() == 600;
        EXPECT_EQ(player.Coins(), isPaid ? 600 : 1000);
        EXPECT_EQ(player.Moves(), isPaid ? "10" : "0");
        EXPECT_EQ(player.OpenWindows(), isPaid ? "GameplayWindow" : "GameplayWindow LoseWindow");
    }
}

}
}
