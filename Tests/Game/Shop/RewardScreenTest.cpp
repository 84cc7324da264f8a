#include <gtest/gtest.h>

#include "Game/Services/Foundation/Rewards/IRewardService.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Interface/NavigationBar/NavigationBarTabs.h"
#include "Game/Services/Interface/TopBar/HoodService.h"
#include "Game/Services/Interface/Windows/Payloads.h"
#include "Game/Services/Trade/Purchases/Contents/IRewardsCompleteFlow.h"
#include "Tests/Game/Flow/Phone.h"

namespace Game {
namespace {

using Services::Purchases::IRewardsCompleteFlow;
using Services::Rewards::GameRewardEntry;
using Services::Rewards::RewardType;
using Services::TopBar::HoodCounterId;
using Services::Windows::GameWindowsNames::RewardsScreen;
using Services::Windows::WindowsNames::MainWindow;

struct RewardScreenTest : testing::Test {
    const std::vector<GameRewardEntry> pack{{RewardType::NoAds, 1}, {RewardType::Coins, 500}, {RewardType::Undo, 0}};
    Phone phone;

    RewardScreenTest() {
        phone.Start();
        phone.WinLevel();
        phone.LeaveLevel();
        phone.WaitFor(MainWindow);
        phone.Wait(6);  // until the rewards of the level have landed
    }

    IRewardsCompleteFlow& Flow() { return phone.Get<IRewardsCompleteFlow>(); }
    int32_t Coins() { return phone.Get<Services::Saves::UserDataService>().Data().userProgress.coinsCount; }
    size_t Pending() { return phone.Get<Services::Saves::UserDataService>().Data().pendingCoinAwards.awards.size(); }
    void Buy() {
        phone.Get<Services::Rewards::IRewardService>().Give(pack, {.source = "shop", .deferCoins = true});
        phone.RunInBackground(phone.Get<Services::Saves::UserDataService>().SavePlayerDataAsync());
        phone.RunInBackground(Flow().ShowAsync("pack", pack));
    }
};

TEST_F(RewardScreenTest, BoughtCoinsAreAddedWhenTheyReachTheirCounter) {
    const int32_t coins = Coins();
    Buy();
    phone.Wait(1);
    auto& rewards = *phone.Application().world.Root().Find("Layers/**/RewardScreen/**/Rewards");
    EXPECT_EQ(rewards.Children().size(), 2u);
    EXPECT_EQ(Coins(), coins);
    // A second ShowAsync shows nothing. It only waits until the open screen has closed.
    auto second = Flow().ShowAsync("hint", {{RewardType::Hint, 1}});
    EXPECT_FALSE(second.IsDone());
    phone.WaitUntil([&] { return Coins() == coins + 500; }, 5);
    EXPECT_TRUE(phone.IsOpen(RewardsScreen)) << "the coins have only just landed";
    phone.WaitUntil([&] { return second.IsDone(); }, 2);
    EXPECT_FALSE(Flow().IsOpened());
    EXPECT_FALSE(phone.IsOpen(RewardsScreen));
    phone.Wait(1);
    EXPECT_FALSE(phone.Get<Services::TopBar::HoodService>().IsHighlighted(HoodCounterId::Coins));
    EXPECT_EQ(phone.errors, std::vector<std::string>());
}

TEST_F(RewardScreenTest, ChangingTheTabDoesNotCloseTheScreenEarly) {
    auto& tabs = phone.Get<Services::NavigationBar::NavigationBarTabRequests>().TabRequested;
    for (const double secondsAfterTheTap : {-0.5, -0.1, 0.0, 0.1, 0.3}) {
        SCOPED_TRACE(secondsAfterTheTap);
        tabs.Fire("ShopView");
        phone.WaitFor(Services::Windows::GameWindowsNames::ShopView);
        const int32_t coins = Coins();
        if (secondsAfterTheTap < 0) Buy();
        phone.Wait(-secondsAfterTheTap);
        tabs.Fire("MainWindow");
        phone.Wait(secondsAfterTheTap);
        if (secondsAfterTheTap >= 0) Buy();
        phone.WaitUntil([&] { return Coins() != coins; }, 5);
        EXPECT_TRUE(phone.IsShown("RewardScreen")) << "the coins have only just landed";
        phone.WaitFor(MainWindow);
    }
    EXPECT_EQ(phone.errors, std::vector<std::string>());
}

TEST_F(RewardScreenTest, CoinsAreAddedOnceEvenIfTheScreenIsInterrupted) {
    auto& windows = phone.Get<Velmora::Windows::WindowsService>();
    // The screen is closed at different moments, from before it is visible to the middle of the coins' flight.
    for (const double seconds : {0.0, 0.7, 1.5, 2.3}) {
        SCOPED_TRACE(seconds);
        const int32_t coins = Coins();
        Buy();
        phone.Wait(seconds);
        phone.RunInBackground(windows.CloseAsync(RewardsScreen));
        phone.Wait(1);
        EXPECT_FALSE(Flow().IsOpened());
        EXPECT_EQ(Coins(), coins + 500);
        EXPECT_EQ(Pending(), 0u);
        EXPECT_FALSE(phone.Get<Services::TopBar::HoodService>().IsHighlighted(HoodCounterId::Coins));
    }

    const int32_t before = Coins();
    Buy();
    auto& root = phone.Application().world.Root();
    const auto tokens = [&] { return root.Find("Layers/**/RewardScreen/Tokens"); };
    phone.WaitUntil([&] { return tokens() && !tokens()->Children().empty(); }, 5);
    tokens()->Children().front()->Destroy();
    phone.Wait(3);
    EXPECT_FALSE(Flow().IsOpened());
    EXPECT_EQ(Coins(), before + 500);
    // Here the screen is opened without Flow(). A purchase can't open it again, so the bought coins are added at once.
    phone.RunInBackground(phone.Get<Velmora::Windows::StateWindows>().ShowAsync(
        RewardsScreen, Services::Windows::PurchaseSuccessRewardsPayload{.rewards = pack, .waitForTapBeforeFly = true}));
    phone.Wait(0.5);
    const int32_t coins = Coins();
    Buy();
    phone.Wait(0.5);
    EXPECT_FALSE(Flow().IsOpened());
    EXPECT_EQ(Coins(), coins + 500);

    EXPECT_TRUE(Flow().ShowAsync("pack", {{RewardType::None, 5}, {RewardType::Coins, 0}}).IsDone());
    EXPECT_FALSE(Flow().IsOpened());
}

TEST_F(RewardScreenTest, CoinsThatHadNotLandedAreAddedWhenTheGameStartsAgain) {
    const int32_t coins = Coins();
    for (int32_t i = 1; i <= 2; ++i) {
        Buy();
        phone.Wait(i == 1 ? 1.2 : 2.4);
        phone.Kill();
        phone.Start();
        phone.WaitFor(MainWindow);
        phone.Wait(3);
        EXPECT_EQ(Coins(), coins + 500 * i);
    }
    phone.Kill();
    phone.Start();
    phone.WaitFor(MainWindow);
    EXPECT_EQ(Coins(), coins + 1000);
}

}
}
