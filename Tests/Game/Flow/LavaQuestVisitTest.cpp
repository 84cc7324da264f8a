#include <gtest/gtest.h>

#include "Game/LiveOps/LavaQuest/LavaQuestService.h"
#include "Game/Services/Foundation/Configuration/Sections/Boosters.h"
#include "Game/Services/Interface/Widgets/FeatureWidgetViewBase.h"
#include "Game/Testers/CheatRegistry.h"
#include "Game/Testers/TestersInstaller.h"
#include "Tests/Game/Flow/Phone.h"
#include "Tests/Game/Services/Foundation/Time/TestServerTime.h"

namespace Game {
namespace {

using namespace Services::Windows;
using enum Services::LiveOps::LavaQuestEventState;
using Services::Levels::GameplayState;

// A player on a Wednesday, when the lava quest runs.
struct QuestPhone : Phone {
    QuestPhone()
        : Phone([](Engine::Container& container) {
              Testers::InstallTesters(container);
              Services::Time::InstallTestServerTime(container, [](Services::Time::TestServerTime& time) {
                  using namespace std::chrono;
                  const auto day = floor<days>(time.frame.Clock().UtcNow());
                  time.shift = (std::chrono::Wednesday - weekday(day)) + hours(12);
              });
          }) {
        SavePlayerWithWonLevels(14);
        ComeHome();
    }
    void ComeHome() {
        Start();
        WaitFor(WindowsNames::MainWindow);
        Get<Services::Configuration::StarterBoosterConfig>().enable = false;
        Wait(1);
    }
    void Cheat(const std::string& name) {
        auto& cheats = Get<Testers::CheatRegistry>();
        cheats.EnsureInitialized();
        cheats.TryGet("[LavaQuest] " + name)->action();
    }
    // Taps the event's button on the main screen until a window opens. The button ignores taps while rewards fly.
    void TapVolcano() {
        WaitUntil([&] {
            Engine::Object* volcano = nullptr;
            Application().world.Root().Find("Layers")->ForEach<Services::Widgets::FeatureWidgetViewBase>([&](auto& view) {
                if (view.featureId == "lava_quest") volcano = &view.Owner();
            });
            if (volcano) Press(*volcano);
            return OpenWindows() != "MainWindow";
        });
    }
    Services::Saves::UserData& Save() { return Get<Services::Saves::UserDataService>().Data(); }
    LiveOps::LavaQuest::LavaQuestService& Quest() { return Get<LiveOps::LavaQuest::LavaQuestService>(); }
};

TEST(LavaQuestVisitTest, TheQuestCanBePlayedFromTheInvitationToThePrize) {
    QuestPhone phone;
    phone.TapVolcano();
    phone.WaitUntil([&] { return phone.IsOpen(GameWindowsNames::LavaQuestStartPopup); });
    phone.Wait(1);
    phone.Press("Join");
    phone.WaitFor(GameWindowsNames::LavaQuestWindow);
    phone.Wait(1);
    // The first visit shows three texts, and then the rules.
    for (int i = 0; i < 3; ++i) {
        phone.Press("Next");
        phone.Wait(0.5);
    }
    phone.WaitUntil([&] { return phone.IsOpen(GameWindowsNames::LavaQuestTutorialPopup); });
    phone.Wait(1);
    phone.Press("Popup/**/Screen");
    phone.WaitFor(GameWindowsNames::LavaQuestWindow);
    phone.Press("Go");
    phone.WaitFor(WindowsNames::MainWindow);

    // After a won level, the quest's window opens by itself and plays an animation. The player closes it before the
    // animation has ended.
    phone.Cheat("Increase PassedSteps by 1");
    phone.Press("Play");
    phone.WinLevel();
    EXPECT_EQ(phone.Quest().PassedSteps(), 2);
    phone.LeaveLevel();
    phone.WaitFor(GameWindowsNames::LavaQuestWindow);
    phone.Press("Close");
    phone.WaitFor(WindowsNames::MainWindow);
    EXPECT_EQ(phone.Quest().PassedSteps(), 2);
    phone.Wait(5);  // the rewards of the level arrive

    phone.Cheat("Complete all steps");
    EXPECT_EQ(phone.Quest().EventState(), WaitingForRewardClaim);
    const int32_t coins = phone.Save().userProgress.coinsCount;
    const int32_t share = phone.Quest().GetRewardsForOneParticipant()[0].amount;
    phone.TapVolcano();
    phone.WaitUntil([&] { return phone.IsOpen(GameWindowsNames::LavaQuestWindow); });
    EXPECT_FALSE(phone.IsShown("Participants/../Info")) << "the button for the rules is hidden while a prize is due";
    phone.WaitUntil([&] { return phone.IsOpen(GameWindowsNames::LavaQuestRewardScreen); });
    phone.Wait(1);
    phone.Press("TapCatcher");
    phone.WaitFor(WindowsNames::MainWindow);
    EXPECT_EQ(phone.Save().userProgress.coinsCount, coins + share);
    EXPECT_EQ(phone.Quest().EventState(), WaitingForRunJoin);
    for (const auto& error : phone.errors) ADD_FAILURE() << error;
}

TEST(LavaQuestVisitTest, ThePrizeIsGivenOnceEvenIfTheGameIsKilled) {
    QuestPhone phone;
    phone.Quest().JoinRun();
    phone.Cheat("Complete all steps");
    const int32_t coins = phone.Save().userProgress.coinsCount;
    const int32_t share = phone.Quest().GetRewardsForOneParticipant()[0].amount;
    phone.Wait(3);
    phone.Kill();
    phone.ComeHome();
    EXPECT_EQ(phone.Save().userProgress.coinsCount, coins + share);
    phone.Wait(3);
    phone.Kill();
    phone.ComeHome();
    EXPECT_EQ(phone.Save().userProgress.coinsCount, coins + share);

    // If a level was won right before a kill, its step must still count.
    phone.Quest().JoinRun();
    phone.Wait(3);
    phone.Get<Session::LevelLifecycleService>().OnLevelWon();
    phone.Get<Engine::Worker>().Finish();
    phone.Kill();
    phone.ComeHome();
    EXPECT_EQ(phone.Quest().PassedSteps(), 1);
    for (const auto& error : phone.errors) ADD_FAILURE() << error;
}

// The player joins the quest, but closes the game before the tutorial has opened.
TEST(LavaQuestVisitTest, TheTutorialDoesNotStartAfterALostLevel) {
    QuestPhone phone;
    phone.Quest().JoinRun();
    phone.Close();
    phone.ComeHome();
    phone.Press("Play");
    phone.WaitFor(WindowsNames::GameplayWindow);
    phone.Get<Velmora::Layers::LayerCommunicatorService>().Send(Services::LayerCommunication::LevelFailedPopupOpenedEvent{});
    phone.LeaveLevel();
    phone.WaitFor(GameWindowsNames::LavaQuestWindow);
    EXPECT_TRUE(phone.IsShown("Failed"));
    EXPECT_FALSE(phone.IsShown("Tutorial"));
    EXPECT_FALSE(phone.Quest().IsTutorialPassed());
    phone.Press("Close");
    phone.WaitFor(WindowsNames::MainWindow);
    EXPECT_EQ(phone.Quest().EventState(), CooldownBetweenAttempts);
    for (const auto& error : phone.errors) ADD_FAILURE() << error;
}

TEST(LavaQuestVisitTest, AQuestWhoseTimeHasRunOutIsNotShownAsLost) {
    QuestPhone phone;
    phone.Quest().JoinRun();
    phone.Press("Play");
    phone.WaitFor(WindowsNames::GameplayWindow);
    phone.Get<Services::Time::TestServerTime>().shift += std::chrono::days(4);
    phone.Get<Services::Time::TestServerTime>().OnTimeSynced.Fire();
    phone.Wait(1);
    phone.LeaveLevel();
    phone.WaitFor(GameWindowsNames::LavaQuestWindow);
    phone.Wait(3);
    EXPECT_EQ(phone.TextOf("Failed/Result"), "The quest is over");
}

}
}
