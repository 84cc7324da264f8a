#include <gtest/gtest.h>

#include <map>

#include "Game/LiveOps/Digging/DiggingTokenPack.h"
#include "Game/LiveOps/Digging/Ground/DiggingStageController.h"
#include "Game/Services/Foundation/Configuration/Sections/Boosters.h"
#include "Game/Services/Foundation/RewardsBuffer/RewardsBufferService.h"
#include "Game/Services/Interface/Widgets/FeatureContracts.h"
#include "Game/Services/Interface/Widgets/MainWidgetsOrchestrator.h"
#include "Game/Services/Interface/Widgets/WidgetStateWatcher.h"
#include "Game/Session/LevelLifecycleService.h"
#include "Modules/Windows/NativeBackButton.h"
#include "Platform/Device/Device.h"
#include "Tests/Game/Flow/Phone.h"
#include "Tests/Game/Services/Foundation/Time/TestServerTime.h"

namespace Game {
namespace {

using namespace Services::Windows;
using namespace std::chrono;
using namespace LiveOps::Digging;

// A player on a Monday, when the digging event runs.
class DiggingPlayer {
public:
    DiggingPlayer() {
        phone.SavePlayerWithWonLevels(20);
        phone.Start();
        ComeHome();
    }
    Services::Saves::UserData& Save() { return phone.Get<Services::Saves::UserDataService>().Data(); }
    DiggingService& Event() { return phone.Get<DiggingService>(); }
    const DiggingStageState& Ground() { return *phone.Get<DiggingStageController>().CurrentState(); }

    void ComeHome() {
        phone.WaitFor(WindowsNames::MainWindow);
        phone.WaitUntil([&] { return Event().CanEnter(); });
    }
    void OpenFromItsButton() {
        for (auto* action : phone.Services().All<Services::Widgets::IFeatureWidgetTapAction>()) {
            if (action->FeatureId() == Event().Id()) phone.RunInBackground(action->HandleTapAsync());
        }
        phone.WaitUntil([&] { return phone.IsOpen(GameWindowsNames::LoadingScreen); });
        phone.WaitUntil([&] { return !phone.IsOpen(GameWindowsNames::LoadingScreen); });
        EXPECT_TRUE(phone.IsOpen(GameWindowsNames::DiggingScreen)) << "no empty screen after the loading screen";
        WaitForBeach();
    }
    void WaitForBeach() {
        phone.WaitUntil([&] { return phone.IsOpen(GameWindowsNames::DiggingScreen); });
        phone.Wait(1);
    }
    void GoHome() {
        phone.Press("Screen/**/Close");
        phone.WaitFor(WindowsNames::MainWindow);
    }

    void Dig(int32_t cell) {
        const auto before = Ground();
        const int32_t columns = before.width;
        const Engine::Vector2 place{(static_cast<float>(cell % columns) + 0.5f) / static_cast<float>(columns),
                                    1 - (static_cast<float>(cell / columns) + 0.5f) / static_cast<float>(columns)};
        auto& field = *phone.Application().world.Root().Find("Layers/**/FieldPlace")->Children().back();
        const auto touch = field.Find("**/Covers")->Get<Engine::Area>()->WindowRect().At(place);
        phone.Application().touches.Down(0, touch);
        phone.Wait(0.03);
        phone.Application().touches.Up(0, touch);
        Note(before, static_cast<size_t>(cell));
        phone.Wait(0.03);
    }
    void DigSomewhere() {
        const auto& ground = Ground();
        const auto count = static_cast<int32_t>(ground.CellCount());
        for (int32_t i = 0; i < count; ++i) {
            const int32_t cell = (i * 7 + m_taps) % count;
            if (!CanDig(ground, cell % ground.width, cell / ground.width)) continue;
            ++m_taps;
            return Dig(cell);
        }
        phone.Wait(0.1);
    }
    void WinLevel() {
        phone.Get<Session::LevelLifecycleService>().OnLevelWon();
        phone.RunInBackground(phone.Get<Services::RewardsBuffer::RewardsBufferService>().ClaimAllAsync());
        phone.Wait(0.2);
    }

