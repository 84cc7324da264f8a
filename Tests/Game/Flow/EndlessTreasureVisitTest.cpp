#include <gtest/gtest.h>

#include "Game/LiveOps/EndlessTreasure/EndlessTreasureService.h"
#include "Game/Services/Ads/InstantAds.h"
#include "Game/Services/Purchases/Orders/IAPPurchaseService.h"
#include "Game/Testers/CheatRegistry.h"
#include "Game/Testers/TestersInstaller.h"
#include "Tests/Game/Flow/Balance.h"
#include "Tests/Game/Services/Time/TestServerTime.h"

namespace Game {
namespace {

using namespace Services::Windows;
using namespace std::chrono;
using LiveOps::EndlessTreasure::EndlessTreasureService;

// Saturday, when the treasure is there, whatever day it is.
void LiveOnSaturday(Engine::Container& container) {
    Testers::InstallTesters(container);
    container
        .Single<Services::Time::TestServerTime>([](Engine::Container& c) {
            auto time = std::make_unique<Services::Time::TestServerTime>(c.Get<Engine::Frame>());
            time->shift = sys_days(January / 10 / 2026) + hours(12) - c.Get<Engine::Frame>().Clock().UtcNow();
            return time;
        })
        .As<Services::Time::IServerTimeProvider>();
}

// The whole chain in the game itself: gifts for nothing, for a video and for money, and what the full bars hold.
TEST(EndlessTreasureVisitTest, TheChainIsTakenFromTheFirstGiftToTheLast) {
    Phone phone(LiveOnSaturday);
    phone.Start();
    phone.WaitFor(WindowsNames::GameplayWindow);
    phone.SkipTutorials();
    phone.Get<Services::Saves::UserDataService>().Data().userProgress.currentLevel = 30;
    phone.Get<Services::Saves::UserDataService>().SavePlayerData();
    phone.Close();
    phone.Start();
    phone.WaitFor(WindowsNames::MainWindow);
    phone.WaitUntil([&] { return phone.Get<Services::Purchases::IAPPurchaseService>().IsInitialized(); });
    auto& treasure = phone.Get<EndlessTreasureService>();
    ASSERT_TRUE(treasure.IsRunning());

    Balance expected = CountAll(phone);
    for (const auto& step : treasure.GetPopupState().allSteps) Add(expected, step.rewards);
    for (const auto& bar : phone.Get<Services::Configuration::EndlessTreasureConfig>().events[0].resourceAwards) {
        Add(expected, bar.rewards);
    }
    auto& cheats = phone.Get<Testers::CheatRegistry>();
    cheats.EnsureInitialized();
    cheats.TryGet("[EndlessTreasure] Force show popup")->action();
    phone.WaitUntil([&] { return phone.IsOpen(GameWindowsNames::EndlessTreasurePopup); });
    phone.Wait(1);

    // Presses whatever can be pressed that leads on.
    const auto pressOneOf = [&](std::initializer_list<const char*> names) {
        for (auto* button : phone.Buttons()) {
            if (std::ranges::find(names, button->Name()) != names.end()) return phone.Press(*button);
        }
    };
    bool isLong = false;
    for (double time = 0; !treasure.GetPopupState().isCompleted && time < 200; time += 1) {
        pressOneOf({"Claim", "Watch", "Screen", "Buy", "Collect", "Continue", "Reward"});
        phone.Wait(1);
        // In the middle the tester looks at the long chain.
        if (!isLong && treasure.GetPopupState().currentStepIndex == 6) {
            cheats.TryGet("[EndlessTreasure] Toggle layout (compact/extended)")->action();
            isLong = true;
        }
    }
    EXPECT_TRUE(treasure.GetPopupState().isCompleted) << phone.OpenWindows();
    phone.Wait(6);
    pressOneOf({"Screen"});
    phone.WaitUntil([&] { return phone.IsShown("Completed"); });
    EXPECT_EQ(CountAll(phone), expected);
    phone.Press("Close");
    phone.WaitFor(WindowsNames::MainWindow);
    EXPECT_FALSE(treasure.IsRunning());
    for (const auto& error : phone.errors) ADD_FAILURE() << error;
}

}
}
