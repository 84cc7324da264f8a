#include <gtest/gtest.h>

#include "Engine/Interface/Canvas.h"
#include "Game/LiveOps/WinStreak/WinStreakService.h"
#include "Game/Services/Foundation/Configuration/Sections/Boosters.h"
#include "Game/Services/Foundation/Configuration/Sections/Events.h"
#include "Game/Services/Interface/TopBar/HoodService.h"
#include "Game/Services/Interface/Widgets/FeatureContracts.h"
#include "Game/Testers/CheatRegistry.h"
#include "Game/Testers/TestersInstaller.h"
#include "Tests/Game/Flow/Phone.h"
#include "Tests/Game/Services/Foundation/Time/TestServerTime.h"

namespace Game {
namespace {

using namespace Services::Windows;
using namespace std::chrono;
using Engine::UtcTime;

// The win streak event runs from Tuesday to Friday.
constexpr UtcTime Wednesday = sys_days(January / 7 / 2026) + hours(12);

void LiveAt(UtcTime now, Engine::Container& container) {
    Testers::InstallTesters(container);
    Services::Time::InstallTestServerTime(
        container, [now](Services::Time::TestServerTime& time) { time.shift = now - time.frame.Clock().UtcNow(); });
}

void OpenStreak(Phone& phone) {
    for (auto* action : phone.Services().All<Services::Widgets::IFeatureWidgetTapAction>()) {
        if (action->FeatureId() == "win_streak") phone.RunInBackground(action->HandleTapAsync());
    }
    phone.WaitUntil([&] { return phone.IsOpen(GameWindowsNames::WinStreakMainScreen); });
    phone.Wait(2);
}

TEST(WinStreakVisitTest, KeysOfWonLevelsOpenTheChests) {
    Phone phone([](Engine::Container& container) { LiveAt(Wednesday, container); });
    phone.SavePlayerWithWonLevels(12, [](Services::Saves::UserData& save) {
        save.starterOfferData.finishReasonType = 1;  // the starter pack has been bought
    });
    phone.Start();
    phone.WaitFor(WindowsNames::MainWindow);
    phone.opensPopups = true;
    phone.Get<Services::Saves::UserDataService>().Data().diggingEventData.isFirstShowDone = true;
    auto& crowns = phone.Get<Services::Saves::UserDataService>().Data().cascadeEventsData;
    crowns.progressData.hasShownEntryFlow = crowns.persistentData.hasShownBarUnlock = true;
    auto& popups = phone.Get<Services::Configuration::PopupsConfig>();
    std::erase_if(popups.popupItems, [](const auto& item) { return item.featureId != "win-streak"; });
    popups.maxPopupsPerSession = 2;
    phone.Get<Services::Configuration::LavaQuestSystemConfig>().minLevel = 100;
    phone.Get<Services::Configuration::StarterBoosterConfig>().enable = false;

    phone.Press("Play");
    phone.WinLevel();
    phone.WaitUntil([&] { return phone.IsOpen(GameWindowsNames::WinStreakInfoPopup); });
    EXPECT_EQ(phone.TextOf("KeysText"), "1 / 1");
    phone.Wait(1);
    phone.Press("Screen");
    phone.Wait(1);
    phone.Press(*phone.Application().world.Root().Find("Layers/FullScreen")->Children().back()->Find("**/Next"));
    phone.WaitUntil([&] { return phone.IsOpen(GameWindowsNames::WinStreakMainScreen); });
    phone.Wait(2);
    auto& progress = phone.Get<Services::Saves::UserDataService>().Data().userProgress;
    const int32_t coins = progress.coinsCount;
    phone.Press("Open");
    // The title is hidden while the coins fly to their counter.
    const auto title = [&] {
        return phone.Application().world.Root().Find("Layers/**/Heading")->Get<Engine::CanvasGroup>()->alpha;
    };
    const auto* counter = phone.Get<Services::TopBar::HoodService>().GetCounterView(Services::TopBar::HoodCounterId::Coins);
    phone.WaitUntil([&] { return counter->Owner().Find("Layout")->IsActive(); });
    EXPECT_EQ(title(), 0);
    phone.WaitUntil([&] { return phone.IsShown("Play") && phone.TextOf("StageText") == "2 more wins open it"; });
    EXPECT_EQ(progress.coinsCount, coins + 30);
    phone.Wait(1);
    EXPECT_EQ(title(), 1);
    phone.Press("Close");
    phone.WaitFor(WindowsNames::MainWindow);

    auto& cheats = phone.Get<Testers::CheatRegistry>();
    cheats.EnsureInitialized();
    const auto gainKeys = [&cheats](int count) {
        for (int key = 0; key < count; ++key) cheats.TryGet("[WinStreak] Gain Win Progress")->action();
    };
    const int32_t hints = progress.boosterHintCount;
    const int32_t jokers = progress.boosterWildJokerCount;
    const int32_t stars = phone.Get<Services::Saves::UserDataService>().Data().metaData.stars;
    // The cross closes the window while a chest opens.
    gainKeys(2);
    OpenStreak(phone);
    phone.Press("Open");
    phone.Press("Close");
    phone.Wait(1);
    EXPECT_EQ(phone.OpenWindows(), "MainWindow");
    EXPECT_EQ(phone.Get<Services::Saves::UserDataService>().Data().metaData.stars, stars + 1);

    gainKeys(12);
    OpenStreak(phone);
    phone.Press("Open");
    phone.WaitUntil([&] { return phone.TextOf("StageText") == "All chests are open!"; });
    EXPECT_EQ(progress.boosterHintCount, hints + 1);
    EXPECT_EQ(progress.boosterWildJokerCount, jokers + 1);
    EXPECT_EQ(progress.coinsCount, coins + 30 + 60 + 150);
    EXPECT_FALSE(phone.Get<LiveOps::WinStreak::WinStreakService>().TakesPart());
    phone.Wait(1);

    // A double tap on "Play" starts one level.
    phone.Press(*phone.Application().world.Root().Find("Layers/Popup")->Children().back()->Find("**/Play"));
    phone.Press(*phone.Application().world.Root().Find("Layers/Popup")->Children().back()->Find("**/Play"));
    phone.WaitFor(WindowsNames::GameplayWindow);
    for (const auto& error : phone.errors) ADD_FAILURE() << error;
}

// The player joins the event by winning a level. The game is killed at that moment, and starts again after the event
// has ended.
TEST(WinStreakVisitTest, TheFirstKeyCountsEvenIfTheGameIsKilledRightAfterTheWin) {
    UtcTime now = Wednesday;
    Phone phone([&now](Engine::Container& container) { LiveAt(now, container); });
    phone.SavePlayerWithWonLevels(12);
    phone.Start();
    phone.WaitFor(WindowsNames::MainWindow);
    phone.Get<Services::Configuration::StarterBoosterConfig>().enable = false;
    phone.Press("Play");
    const auto won =
        phone.Get<Velmora::Layers::LayerCommunicatorService>().Subscribe<Services::Levels::GameplayControllerStateEvent>(
            [&phone](const auto&) {
                phone.Get<Engine::Worker>().Finish();
                phone.TakeSnapshot();
            });
    phone.WinLevel();
    phone.KillAndRestoreSnapshot();
    now += days(4);
    phone.Start();
    phone.WaitFor(WindowsNames::MainWindow);
    EXPECT_EQ(phone.Get<Services::Saves::UserDataService>().Data().userProgress.currentLevel, 13);
    EXPECT_TRUE(phone.Get<LiveOps::WinStreak::WinStreakService>().HasUnclaimedRewards());
}

TEST(WinStreakVisitTest, AKeyThatIsWonAfterTheEndStillOpensItsChest) {
    Phone phone([](Engine::Container& container) { LiveAt(Wednesday, container); });
    phone.SavePlayerWithWonLevels(12);
    phone.Start();
    phone.WaitFor(WindowsNames::MainWindow);
    phone.Get<Services::Configuration::StarterBoosterConfig>().enable = false;
    auto& cheats = phone.Get<Testers::CheatRegistry>();
    cheats.EnsureInitialized();
    phone.Get<LiveOps::WinStreak::WinStreakService>().MarkInfoPopupShown();
    for (int key = 0; key < 2; ++key) cheats.TryGet("[WinStreak] Gain Win Progress")->action();
    phone.Get<LiveOps::WinStreak::WinStreakService>().ClaimAllRewards();
    phone.Press("Play");
    phone.WaitFor(WindowsNames::GameplayWindow);
    phone.Get<Services::Time::TestServerTime>().shift += days(3);
    phone.WinLevel();
    phone.Press(*phone.Application().world.Root().Find("Layers/FullScreen")->Children().back()->Find("**/Next"));
    phone.WaitFor(WindowsNames::MainWindow);
    phone.Wait(4);
    EXPECT_TRUE(phone.Get<LiveOps::WinStreak::WinStreakService>().IsTimeUp());
    const auto& progress = phone.Get<Services::Saves::UserDataService>().Data().userProgress;
    const int32_t undos = progress.boosterUndoCount;
    OpenStreak(phone);
    phone.Press("Open");
    phone.WaitUntil([&] { return phone.TextOf("StageText") == "The streak is over"; });
    EXPECT_EQ(progress.boosterUndoCount, undos + 1);
    phone.Wait(2);
    phone.Press("Close");
    phone.WaitFor(WindowsNames::MainWindow);
    EXPECT_FALSE(phone.Get<LiveOps::WinStreak::WinStreakService>().TakesPart());
    EXPECT_EQ(phone.errors, std::vector<std::string>());
}

}
}