    // The save may lack the last digs. Then `m_spent` must not include them.
    void Kill() {
        m_spentByGround[Key()] = m_spent;  // a new stage may have begun since the last dig
        phone.Kill();
        phone.Start();
        ComeHome();
        const auto found = m_spentByGround.find(Key());
        ASSERT_NE(found, m_spentByGround.end()) << "the save contains a ground that the game never had";
        m_spent = found->second;
    }
    int32_t ExpectedTokens() {
        const auto& event = Save().diggingEventData;
        const bool isPaid = event.currentStageState && event.currentStageState->isRewardClaimed;
        // The rewards of the second and the sixth stage contain spades.
        const int32_t paid = event.currentStage - 1 + isPaid;
        return given + (paid >= 2 ? 6 : 0) + (paid >= 6 ? 10 : 0) - m_spent;
    }

    Phone phone{[](Engine::Container& container) {
        Services::Time::InstallTestServerTime(container, [](Services::Time::TestServerTime& time) {
            time.shift = sys_days(January / 5 / 2026) + hours(12) - time.frame.Clock().UtcNow();
        });
    }};
    int32_t given = 12;  // spades that the player got at the start of the event, with purchases and for won levels

private:
    std::string Key() {
        const auto& event = Save().diggingEventData;
        std::string key = std::to_string(event.currentStage) + ":";
        if (event.currentStageState) {
            for (const uint8_t left : event.currentStageState->cellDurability) key += std::to_string(left);
        }
        return key;
    }
    void Note(const DiggingStageState& before, size_t cell) {
        const auto& now = Ground();
        if (now.stageIndex == before.stageIndex && now.cellDurability[cell] != before.cellDurability[cell]) {
            ++m_spent;
            for (size_t i = 0; i < now.bonuses.size(); ++i) {
                const auto& bonus = now.bonuses[i];
                if (bonus.isCollected && !before.bonuses[i].isCollected && bonus.subType == "DiggingToken")
                    m_spent -= bonus.amount;
            }
        }
        m_spentByGround[Key()] = m_spent;
    }

