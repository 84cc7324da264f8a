#include <gtest/gtest.h>

#include "Game/Services/Foundation/Time/InactivityService.h"
#include "Game/Services/Interface/TopBar/HoodService.h"
#include "Tests/Game/Flow/Phone.h"

namespace Game {
namespace {

using namespace Services::Windows;
using Services::LayerCommunication::ShopRequestedEvent;
using Services::TopBar::HoodCounterId;

struct ShopVisitTest : testing::Test {
    ShopVisitTest() {
        phone.Start();
        phone.WaitFor(WindowsNames::GameplayWindow);
        phone.SkipTutorials();
        phone.Get<Services::Saves::UserDataService>().Data().userProgress.currentLevel = 11;
        phone.LeaveLevel();
        phone.WaitFor(WindowsNames::MainWindow);
        phone.Wait(2);
    }
    ~ShopVisitTest() override { EXPECT_TRUE(phone.errors.empty()) << phone.errors.front(); }

    void PressCoins() {
        phone.Press(
            *phone.Get<Services::TopBar::HoodService>().GetCounterView(HoodCounterId::Coins)->Owner().Find("**/Button"));
        phone.Wait(1);
    }
    void RequestShop() {
        phone.Get<Velmora::Layers::LayerCommunicatorService>().Send(ShopRequestedEvent{"booster_hint"});
        phone.Wait(1);
    }

    Phone phone;
};

TEST_F(ShopVisitTest, OnTheMainScreenTheShopIsAPage) {
    PressCoins();
    EXPECT_EQ(phone.OpenWindows(), "ShopView");
    EXPECT_FALSE(phone.IsShown("Safe/Close"));
    PressCoins();
    EXPECT_EQ(phone.OpenWindows(), "ShopView");
    phone.Press(*phone.Application().world.Root().Find("Layers/**/Tabs")->Children()[1]);
    phone.WaitFor(WindowsNames::MainWindow);
    PressCoins();
    EXPECT_EQ(phone.OpenWindows(), "ShopView");
}

TEST_F(ShopVisitTest, ALevelContinuesAfterAVisitToTheShop) {
    phone.Press("Play");
    phone.WaitUntil([&] { return phone.OpenWindows().starts_with("GameplayWindow") || phone.IsShown("Panel/Play"); });
    if (phone.IsShown("Panel/Play")) phone.Press("Panel/Play");
    phone.WaitFor(WindowsNames::GameplayWindow);
    phone.Wait(4);
    for (int visit = 0; visit < 2; ++visit) {
        RequestShop();
        EXPECT_EQ(phone.OpenWindows(), "GameplayWindow ShopView");
        phone.Press("Safe/Close");
        phone.Wait(1);
        EXPECT_EQ(phone.OpenWindows(), "GameplayWindow");
        EXPECT_FALSE(phone.Get<Services::Time::InactivityService>().IsPaused());
        phone.Press("Pause");
        phone.Wait(1);
        EXPECT_EQ(phone.OpenWindows(), "GameplayWindow PauseWindow");
        phone.Press("KeepPlaying");
        phone.Wait(1);
    }
}

}
}
