#include <gtest/gtest.h>

#include "Game/Services/Deletion/IDeletionDataListener.h"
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

TEST(DeletionTest, WhatIsStillHereIsNotCalledDeleted) {
    struct Stubborn : Services::Deletion::IDeletionDataListener {
        Engine::Task<> DeleteDataAsync() override {
            throw std::runtime_error("the disk is broken");
            co_return;
        }
    };
    Phone phone(
        [](Engine::Container& container) { Register<Stubborn, Services::Deletion::IDeletionDataListener>(container); });
    phone.Start();
    phone.WaitFor(WindowsNames::GameplayWindow);
    phone.LeaveLevel();
    phone.WaitFor(WindowsNames::MainWindow);
    auto opened = phone.Get<Velmora::Windows::StateWindows>().ShowAsync(WindowsNames::DeleteMyDataPopup);
    phone.Wait(1);

    phone.Press("Delete");
    phone.WaitUntil([&] { return phone.IsOpen(GameWindowsNames::SomethingWentWrongPopup); });
    phone.Wait(1);
    phone.Press("Ok");
    phone.Wait(1);
    EXPECT_FALSE(phone.Application().HasQuit());
    EXPECT_TRUE(phone.IsShown("Delete")) << "it can be tried again";
}

}
}
