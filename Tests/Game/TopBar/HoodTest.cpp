#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Game/Services/Inventory/InventoryService.h"
#include "Game/TopBar/Hood.h"
#include "Game/TopBar/HoodCounters.h"
#include "Tests/Game/Windows/Player.h"

namespace Game::TopBar {
namespace {

using namespace Services::TopBar;
using enum HoodCounterId;

struct HoodTest : testing::Test {
    HoodTest() {
        player.Open(GameWindowsNames::Hood);
        player.Wait(0.5);
    }
    ~HoodTest() override { EXPECT_THAT(player.Problems(), testing::IsEmpty()); }

    // Whether anything of it can be seen.
    bool IsSeen(HoodCounterId counter) {
        auto* view = hood.GetCounterView(counter);
        return view && view->Owner().Find("Layout")->IsActive();
    }
    std::string Says(HoodCounterId counter) {
        return hood.GetCounterView(counter)->Owner().Find("**/Value")->Get<Label>()->text;
    }

    Player player;
    HoodService& hood = player.Get<HoodService>();
    HoodAccessService& accesses = player.Get<HoodAccessService>();
};

TEST_F(HoodTest, ForEachCounterTheLastWhoSaysSomethingIsRight) {
    EXPECT_TRUE(IsSeen(Coins) && IsSeen(Lives));
    HoodAccess level = accesses.AccessFrom(GameWindowsNames::PuzzleEventBackground);
    HoodAccess popup = accesses.Access("popup");
    EXPECT_FALSE(IsSeen(Coins) || IsSeen(Lives));
    popup.ShowCounter(Coins);
    popup.HighlightCounter(Lives);
    EXPECT_TRUE(IsSeen(Coins));
    EXPECT_FALSE(hood.IsHighlighted(Lives)) << "it is not shown";
    level.Dispose();
    EXPECT_TRUE(IsSeen(Coins) && IsSeen(Lives));
    EXPECT_TRUE(hood.IsHighlighted(Lives));
    popup.Dispose();
    EXPECT_TRUE(IsSeen(Coins));
    EXPECT_FALSE(hood.IsHighlighted(Lives));
    popup.HideCounter(Coins);
    EXPECT_TRUE(IsSeen(Coins)) << "who has gone has no say";
}

TEST_F(HoodTest, WhoGoesStillSaysHowItsCounterLeaves) {
    HoodAccess level = accesses.Access("level");
    level.HideCounter(Coins);
    {
        HoodAccess flight = accesses.Access("flight");
        flight.HideCounter(Coins, true, 1.0f);
        flight.ShowCounter(Coins, true);
        flight.HighlightCounter(Coins, {}, 0.5f);
        player.Wait(0.4);
        EXPECT_TRUE(IsSeen(Coins));
    }
    EXPECT_TRUE(hood.IsHighlighted(Coins));
    player.Wait(0.7);
    EXPECT_FALSE(hood.IsHighlighted(Coins));
    EXPECT_TRUE(IsSeen(Coins));
    player.Wait(0.4);
    EXPECT_TRUE(IsSeen(Coins)) << "it shrinks now";
    player.Wait(0.3);
    EXPECT_FALSE(IsSeen(Coins));
}

TEST_F(HoodTest, CounterThatIsWantedAgainBeforeItHasGoneIsKept) {
    auto* coins = hood.GetCounterView(Coins);
    hood.DestroyCounter(Coins, true, 0.5f);
    player.Wait(0.3);
    hood.CreateCounter(Coins);
    player.Wait(1);
    EXPECT_EQ(hood.GetCounterView(Coins), coins);

    HoodAccess tutorial = accesses.Access("tutorial");
    tutorial.ShowCounter(Coins, true);
    tutorial.DestroyCounter(Coins);
    player.Wait(0.1);
    EXPECT_EQ(hood.GetCounterView(Coins), nullptr);
    tutorial.Dispose();
    EXPECT_TRUE(IsSeen(Coins));
    EXPECT_EQ(hood.GetCounterView(Coins)->Owner().SiblingIndex(), 0u) << "coins stand first, whenever they came";

    hood.DestroyCounter(Coins, true);
    player.Wait(0.1);
    EXPECT_TRUE(IsSeen(Coins)) << "it shrinks";
    player.Wait(0.3);
    EXPECT_EQ(hood.GetCounterView(Coins), nullptr);
}

TEST_F(HoodTest, NavigationBarFollowsTheUppermostAlone) {
    const auto& bar = player.Get<Services::NavigationBar::NavigationBarPresence>().Look();
    HoodAccess shop = accesses.AccessFrom(GameWindowsNames::ShopView);
    EXPECT_TRUE(bar.isShown && bar.isInteractable);
    HoodAccess popup = accesses.Access("popup");
    EXPECT_TRUE(bar.isShown && !bar.isInteractable);
    HoodAccess level = accesses.AccessFrom(GameWindowsNames::PuzzleEventBackground);
    EXPECT_FALSE(bar.isShown);
}

TEST_F(HoodTest, CoinsAreCountedUp) {
    player.Get<Services::Inventory::InventoryService>().Add(Services::Inventory::InventoryElements::Coins, 100);
    player.Wait(0.2);
    EXPECT_GT(std::stoi(Says(Coins)), 2450);
    EXPECT_LT(std::stoi(Says(Coins)), 2550);
    player.Wait(0.5);
    EXPECT_EQ(Says(Coins), "2550");
}

}
}
