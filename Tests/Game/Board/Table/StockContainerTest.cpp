#include "Game/Board/Table/StockContainer.h"

#include <gtest/gtest.h>

#include "Tests/Game/Board/BoardApplication.h"

namespace Game::Board {
namespace {

using enum StockContainer::Restore;

struct StockContainerTest : testing::Test {
    void Tap() { restore.restoreCardHandler->OnPointerClick({}); }

    BoardApplication game;
    StockContainer& stock =
        *game.application.templates.Create("Board/Stock", game.application.world.Root()).Get<StockContainer>();
    RestoreStockView& restore = *stock.restoreStockView;
    int offers = 0;
    int taps = 0;
    Engine::Subscription offered = stock.onRestoreStockShown.Subscribe([this] { ++offers; });
    Engine::Subscription tapped = restore.restoreCardHandler->clicked.Subscribe([this] { ++taps; });
};

TEST_F(StockContainerTest, TheRestoreButtonIgnoresASecondTapUntilItIsShownAgain) {
    stock.Show(0, Possible);
    stock.Show(0, Possible);
    EXPECT_TRUE(stock.IsShowingRestore());
    EXPECT_EQ(offers, 1);
    Tap();
    Tap();
    EXPECT_EQ(taps, 1);

    stock.Show(3, NotNeeded);
    EXPECT_FALSE(restore.Owner().IsActive());
    stock.Show(0, Possible);
    EXPECT_EQ(offers, 2);
    Tap();
    EXPECT_EQ(taps, 2);

    stock.Show(0, Impossible);
    Tap();
    EXPECT_EQ(taps, 2) << "the restore button ignores taps if the waste is empty";
}

TEST_F(StockContainerTest, AStockThatIsEmptyFromTheStartShowsZero) {
    stock.Show(0, Possible);
    EXPECT_EQ(stock.count->text, "0");
}

TEST_F(StockContainerTest, TheRestoreButtonShowsItsPrice) {
    const auto shown = [this] {
        return std::array{restore.restoreDefaultLabel->IsActiveSelf(), restore.restoreFreeLabel->IsActiveSelf(),
                          restore.restoreCostGroup->IsActiveSelf()};
    };
    restore.UpdateButtonDisplay(false, false, 0);
    EXPECT_EQ(shown(), (std::array{true, false, false}));
    restore.UpdateButtonDisplay(true, true, 0);
    EXPECT_EQ(shown(), (std::array{false, true, false}));
    restore.UpdateButtonDisplay(true, false, 120);
    EXPECT_EQ(shown(), (std::array{false, false, true}));
    EXPECT_EQ(restore.restoreCostText->text, "<sprite=0> 120");
    restore.ShowInactive();
    EXPECT_EQ(shown(), (std::array{false, false, false}));
}

}
}
