#include <gtest/gtest.h>

#include "Game/LiveOps/PiggyBank/PiggyBankService.h"
#include "Game/Services/Foundation/Configuration/Sections/Boosters.h"
#include "Game/Services/Foundation/Texts/GroupedNumber.h"
#include "Game/Services/Interface/NavigationBar/NavigationBarTabs.h"
#include "Game/Session/WinCoins.h"
#include "Tests/Game/Flow/Phone.h"
#include "Tests/Game/Services/Foundation/Time/TestServerTime.h"

namespace Game {
namespace {

using namespace Services::Windows;

TEST(PiggyBankVisitTest, WonLevelsFillTheBank) {
    // The server time starts on a Monday. The day of the week decides which events open popups.
    Phone phone([](Engine::Container& container) {
        container
            .Single<Services::Time::TestServerTime>([](Engine::Container& c) {
                return std::make_unique<Services::Time::TestServerTime>(c.Get<Engine::Frame>());
            })
            .As<Services::Time::IServerTimeProvider>();
    });
    phone.opensPopups = true;
    phone.SavePlayerWithWonLevels(15, [](Services::Saves::UserData& save) {
        save.starterOfferData.finishReasonType = 1;  // the starter pack has been bought
    });
    phone.Start();
    phone.WaitUntil([&] { return phone.IsOpen(GameWindowsNames::PiggyBankInfoPopup); });
    phone.Wait(1);
    phone.Press("Screen");
    phone.Wait(1);
    phone.Press("Go");
    phone.WaitUntil([&] { return phone.IsOpen(GameWindowsNames::CascadeEventPopup); });
    phone.Wait(1);
    phone.Press("Panel/Close");
    phone.WaitFor(WindowsNames::MainWindow);

    auto& bank = phone.Get<Services::Offers::IPiggyBankService>();
    EXPECT_EQ(bank.GetCoinsProgress(), 0);
    phone.Get<Services::Configuration::StarterBoosterConfig>().enable = false;
    phone.Press("Play");
    phone.WinLevel();
    phone.WaitUntil([&] { return phone.IsOpen(GameWindowsNames::RewardedWinScreen); });
    phone.Wait(3);
    phone.Press(*phone.Application().world.Root().Find("Layers/FullScreen")->Children().back()->Find("**/Next"));
    // The weekend race still runs on Monday, and invites the player, who does not join.
    phone.WaitUntil([&] { return phone.IsOpen(GameWindowsNames::WeekendRaceJoinPopup); });
    phone.Wait(1);
    phone.Press("Panel/Close");
    phone.WaitFor(WindowsNames::MainWindow);
    phone.Wait(5);
    EXPECT_EQ(phone.Get<Services::Saves::UserDataService>().Data().piggyBankData.earnedCoins, 400);

    phone.Get<Services::Offers::IPiggyBankService>().ApplyCoinsProgress(4600);
    phone.Get<Services::NavigationBar::NavigationBarTabRequests>().TabRequested.Fire("ShopView");
    phone.WaitFor(GameWindowsNames::ShopView);
    bool isSold = false;
    phone.Application().world.Root().Find("Layers")->ForEach<Engine::Label>([&](const Engine::Label& label) {
        isSold |= label.IsActive() && label.text == Services::Texts::ToGroupedString(5000);
    });
    EXPECT_TRUE(isSold);

    // The win screen promises only coins that still fit into the bank.
    const auto promised = [&] { return phone.Get<Session::WinCoinsContextProvider>().Get(); };
    EXPECT_EQ(promised().piggyBankCoinsCollected, 400);
    bank.ApplyCoinsProgress(900);
    EXPECT_EQ(promised().piggyBankCoinsCollected, 100);
    EXPECT_TRUE(promised().isPiggyBankAvailable);
    bank.ApplyCoinsProgress(100);
    EXPECT_FALSE(promised().isPiggyBankAvailable);
    EXPECT_TRUE(phone.errors.empty()) << phone.errors.front();
}

TEST(PiggyBankVisitTest, WonCoinsReachTheBankEvenIfTheTimeIsUnknownAfterAPhoneRestart) {
    bool isTimeKnown = true;
    Phone phone([&](Engine::Container& container) {
        Services::Time::InstallTestServerTime(
            container, [&](Services::Time::TestServerTime& time) { time.isSynced = time.isOnline = isTimeKnown; });
    });
    phone.SavePlayerWithWonLevels(15);
    phone.Start();
    phone.WaitFor(WindowsNames::MainWindow);
    phone.Get<Services::Configuration::StarterBoosterConfig>().enable = false;
    phone.Press("Play");
    phone.WinLevel();
    ASSERT_TRUE(phone.IsOpen(GameWindowsNames::RewardedWinScreen));

    isTimeKnown = false;
    phone.Restart();
    phone.Start();
    phone.WaitFor(WindowsNames::MainWindow);
    EXPECT_EQ(phone.Get<Services::Saves::UserDataService>().Data().piggyBankData.earnedCoins, 400);
}

}
}
