#include <gtest/gtest.h>

#include "Game/LiveOps/WeekendRace/WeekendRaceSystem.h"
#include "Game/Services/Foundation/Configuration/Sections/Boosters.h"
#include "Game/Services/Foundation/Rewards/IRewardService.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Interface/TopBar/HoodService.h"
#include "Game/Services/Interface/Widgets/FeatureWidgetViewBase.h"
#include "Game/Testers/CheatRegistry.h"
#include "Game/Testers/TestersInstaller.h"
#include "Tests/Game/Flow/Phone.h"
#include "Tests/Game/Services/Foundation/Time/TestServerTime.h"

namespace Game {
namespace {

using namespace Services::Windows;
using LiveOps::WeekendRace::WeekendRaceSystem;

struct RacePhone : Phone {
    RacePhone()
        : Phone([](Engine::Container& container) {
              Testers::InstallTesters(container);
              Services::Time::InstallTestServerTime(container, [](auto&) {});
          }) {
        SavePlayerWithWonLevels(20, [this](Services::Saves::UserData& save) {
            save.starterOfferData.finishReasonType = 1;  // the starter pack has been bought
            save.winStreakData.shouldShowWinStreakInfoPopup = false;
            Cheat("[WeekendRace] Register Race in 1 min.");
        });
        Start();
        Wait(70);
        ComeBack();
    }
    void ComeBack() {
        Close();
        Start();
        WaitFor(WindowsNames::MainWindow);
        // Opens the popups of the race, but not those of offers.
        RunInBackground(Race().RunMainMenuFlow());
    }
    // The id of a cheat is its group in brackets, followed by its name. The names of the race's cheats begin with
    // "[WeekendRace]", too.
    void Cheat(const std::string& name) {
        auto& cheats = Get<Testers::CheatRegistry>();
        cheats.EnsureInitialized();
        cheats.TryGet("[WeekendRace] " + name)->action();
    }
    void WaitForWindow(const Velmora::Windows::WindowId& window) {
        WaitUntil([&] { return IsOpen(window); });
        Wait(1);
    }
    void JoinRace() {
        WaitForWindow(GameWindowsNames::WeekendRaceJoinPopup);
        Press("Join");
        WaitForWindow(GameWindowsNames::WeekendRaceTutorialPopup);
        Press("Screen");
        Wait(1);
    }
    Engine::Object& Widget() {
        Engine::Object* widget = nullptr;
        Application().world.Root().Find("Layers")->ForEach<Services::Widgets::FeatureWidgetViewBase>([&](auto& view) {
            if (view.featureId == "weekend_race") widget = &view.Owner();
        });
        if (!widget) throw std::runtime_error("the race has no widget");
        return *widget;
    }
    // The second tap comes before the next window has opened.
    void PressTwice(const std::string& name) {
        auto* object = Application().world.Root().Find("Layers/**/" + name);
        if (!object) throw std::runtime_error("there is no object " + name);
        PressTwice(*object);
    }
    void PressTwice(const Engine::Object& object) {
        const auto place = object.Get<Engine::Area>()->WindowRect().At({0.5f, 0.5f});
        for (int tap = 0; tap < 2; ++tap) {
            Application().touches.Down(0, place);
            Wait(0.06);
            Application().touches.Up(0, place);
            Wait(0.06);
        }
        Wait(1);
    }
    // Watches the flying stars for three seconds.
    float SmallestStarDistanceToCounter() {
        using Services::TopBar::HoodCounterId;
        const auto& counter =
            Get<Services::TopBar::HoodService>().GetCounterView(HoodCounterId::Stars)->IncrementAnimationTarget();
        float closest = 10'000;
        for (int frame = 0; frame < 180; ++frame) {
            Wait(1.0 / 60);
            Application().world.Root().Find("Layers")->ForEach<Engine::Image>([&](const Engine::Image& image) {
                if (image.sprite != "star" || image.Owner().Parent()->Name() != "Tokens") return;
                closest = std::min(closest, Distance(image.Owner().WorldPosition(), counter.WorldPosition()));
            });
        }
        return closest;
    }
    Services::Saves::UserData& Save() { return Get<Services::Saves::UserDataService>().Data(); }
    WeekendRaceSystem& Race() { return Get<WeekendRaceSystem>(); }
    int32_t Stars() {
        return Get<Services::Rewards::IRewardService>().GetBalance(Services::Rewards::RewardType::Stars).count;
    }
};

TEST(WeekendRaceVisitTest, TheRaceCanBePlayedFromTheInvitationToThePrize) {
    RacePhone phone;
    phone.JoinRace();
    phone.Press("First");
    phone.Wait(1);
    phone.Press("Elsewhere");
    phone.Press("Keep");
    phone.WaitFor(WindowsNames::MainWindow);
    EXPECT_TRUE(phone.Race().IsJoined());

    phone.Get<Services::Configuration::StarterBoosterConfig>().enable = false;
    phone.Press("Play");
    phone.WinLevel();
    phone.Wait(4);
    phone.Press(*phone.Application().world.Root().Find("Layers/FullScreen")->Children().back()->Find("**/Next"));
    phone.WaitFor(WindowsNames::MainWindow);
    EXPECT_EQ(phone.Race().Participants().at(0).levelsProgress, 1);

    phone.Wait(5);  // the rewards of the level arrive
    phone.Cheat("[WeekendRace] Finish at 1 place");
    const int32_t coins = phone.Save().userProgress.coinsCount;
    const int32_t stars = phone.Stars();
    phone.ComeBack();
    phone.WaitForWindow(GameWindowsNames::WeekendRaceRewardPopup);
    phone.Get<Engine::Worker>().Finish();
    phone.Kill();
    phone.ComeBack();
    phone.WaitForWindow(GameWindowsNames::WeekendRaceRewardPopup);
    auto& dusk = *phone.Application().world.Root().Find("Layers/**/Dusk");
    const auto* chest = dusk.Parent()->Find("Chest");
    ASSERT_TRUE(chest);
    EXPECT_LT((chest->WorldPosition() - dusk.Find("Frame")->WorldPosition()).Length(), 1) << "the chest opens in the middle";
    phone.Wait(2);
    phone.Press("TapCatcher");
    EXPECT_LT(phone.SmallestStarDistanceToCounter(), 40) << "the stars fly to their counter";
    phone.WaitForWindow(GameWindowsNames::WeekendRaceJoinPopup);
    EXPECT_EQ(phone.Save().userProgress.coinsCount, coins + 120);
    EXPECT_EQ(phone.Stars(), stars + 1);
    EXPECT_EQ(phone.TextOf("StageNumber"), "Stage 2");
    phone.Kill();
    phone.ComeBack();
    phone.Wait(3);
    EXPECT_EQ(phone.Save().userProgress.coinsCount, coins + 120);
    EXPECT_EQ(phone.Stars(), stars + 1);
    for (const auto& error : phone.errors) ADD_FAILURE() << error;
}

TEST(WeekendRaceVisitTest, DoubleTapsOpenAndCloseEachWindowOnce) {
    RacePhone phone;
    phone.WaitForWindow(GameWindowsNames::WeekendRaceJoinPopup);
    phone.PressTwice("Join");
    phone.WaitForWindow(GameWindowsNames::WeekendRaceTutorialPopup);
    phone.PressTwice("Screen");
    phone.PressTwice("Info");
    phone.PressTwice("Screen");
    EXPECT_EQ(phone.OpenWindows(), "MainWindow WeekendRaceTable");
    phone.PressTwice("Close");
    phone.WaitFor(WindowsNames::MainWindow);

    phone.PressTwice(phone.Widget());
    phone.Wait(1);
    EXPECT_EQ(phone.OpenWindows(), "MainWindow WeekendRaceTable");
    for (const auto& error : phone.errors) ADD_FAILURE() << error;
}

TEST(WeekendRaceVisitTest, JoiningAfterTheEndShowsAMessage) {
    RacePhone phone;
    phone.WaitForWindow(GameWindowsNames::WeekendRaceJoinPopup);
    phone.Save().weekendRaceEventData.endDateTicks = *phone.Race().Now();
    phone.PressTwice("Join");
    EXPECT_EQ(phone.TextOf("Description"), "The boats of this weekend have sailed");
    EXPECT_FALSE(phone.Race().IsJoined());
    phone.Press("Close");
    phone.WaitFor(WindowsNames::MainWindow);
    for (const auto& error : phone.errors) ADD_FAILURE() << error;
}

TEST(WeekendRaceVisitTest, ARaceThatContinuesAfterTheWeekendIsNotShownAsFinished) {
    RacePhone phone;
    phone.JoinRace();
    phone.Save().weekendRaceEventData.endDateTicks = *phone.Race().Now();
    phone.Wait(2);
    EXPECT_EQ(phone.TextOf("Timer/Time"), "Last race");
    EXPECT_TRUE(phone.IsShown("Keep"));
}

TEST(WeekendRaceVisitTest, ARaceLostWhileTheTableIsOpenIsShownWhenTheTableOpensAgain) {
    RacePhone phone;
    phone.JoinRace();
    phone.Cheat("[WeekendRace] Finish at last place");
    phone.Press("Keep");
    phone.WaitFor(WindowsNames::MainWindow);
    EXPECT_TRUE(phone.Race().IsRaceFinished());
    phone.Press(phone.Widget());
    phone.WaitForWindow(GameWindowsNames::WeekendRaceTable);
    EXPECT_EQ(phone.TextOf("Next"), "Another race can start right away");
    phone.PressTwice("Close");
    phone.Wait(2);
    EXPECT_FALSE(phone.Race().IsJoined());
    EXPECT_EQ(phone.Race().RaceNumber(), 2);
    for (const auto& error : phone.errors) ADD_FAILURE() << error;
}

}
}
