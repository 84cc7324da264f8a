#include <gtest/gtest.h>

#include "Game/Services/Saves/UserDataService.h"
#include "Game/Services/Windows/WindowsNames.h"
#include "Modules/Windows/StateWindows.h"
#include "Tests/Game/Flow/Phone.h"

namespace Game {
namespace {

using namespace Services::Windows;

TEST(DeletionTest, ThePlayerIsForgottenAfterSomeSecondsInWhichToThinkBetterOfIt) {
    Phone phone;
    phone.Start();
    phone.WaitFor(WindowsNames::GameplayWindow);
    phone.LeaveLevel();
    phone.WaitFor(WindowsNames::MainWindow);
    const auto coins = [&]() -> int32_t& {
        return phone.Get<Services::Saves::UserDataService>().Data().userProgress.coinsCount;
    };
    const int32_t before = coins();
    coins() = 12345;
    phone.Get<Services::Saves::UserDataService>().SavePlayerData();
    auto opened = phone.Get<Velmora::Windows::StateWindows>().ShowAsync(WindowsNames::DeleteMyDataPopup);
    phone.Wait(1);

    phone.Press("Delete");
    phone.Wait(4);
    EXPECT_TRUE(phone.IsShown("Deleted"));
    phone.Press("Close");  // is gone
    phone.Wait(0.1);
    EXPECT_EQ(coins(), 12345) << "still there";
    phone.WaitUntil([&] { return phone.Application().HasQuit(); });

    phone.Start();
    phone.WaitFor(WindowsNames::GameplayWindow);
    EXPECT_EQ(coins(), before);
}

}
}
