#include <gtest/gtest.h>

#include <set>

#include "Game/Services/Content/Levels/ILevelProvider.h"
#include "Game/Services/Foundation/Configuration/Sections/Boosters.h"
#include "Game/Services/Interface/LiveOps/IWeekendRaceSystem.h"
#include "Game/Services/Interface/Offers/IPiggyBankService.h"
#include "Modules/Windows/NativeBackButton.h"
#include "Tests/Game/Flow/Phone.h"
#include "Tests/Game/Services/Foundation/Time/TestServerTime.h"

namespace Game {
namespace {

using namespace std::chrono;
using namespace Services::Windows::GameWindowsNames;
using Services::Windows::WindowsNames::MainWindow;
using Velmora::Windows::WindowId;

// A player who opens the game at noon, a few levels before the last one or after it.
struct LatePlayer {
    LatePlayer(sys_days day, int32_t levelsLeft)
        : phone([day](Engine::Container& container) {
              Services::Time::InstallTestServerTime(container, [day](Services::Time::TestServerTime& time) {
                  time.shift = day + hours(12) - time.frame.Clock().UtcNow();
              });
          }) {
        phone.opensPopups = true;
        phone.SavePlayerWithWonLevels(0, [&](Services::Saves::UserData& save) {
            const auto levels = phone.Get<Services::Levels::ILevelProvider>().BasicMapLevels().size();
            save.userProgress.currentLevel = static_cast<int32_t>(levels) - levelsLeft;
            save.starterOfferData.finishReasonType = 1;  // bought
        });
    }
    // Returns the windows that open by themselves on the main screen. The player closes each of them.
    std::set<std::string> ComeHome() {
        phone.Start();
        std::set<std::string> seen;
        for (int second = 0; second < 40; ++second) {
            phone.Get<Services::Configuration::PopupsConfig>().maxPopupsPerSession = 99;
            phone.Wait(1);
            const auto windows = phone.Get<Velmora::Windows::WindowsService>().OpenWindows();
            seen.insert(windows.begin(), windows.end());
            if (phone.OpenWindows() != "MainWindow")
                phone.Get<Velmora::Windows::NativeBackButtonProvider>().NativeBackButtonPressed.Fire();
        }
        return seen;
    }
    Phone phone;
};

TEST(LastLevelTest, EventsInviteOnlyPlayersWhoCanStillWinLevels) {
    const struct {
        sys_days day;
        std::vector<WindowId> invitations;
    } days[] = {
        {2026y / 1 / 7, {CascadeEventPopup, PiggyBankInfoPopup, LavaQuestStartPopup}},
        {2026y / 1 / 10, {CascadeEventPopup, WeekendRaceJoinPopup, PuzzleEventBackground}},
    };
    for (const auto& [day, invitations] : days) {
        const auto before = LatePlayer(day, 8).ComeHome();
        const auto after = LatePlayer(day, 0).ComeHome();
        for (const auto& window : invitations) {
            EXPECT_TRUE(before.contains(window.ToString())) << window.ToString();
            EXPECT_FALSE(after.contains(window.ToString())) << window.ToString();
        }
    }
}

TEST(LastLevelTest, ARaceThatIsWonWithTheLastLevelGivesItsPrize) {
    LatePlayer player(2026y / 1 / 10, 8);
    Phone& phone = player.phone;
    const auto waitFor = [&](const WindowId& window) {
        phone.WaitUntil([&] { return phone.IsOpen(window); });
        phone.Wait(1);
    };
    phone.opensPopups = false;
    phone.Start();
    phone.WaitFor(MainWindow);
    phone.Get<Services::Configuration::StarterBoosterConfig>().enable = false;
    auto& race = phone.Get<Services::LiveOps::IWeekendRaceSystem>();
    phone.RunInBackground(race.RunMainMenuFlow());
    waitFor(WeekendRaceJoinPopup);
    phone.Press("Join");
    waitFor(WeekendRaceTutorialPopup);
    phone.Press("Screen");
    phone.Wait(1);
    phone.Press("Keep");
    phone.WaitFor(MainWindow);
    for (int i = 0; i < 8; ++i) {
        phone.Press("Play");
        phone.WinLevel();
        phone.LeaveLevel();
        phone.WaitFor(MainWindow);
        phone.Wait(5);
    }
    EXPECT_TRUE(phone.IsShown("ComingSoon"));
    const int32_t& coins = phone.Get<Services::Saves::UserDataService>().Data().userProgress.coinsCount;
    const int32_t before = coins;
    phone.RunInBackground(race.RunMainMenuFlow());
    waitFor(WeekendRaceRewardPopup);
    phone.Wait(2);
    phone.Press("TapCatcher");
    phone.WaitFor(MainWindow);
    phone.Wait(3);
    EXPECT_EQ(coins, before + 120);
    EXPECT_EQ(phone.OpenWindows(), "MainWindow") << "no other race is offered";
}

TEST(LastLevelTest, AFullPiggyBankIsStillOffered) {
    LatePlayer player(2026y / 1 / 7, 0);
    EXPECT_FALSE(player.ComeHome().contains(PiggyBankPopup.ToString()));
    player.phone.Get<Services::Offers::IPiggyBankService>().ApplyCoinsProgress(10'000);
    EXPECT_TRUE(player.ComeHome().contains(PiggyBankPopup.ToString()));
}

}
}
