#include <gtest/gtest.h>

#include "Game/Flow/DesktopAds.h"
#include "Game/MainScreen/LevelStart/LevelStartSteps.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Game/Services/Trade/Ads/IAdsService.h"
#include "Tests/Game/Flow/Phone.h"

namespace Game {
namespace {

using Services::Windows::WindowsNames::GameplayWindow;
using Services::Windows::WindowsNames::MainWindow;

TEST(ClosedGameTest, TheGameCanBeClosedWhileTheCardsAreDealt) {
    Phone phone;
    phone.SavePlayerWithWonLevels(2);
    phone.Start();
    phone.WaitFor(MainWindow);
    phone.Press("Play");
    phone.WaitFor(GameplayWindow);
    phone.Close();
    EXPECT_TRUE(phone.errors.empty()) << phone.errors.front();
}

TEST(ClosedGameTest, TheGameCanBeClosedJustBeforeAnAdAppears) {
    Phone phone(
        [](Engine::Container& container) { Flow::InstallDesktopAds(container, Platform::MaxStandIn::Supply::Plenty); });
    phone.SavePlayerWithWonLevels(30);
    phone.Start();
    phone.WaitFor(MainWindow);
    phone.SkipTime(600);  // ads are at least some minutes apart
    phone.Wait(5);
    ASSERT_FALSE(phone.Get<Services::Ads::IAdsAvailabilityService>().IsInterHasAnyBlockers({.placement = "main"}, false));
    phone.Get<MainScreen::MainInterstitialLauncher>().Show();
    phone.Close();
    EXPECT_TRUE(phone.errors.empty()) << phone.errors.front();
}

}
}
