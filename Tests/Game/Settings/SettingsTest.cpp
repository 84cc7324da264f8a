#include <gtest/gtest.h>

#include "Game/Services/Connections/Analytics/ContextJson.h"
#include "Game/Services/Content/Localization/IChangeLocaleService.h"
#include "Game/Services/Foundation/Saves/Records/UserData.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Interface/Windows/Window.h"
#include "Modules/Analytics/AnalyticsService.h"
#include "Platform/Device/UrlOpener.h"
#include "Tests/Game/Windows/TestPlayer.h"

namespace Game::Settings {
namespace {

TEST(SettingsTest, AWebOrEmailAddressCanBeCopiedIfNoApplicationOpensIt) {
    TestPlayer player;
    player.Get<Platform::UrlOpenerStandIn>().isThere = false;
    const auto copied = [&](const char* way) {
        player.Press(way);
        player.Press("Address");
        return player.application.window.Clipboard();
    };
    player.Open(GameWindowsNames::AboutPopupView);
    EXPECT_EQ(copied("Terms"), "https://quillbrook.example/terms/");
    EXPECT_EQ(copied("Policy"), "https://quillbrook.example/privacy-policy/");
    player.Press("Close");
    player.Open(GameWindowsNames::ContactUs);
    EXPECT_EQ(copied("Send"), "support@quillbrook.example");
    EXPECT_TRUE(player.IsOpen(GameWindowsNames::ContactUs));
}

TEST(SettingsTest, PlayersWhoHaveWonAllLevelsDoNotGetAnEmptyListOfLanguages) {
    TestPlayer player;
    int32_t& wonLevels = player.Get<Services::Saves::UserDataService>().Data().userProgress.currentLevel;
    for (const int32_t won : {0, 100000}) {
        wonLevels = won;
        player.Open(WindowsNames::SettingsWindow);
        EXPECT_EQ(player.Find("Language").IsActive(), won == 0);
        player.Press("About");
        player.Press("Close");
        EXPECT_EQ(player.Find("Language").IsActive(), won == 0) << "after another window";
        player.Press("Close");
    }
}

TEST(SettingsTest, OnlyASuccessfulLanguageChangeIsReportedToAnalytics) {
    struct Languages : Services::Localization::IChangeLocaleService {
        Task<bool> TryApplyLocaleAsync(std::string, Engine::CancellationToken) override { co_return areThere; }
        Task<bool> ReinitLevelsForCurrentLocaleAsync(Engine::CancellationToken) override { co_return areThere; }
        bool areThere = false;
    } languages;
    TestPlayer player(
        [&](Engine::Container& container) { container.Instance<Services::Localization::IChangeLocaleService>(languages); });
    player.Get<Velmora::Analytics::AnalyticsCoreSettings>().invokedEventInfo = true;
    int applied = 0;
    const auto listening =
        player.Get<Velmora::Analytics::IAnalyticsEventInfoInvoker>().EventInvoked.Subscribe([&](const auto& event) {
            applied += Services::Analytics::WriteContext(event.parameters).find("\"apply\"") != std::string::npos;
        });
    player.Open(GameWindowsNames::ChangeLocalePopup);
    for (const bool areThere : {false, true}) {
        languages.areThere = areThere;
        player.Press("Languages/Content", 1);
        player.Press("Apply");
        player.Wait(1);
        EXPECT_EQ(applied, areThere ? 1 : 0);
        EXPECT_EQ(player.IsOpen(GameWindowsNames::ChangeLocalePopup), !areThere);
    }
}

}
}
