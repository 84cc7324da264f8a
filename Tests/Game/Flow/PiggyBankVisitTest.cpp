#include <gtest/gtest.h>

#include "Game/LiveOps/PiggyBank/PiggyBankService.h"
#include "Game/Services/Configuration/Sections/GameplayRemoteConfigs.h"
#include "Tests/Game/Flow/Phone.h"

namespace Game {
namespace {

using namespace Services::Windows;

// The piggy bank in the game itself: it comes by itself, explains itself, and gets coins from won levels.
TEST(PiggyBankVisitTest, WonLevelsFillTheBankAtHome) {
    Phone phone;
    phone.Start();
    phone.WaitFor(WindowsNames::GameplayWindow);
    phone.SkipTutorials();
    phone.Get<Services::Saves::UserDataService>().Data().userProgress.currentLevel = 15;
    phone.Get<Services::Saves::UserDataService>().SavePlayerData();
    phone.Close();
    phone.Start();
    phone.WaitUntil([&] { return phone.IsOpen(GameWindowsNames::PiggyBankInfoPopup); });
    phone.Wait(1);
    phone.Press("Screen");
    phone.Wait(1);
    phone.Press("Go");
    phone.WaitFor(WindowsNames::MainWindow);

    auto& bank = phone.Get<Services::Offers::IPiggyBankService>();
    EXPECT_EQ(bank.GetCoinsProgress(), 0);
    phone.Get<Services::Configuration::GameplayRemoteConfigs>().starterBoosterConfig.enable = false;
    phone.Press("Play");
    phone.WinLevel();
    phone.WaitUntil([&] { return phone.IsOpen(GameWindowsNames::RewardedWinScreen); });
    phone.Wait(3);
    phone.Press(*phone.Application().world.Root().Find("Layers/FullScreen")->Children().back()->Find("**/Next"));
    phone.WaitFor(WindowsNames::MainWindow);
    phone.Wait(5);
    EXPECT_EQ(phone.Get<Services::Saves::UserDataService>().Data().piggyBankData.earnedCoins, 250);
    for (const auto& e : phone.errors) ADD_FAILURE() << e;
}

}
}