    int32_t m_taps = 0;
    int32_t m_spent = 0;  // spades that were used, minus those that were found in the ground
    std::map<std::string, int32_t> m_spentByGround;
};

TEST(DiggingVisitTest, TheButtonOnTheMainScreenOpensTheDiggingScreen) {
    DiggingPlayer player;
    player.Event().MarkTutorialShown();
    player.OpenFromItsButton();
    player.phone.Wait(2);
    player.GoHome();
    for (const auto& error : player.phone.errors) ADD_FAILURE() << error;
}

TEST(DiggingVisitTest, TheGameCanBeClosedOnTheWayBackToTheMenu) {
    DiggingPlayer player;
    player.Event().MarkTutorialShown();
    player.OpenFromItsButton();
    player.phone.Press("Screen/**/Close");
    // In the first frames with the navigation bar, the window of the event still exists.
    for (int i = 0; i < 600 && !player.phone.IsOpen(GameWindowsNames::NavigationBar); ++i) player.phone.Wait(0.01);
    player.phone.Close();
    EXPECT_EQ(player.phone.errors, std::vector<std::string>());
}

TEST(DiggingVisitTest, SpadesOfAWonLevelArriveOnceEvenIfTheGameIsKilled) {
    DiggingPlayer player;
    Phone& phone = player.phone;
    player.Event().MarkTutorialShown();
    for (const bool isKilled : {false, true}) {
        const int32_t before = player.Event().Tokens();
        phone.Get<Services::Configuration::StarterBoosterConfig>().enable = false;
        phone.Press("Play");
        phone.WinLevel();
        EXPECT_TRUE(phone.IsShown("DiggingTokens")) << "the win screen shows the spades";
        EXPECT_EQ(player.Event().Tokens(), before) << "the spades have not arrived yet";
        if (isKilled) {
            phone.Kill();
            phone.Start();
        } else {
            phone.Press("Next");
            phone.Wait(2);
            if (!phone.IsOpen(WindowsNames::MainWindow)) phone.LeaveLevel();
        }
        player.ComeHome();
        phone.WaitUntil([&] { return player.Event().Tokens() == before + 4; });
        phone.Wait(6);
        EXPECT_EQ(player.Event().Tokens(), before + 4) << "the spades arrive only once";
    }
    for (const auto& error : phone.errors) ADD_FAILURE() << error;
}

TEST(DiggingVisitTest, TheDiggingScreenStaysOpenWhenTheEventEnds) {
    for (const bool opensByItself : {false, true}) {
        DiggingPlayer player;
        Phone& phone = player.phone;
        player.Event().MarkTutorialShown();
        if (opensByItself) {
            phone.RunInBackground(player.Event().RunMainMenuFlow());
            player.WaitForBeach();
        } else {
            player.OpenFromItsButton();
        }
        phone.Get<Services::Time::TestServerTime>().shift += player.Event().TimeLeft();
        phone.Wait(3);
        EXPECT_FALSE(player.Event().IsRunning());
        ASSERT_TRUE(phone.IsOpen(GameWindowsNames::DiggingScreen));
        player.DigSomewhere();
        EXPECT_EQ(player.Event().Tokens(), 11);
        phone.Get<DiggingTokenPack>().GiveReward(DiggingTokenPack::ProductId, "digging_tokens", true);
        EXPECT_EQ(player.Event().Tokens(), 51) << "bought spades still arrive";
        player.GoHome();
        phone.Get<Services::Widgets::MainWidgetsOrchestrator>().RefreshAll();
        EXPECT_FALSE(player.Event().TakesPart());
        for (const auto& error : phone.errors) ADD_FAILURE() << error;
    }
}

TEST(DiggingVisitTest, TheButtonOfTheEventIsHiddenWithoutANetwork) {
    DiggingPlayer player;
    const auto isShown = [&] {
        player.phone.Wait(5);
        return player.phone.Get<Services::Widgets::WidgetStateWatcher>().TryGet(player.Event().Id())->IsActive();
    };
    EXPECT_TRUE(isShown());
    auto& network = player.phone.Get<Platform::Device>().network;
    const auto usual = std::exchange(network, Platform::NetworkReachability::None);
    EXPECT_FALSE(isShown());
    network = usual;
    EXPECT_TRUE(isShown());
}

TEST(DiggingVisitTest, TheBackKeyClosesEachWindowOfTheEvent) {
    DiggingPlayer player;
    Phone& phone = player.phone;
    player.Event().MarkTutorialShown();
    const auto goBackFrom = [&](const Velmora::Windows::WindowId& window) {
        phone.WaitUntil([&] { return phone.IsOpen(window); });
        phone.Wait(1);
        phone.Get<Velmora::Windows::NativeBackButtonProvider>().NativeBackButtonPressed.Fire();
        phone.WaitUntil([&] { return !phone.IsOpen(window); });
    };
    player.OpenFromItsButton();
    phone.Press("Screen/**/Info");
    goBackFrom(GameWindowsNames::DiggingInfoPopup);
    player.Event().AddTokens(10, "cheat", "", "");
    while (!player.Ground().isCompleted) player.DigSomewhere();
    goBackFrom(GameWindowsNames::DiggingStageRewardPopup);
    phone.WaitUntil([&] { return player.Save().diggingEventData.currentStage == 2; });
    phone.Wait(1);
    player.Event().TrySpendTokens(player.Event().Tokens(), "cheat", "");
    player.Dig(0);
    goBackFrom(GameWindowsNames::DiggingTokenOfferPopup);
    phone.Wait(1);
    player.Dig(0);
    phone.Wait(1);
    EXPECT_FALSE(phone.IsOpen(GameWindowsNames::DiggingTokenOfferPopup)) << "the offer opens only once";
    EXPECT_TRUE(phone.IsShown("Screen/**/Bubbles/**/Text"));
    goBackFrom(GameWindowsNames::DiggingScreen);
    phone.WaitFor(WindowsNames::MainWindow);
    player.OpenFromItsButton();
    player.GoHome();
    for (const auto& error : phone.errors) ADD_FAILURE() << error;
}

TEST(DiggingVisitTest, TheEventCanBePlayedFromTheTutorialToTheLastStage) {
    DiggingPlayer player;
    Phone& phone = player.phone;
    EXPECT_TRUE(player.Event().IsFirstShowReady());
    phone.RunInBackground(player.Event().RunMainMenuFlow());
    player.WaitForBeach();

    // The tutorial shows a hand, first over cell 4 and then over cell 5.
    for (int stroke = 0; stroke < 2; ++stroke) {
        phone.WaitUntil([&] { return phone.IsShown("Hand"); });
        player.Dig(0);
        EXPECT_EQ(player.Event().Tokens(), 12 - stroke) << "the tutorial accepts no other cell";
        player.Dig(4 + stroke);
    }
    for (int i = 0; i < 2; ++i) {
        phone.WaitUntil([&] { return phone.IsShown("Continue"); });
        phone.Press("Continue");
    }
    EXPECT_TRUE(player.Event().IsTutorialShown());

    bool hasBought = false;
    int wins = 0;
    for (int step = 1; !player.Event().IsCompleted() && !testing::Test::HasFailure(); ++step) {
        ASSERT_LT(step, 2000);
        SCOPED_TRACE("step " + std::to_string(step));
        if (phone.IsOpen(GameWindowsNames::DiggingTokenOfferPopup)) {
            phone.Wait(1);  // taps are ignored while the offer appears
            EXPECT_TRUE(phone.IsShown("Screen/**/FieldPlace")) << "the ground is visible behind the offer";
            phone.Press("Offer/**/Buy");
            phone.WaitUntil([&] { return !phone.IsOpen(GameWindowsNames::DiggingTokenOfferPopup); });
            player.given += 40;
            hasBought = true;
        } else if (phone.IsOpen(GameWindowsNames::DiggingStageRewardPopup)) {
            phone.Press("Prize/**/TapCatcher");
            phone.Wait(0.3);
        } else if (player.Event().Tokens() == 0 && hasBought && !IsAllFound(player.Ground())) {
            phone.Wait(1);  // taps are ignored while the next stage appears
            player.GoHome();
            // Without a network, a won level gives no spades.
            auto& network = phone.Get<Platform::Device>().network;
            const auto usual = std::exchange(network, Platform::NetworkReachability::None);
            phone.Wait(3);
            player.WinLevel();
            EXPECT_EQ(player.Event().Tokens(), 0);
            network = usual;
            phone.Wait(3);
            for (int i = 0; i < 5; ++i) player.WinLevel();
            player.given += 5 * 4;
            ++wins;
            player.OpenFromItsButton();
        } else if (step % 40 == 0) {
            phone.Wait(0.1 * (step % 11));
            player.Kill();
            phone.Wait(1);
            player.OpenFromItsButton();
        } else {
            player.DigSomewhere();
        }
        EXPECT_EQ(player.Event().Tokens(), player.ExpectedTokens());
    }
    EXPECT_TRUE(hasBought);
    EXPECT_GT(wins, 0);
    phone.WaitUntil([&] { return phone.IsShown("AllFound"); });
    phone.Wait(1);
    player.GoHome();
    EXPECT_FALSE(player.Event().IsWidgetAvailable());
    for (const auto& error : phone.errors) ADD_FAILURE() << error;
}

}
}
