#include <gtest/gtest.h>

#include "Game/LiveOps/CascadeEvents/CascadeEventsService.h"
#include "Game/Services/Content/Localization/ShippedTexts.h"
#include "Game/Services/Foundation/Configuration/Sections/Boosters.h"
#include "Game/Services/Player/Lives/ILivesService.h"
#include "Game/Testers/Catalogues/Catalogues.h"
#include "Tests/Game/Flow/Phone.h"
#include "Tests/Game/Services/Foundation/Time/TestServerTime.h"

namespace Game {
namespace {

using namespace Services::Windows;
using LiveOps::CascadeEvents::CascadeEventsService;

// A phone at noon on a Monday, with the main screen open.
struct CrownsPhone : Phone {
    CrownsPhone()
        : Phone([](Engine::Container& container) {
              Services::Time::InstallTestServerTime(
                  container, [](Services::Time::TestServerTime& time) { time.shift = std::chrono::hours(12); });
          }) {
        SavePlayerWithWonLevels(12);
        ComeHome();
    }
    void ComeHome() {
        Start();
        WaitFor(WindowsNames::MainWindow);
        Get<Services::Configuration::StarterBoosterConfig>().enable = false;
    }
    Services::Saves::UserData& Save() { return Get<Services::Saves::UserDataService>().Data(); }
    Services::Saves::CascadeEventsProgressData& Crowns() { return Save().cascadeEventsData.progressData; }

    void GainCrowns(int count) {
        Testers::Tester tester(Services());
        for (int i = 0; i < count; ++i) Testers::CascadeEventsCheats().cheats[0].run(tester);
    }
    void WinWithCrowns(int count) {
        WaitFor(WindowsNames::GameplayWindow);
        GainCrowns(count);
        WinLevel();
        Wait(3);
        Press(*Application().world.Root().Find("Layers/FullScreen")->Children().back()->Find("**/Next"));
        WaitFor(WindowsNames::MainWindow);
    }
};

TEST(CrownsVisitTest, CrownsOfWonLevelsFillTheBarAndPrizesAreGivenOnce) {
    CrownsPhone phone;
    phone.Press("Play");
    phone.WinWithCrowns(8);
    const int32_t stars = phone.Save().metaData.stars;
    phone.WaitUntil([&] { return phone.Crowns().stagesData.empty(); });
    phone.Wait(3);
    EXPECT_EQ(phone.TextOf("CascadeBar/**/Progress"), "6/15")
        << "a win at the first try doubles the 8 crowns to 16, and 10 of them fill the first bar";

    phone.Press("CascadeBar/**/Bar");
    phone.WaitUntil([&] { return phone.IsOpen(GameWindowsNames::CascadeEventPopup); });
    phone.Wait(1);
    phone.Press("Panel/Play");

    // These crowns fill the bar a second time. The game is killed while it shows the prize.
    phone.WinWithCrowns(5);
    phone.WaitUntil([&] { return phone.Save().metaData.stars > stars; });
    phone.Kill();
    phone.ComeHome();
    phone.Wait(2);
    EXPECT_EQ(phone.Save().metaData.stars, stars + 3);
    EXPECT_EQ(phone.TextOf("CascadeBar/**/Progress"), "1/20");
    EXPECT_TRUE(phone.errors.empty()) << phone.errors.front();
}

TEST(CrownsVisitTest, TheButtonForTheNextLevelNeedsALife) {
    CrownsPhone phone;
    phone.Press("Play");
    phone.WinWithCrowns(1);
    phone.Wait(3);
    while (phone.Get<Services::Lives::ILivesService>().TrySpendLife()) {
    }
    phone.Press("CascadeBar/**/Bar");
    phone.WaitUntil([&] { return phone.IsOpen(GameWindowsNames::CascadeEventPopup); });
    phone.Wait(1);
    phone.Press("Panel/Play");
    phone.WaitUntil([&] { return phone.IsOpen(GameWindowsNames::NeedMoreLivesPopup); });
    phone.Wait(5);
    EXPECT_FALSE(phone.IsOpen(WindowsNames::GameplayWindow));
}

TEST(CrownsVisitTest, TheLockedBarMentionsCrownsInEveryLanguage) {
    Phone phone;
    phone.SavePlayerWithWonLevels(3);
    phone.Start();
    phone.WaitFor(WindowsNames::MainWindow);
    for (const std::string& locale : Services::Localization::ShippedLocales()) {
        const auto texts = Services::Localization::ShippedTextsFor(locale);
        phone.Application().texts.SetLanguage(locale, texts);
        phone.Wait(0.1);
        const std::string shown = phone.TextOf("CascadeBar/**/Closed/Text");
        // "Losses/Cascade" is the key of the word "Crowns".
        EXPECT_NE(shown.find(texts.at("Losses/Cascade")), std::string::npos) << locale << ": " << shown;
    }
}

TEST(CrownsVisitTest, TheBarIsUnlockedWhenTheServerTimeArrivesLate) {
    Phone phone([](Engine::Container& container) {
        Services::Time::InstallTestServerTime(container, [](Services::Time::TestServerTime& time) {
            time.shift = std::chrono::hours(12);
            time.isSynced = time.isOnline = false;
        });
    });
    phone.SavePlayerWithWonLevels(12);
    phone.Start();
    phone.WaitFor(WindowsNames::MainWindow);
    phone.Wait(5);
    EXPECT_FALSE(phone.IsShown("CascadeBar/**/Bar"));
    phone.RunInBackground(phone.Get<Services::Time::TestServerTime>().ForceUpdateServerTimeAsync({}));
    phone.Wait(3);
    EXPECT_FALSE(phone.IsShown("CascadeBar/**/Closed"));
    EXPECT_EQ(phone.TextOf("CascadeBar/**/Progress"), "0/10");
    phone.Press("CascadeBar/**/Bar");
    phone.WaitUntil([&] { return phone.IsOpen(GameWindowsNames::CascadeEventPopup); });
    EXPECT_EQ(phone.errors, std::vector<std::string>());
}

}
}
