#include <gtest/gtest.h>

#include "Game/Services/Configuration/SegmentationUpdatePolicyRunner.h"
#include "Game/Services/Economy/CoinAwardService.h"
#include "Game/Services/Economy/LevelRewardMultiplierProvider.h"
#include "Game/Services/LayerCommunication/Events.h"
#include "Game/Services/Levels/Content/ContentFormatMigrator.h"
#include "Game/Services/Levels/LevelFlowEvents.h"
#include "Game/Services/LiveOps/LiveOpsInitializerStep.h"
#include "Game/Services/Saves/UserDataService.h"
#include "Game/Services/Windows/WindowsNames.h"
#include "Game/Session/LevelLifecycleService.h"
#include "Game/Session/MiniGames.h"
#include "Modules/Layers/LayerCommunicatorService.h"
#include "Modules/Login/LoginService.h"
#include "Tests/Game/Flow/Phone.h"

namespace Game {
namespace {

using Services::Saves::UserDataService;
using namespace Services::Windows;

// Wins the level at once, as testers do.
void Win(Phone& phone) {
    phone.WaitFor(WindowsNames::GameplayWindow);
    phone.SkipTutorials();
    phone.Wait(4);  // the cards are dealt
    phone.Get<Velmora::Layers::LayerCommunicatorService>().Send(Services::LayerCommunication::ForceUpdateLevelStateEvent{});
    phone.WaitUntil([&] { return phone.IsShown("Next"); });
    phone.Wait(3);  // what was won is counted
}

int32_t LevelOf(Phone& phone) { return phone.Get<UserDataService>().Data().userProgress.currentLevel; }

int32_t CoinsOf(Phone& phone) { return phone.Get<Services::Economy::CoinAwardService>().Balance().Value(); }

TEST(GameTest, WhatALevelHasBroughtIsThePlayersOnce) {
    for (const bool isKilled : {false, true}) {
        Phone phone;
        phone.Start();
        Win(phone);
        const int32_t before = CoinsOf(phone);
        if (isKilled) {
            phone.Kill();
            phone.Start();
        } else {
            phone.LeaveLevel();
        }
        phone.WaitFor(WindowsNames::MainWindow);
        phone.Wait(1);
        EXPECT_EQ(CoinsOf(phone), before + 50) << isKilled;
        phone.Close();
        phone.Start();
        phone.WaitFor(WindowsNames::MainWindow);
        EXPECT_EQ(CoinsOf(phone), before + 50) << isKilled;
    }
}

// Fails whenever it is asked for, as a damaged service would.
template <class T>
std::function<void(Engine::Container&)> Broken() {
    return [](Engine::Container& container) {
        container.Single<T>([](Engine::Container&) -> std::unique_ptr<T> { throw std::runtime_error("broken"); });
    };
}

// Whatever fails after the save is there, the player plays, and comes home with what was won.
TEST(GameTest, ThereIsAlwaysAWayOn) {
    const std::pair<const char*, std::function<void(Engine::Container&)>> faults[] = {
        {"sign-in", Broken<Velmora::Login::LoginService>()},
        {"configuration", Broken<Services::Configuration::SegmentationUpdatePolicyRunner>()},
        {"events", Broken<Services::LiveOps::LiveOpsInitializerStep>()},
        {"multiplied rewards", Broken<Services::Economy::LevelRewardMultiplierProvider>()},
        {"somebody who follows levels",
         [](Engine::Container& container) {
             struct Follower : Session::ILevelLifecycleListener {
                 void OnLevelStarted() override { throw std::runtime_error("broken"); }
                 void OnLevelCompleted(bool) override { throw std::runtime_error("broken"); }
             };
             Register<Follower, Session::ILevelLifecycleListener>(container);
         }},
    };
    for (const auto& [name, change] : faults) {
        SCOPED_TRACE(name);
        Phone phone(change);
        phone.Start();
        Win(phone);
        phone.LeaveLevel();
        phone.WaitFor(WindowsNames::MainWindow);
        phone.Wait(1);
        EXPECT_EQ(LevelOf(phone), 1);
        EXPECT_GE(CoinsOf(phone), 50);
    }
}

TEST(GameTest, WhoComesHomeIsRemindedLater) {
    Phone phone;
    phone.Start();
    Win(phone);
    phone.LeaveLevel();
    phone.WaitFor(WindowsNames::MainWindow);
    const auto& center = phone.Get<Platform::NotificationCenterStandIn>();
    ASSERT_FALSE(center.scheduled.empty());
    EXPECT_EQ(center.scheduled.begin()->second.group, "Reengagement");
}

TEST(GameTest, AStartThatCannotGoOnSaysSo) {
    Phone phone(Broken<Services::Levels::Content::ContentFormatMigrator>());
    phone.Start();
    phone.WaitUntil([&] { return phone.IsShown("Ok"); });
    EXPECT_EQ(phone.OpenWindows(), "LogoWindow SomethingWentWrongPopup");
}

TEST(GameTest, ALevelGoesOnWhereItStoodWhenTheGameWasKilled) {
    Phone phone;
    phone.Start();
    Win(phone);
    phone.Press("Next");
    phone.WaitFor(WindowsNames::GameplayWindow);
    phone.Wait(4);
    phone.Get<Velmora::Layers::LayerCommunicatorService>().Send(
        Services::LayerCommunication::MovesAmountChangeCheatEvent{17});
    phone.Wait(0.2);
    phone.Get<Velmora::Layers::LayerCommunicatorService>().Send(
        Services::Levels::GameplayUIStateEvent{Services::Levels::GameplayState::Pause});
    phone.Wait(0.2);  // as long as changes wait for others
    phone.Kill();
    phone.Start();
    phone.WaitFor(WindowsNames::MainWindow);
    phone.Press("Play");
    phone.WaitFor(WindowsNames::GameplayWindow);
    phone.Wait(2);
    EXPECT_EQ(phone.TextOf("Steps"), "17");
}

TEST(GameTest, AnEventOpensItsOwnGameAndOneThatFailsLeadsHome) {
    struct Game : Session::IMiniGameLogicController {
        std::string& story;
        explicit Game(std::string& all) : story(all) {}
        void OnReadyToShow() override { story += "ready "; }
        Engine::Task<> Initialize(Session::MiniGameContext&) override {
            story += "begins ";
            co_return;
        }
        Engine::Task<> DeInitialize() override {
            story += "ends ";
            co_return;
        }
    };
    struct Launcher : Session::IMiniGameLauncher {
        std::string story;
        std::string MiniGameId() const override { return "quest"; }
        std::unique_ptr<Session::IMiniGameLogicController> CreateLogicController() override {
            return std::make_unique<Game>(story);
        }
    };
    Phone phone([](Engine::Container& container) { Register<Launcher, Session::IMiniGameLauncher>(container); });
    phone.Start();
    Win(phone);
    phone.LeaveLevel();
    phone.WaitFor(WindowsNames::MainWindow);
    phone.Get<Session::MiniGameService>().LaunchMiniGame("quest");
    phone.Wait(3);
    EXPECT_EQ(phone.OpenWindows(), "");
    phone.Get<Session::MiniGameService>().ExitMiniGame("quest");
    phone.WaitFor(WindowsNames::MainWindow);
    EXPECT_EQ(phone.Get<Launcher>().story, "begins ready ends ");
    phone.Get<Session::MiniGameService>().LaunchMiniGame("nothing");
    phone.Wait(1);
    phone.WaitFor(WindowsNames::MainWindow);
    phone.Press("Play");
    phone.WaitFor(WindowsNames::GameplayWindow);
}

TEST(GameTest, WhoHasPlayedEverythingComesHomeAgain) {
    Phone phone;
    phone.Start();
    Win(phone);
    phone.Get<UserDataService>().Data().userProgress.currentLevel = 100'000;
    phone.Press("Next");
    phone.WaitFor(WindowsNames::MainWindow);
    phone.Press("Play");
    phone.Wait(3);
    phone.WaitFor(WindowsNames::MainWindow);
}

TEST(GameTest, AWinLeadsToTheNextLevelAndOutlastsTheGame) {
    Phone phone;
    phone.Start();
    Win(phone);
    EXPECT_EQ(LevelOf(phone), 1);
    phone.Press("Next");
    Win(phone);
    EXPECT_EQ(LevelOf(phone), 2);

    phone.Kill();
    phone.Start();
    phone.WaitFor(WindowsNames::MainWindow);
    EXPECT_EQ(LevelOf(phone), 2);
    EXPECT_TRUE(phone.errors.empty()) << phone.errors.front();
}

TEST(GameTest, ANewPlayerGoesOnIntoTheFirstLevelAndFromThereHome) {
    Phone phone;
    phone.Start();
    phone.WaitFor(WindowsNames::GameplayWindow);
    Win(phone);
    phone.LeaveLevel();
    phone.WaitFor(WindowsNames::MainWindow);
    phone.Press("Play");
    phone.WaitFor(WindowsNames::GameplayWindow);
    EXPECT_TRUE(phone.errors.empty()) << phone.errors.front();
}

}
}
