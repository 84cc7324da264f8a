#include <gtest/gtest.h>

#include <map>
#include <random>
#include <set>

#include "Engine/Composition/ServiceTasks.h"
#include "Engine/Interface/Canvas.h"
#include "Engine/Interface/Image.h"
#include "Game/LiveOps/PuzzleEvent/PuzzleEventSystem.h"
#include "Game/MainScreen/IMainScreenEntryListener.h"
#include "Game/MainScreen/Tabs/PageTransitions.h"
#include "Game/Services/Foundation/Configuration/Sections/Boosters.h"
#include "Game/Services/Foundation/Configuration/Sections/Economy.h"
#include "Game/Services/Foundation/Configuration/Sections/LiveOps.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/RewardsBuffer/RewardsBufferService.h"
#include "Game/Services/Interface/LiveOps/ICascadeEventsProgressBar.h"
#include "Game/Services/Interface/NavigationBar/NavigationBarTabs.h"
#include "Game/Services/Interface/TopBar/HoodService.h"
#include "Game/Services/Interface/Widgets/MainWidgetsOrchestrator.h"
#include "Game/Services/Interface/Windows/MainRewardTargetWorldProvider.h"
#include "Game/Services/Interface/Windows/Window.h"
#include "Game/Services/Player/Economy/CoinAwardService.h"
#include "Game/Session/MainFlow.h"
#include "Game/Testers/Catalogues/Catalogues.h"
#include "Modules/Input/BlockableInput.h"
#include "Modules/Memory/MemoryContextRoot.h"
#include "Modules/Windows/WindowsBuilder.h"
#include "Tests/Game/Flow/Balance.h"
#include "Tests/Game/Flow/Phone.h"
#include "Tests/Game/Services/Foundation/Time/TestServerTime.h"

namespace Game {
namespace {

using Services::NavigationBar::NavigationBarTabRequests;
using Services::NavigationBar::NavigationBarTabState;
using namespace Services::RewardsBuffer;

bool Answers(Phone& phone, std::string_view button) {
    return std::ranges::any_of(phone.Buttons(), [=](const auto* found) { return found->Name() == button; });
}

// Starts the game and opens the main screen, with the player at the third level.
void SettleIn(Phone& phone) {
    phone.Start();
    phone.WaitFor(WindowsNames::GameplayWindow);
    phone.SkipTutorials();
    phone.Get<Services::Saves::UserDataService>().Data().userProgress.currentLevel = 2;
    phone.LeaveLevel();
    phone.WaitFor(WindowsNames::MainWindow);
    phone.Wait(2);
}

// Enters a level, earns coins there and returns to the main screen. The coins then fly to their counter.
void ComeHomeWithCoins(Phone& phone, int32_t coins) {
    phone.WaitUntil([&] { return phone.IsShown("Play"); });
    phone.Press("Play");
    phone.WaitFor(WindowsNames::GameplayWindow);
    auto& rewards = phone.Get<RewardsBufferService>();
    rewards.Add(RewardType::Coins, coins, RewardOrigin::Common);
    rewards.Save();
    phone.Wait(0.5);
    phone.LeaveLevel();
    phone.WaitFor(WindowsNames::MainWindow);
}

TEST(PageTransitionsTest, APageCanSlideInAndOutOnEverySide) {
    Engine::ManualClock clock;
    Engine::ErrorReporter errors{[](std::exception_ptr error) { std::rethrow_exception(error); }};
    Engine::Application application{{.window = {.display = Engine::Drawing::Display::None}}, clock, errors};
    Engine::Object& screen = application.world.Root().AddChild("Screen");
    screen.Add<Engine::Area>(application.interface);
    screen.Add<Engine::Canvas>();
    auto& page = screen.AddChild("Page").Add<Engine::Area>(application.interface);
    page.size = {200, 100};
    application.RunWithoutDrawing(0.01);
    using MainScreen::MoveTransitionType;
    const struct {
        MoveTransitionType type;
        Engine::Vector2 start, end;
    } cases[] = {{MoveTransitionType::Up, {0, -100}, {0, -100}},
                 {MoveTransitionType::Down, {0, 100}, {0, 100}},
                 {MoveTransitionType::Left, {200, 0}, {-200, 0}},
                 {MoveTransitionType::Right, {-200, 0}, {200, 0}}};
    for (const auto& [type, start, end] : cases) {
        MainScreen::MoveTransitionIn in(application.tweens, type);
        auto coming = in.Play(page, 0.2f, Engine::Ease::OutQuad);
        EXPECT_EQ(page.offset, start);
        for (int i = 0; i < 30; ++i) application.RunWithoutDrawing(0.01);
        EXPECT_TRUE(coming.IsDone());
        EXPECT_EQ(page.offset, Engine::Vector2());

        MainScreen::MoveTransitionOut out(application.tweens, type);
        auto leaving = out.Play(page, 0.2f, Engine::Ease::OutQuad);
        for (int i = 0; i < 30; ++i) application.RunWithoutDrawing(0.01);
        EXPECT_EQ(page.offset, end);
    }
}

TEST(HomeTest, FlyingCoinsAreNeitherLostNorPaidTwiceWhenTheGameIsKilled) {
    Phone phone;
    SettleIn(phone);
    for (const double moment : {0.0, 0.5, 0.9, 1.2, 1.6, 2.2, 3.0}) {
        const int32_t before = CoinsOf(phone);
        ComeHomeWithCoins(phone, 50);
        phone.Wait(moment);
        phone.Kill();
        phone.Start();
        phone.WaitFor(WindowsNames::MainWindow);
        phone.Wait(2);
        EXPECT_EQ(CoinsOf(phone), before + 50) << moment;
    }
    EXPECT_TRUE(phone.errors.empty()) << phone.errors.front();
}

TEST(HomeTest, CoinsAreCountedWhenTheyReachTheirCounter) {
    Phone phone;
    SettleIn(phone);
    const int32_t before = CoinsOf(phone);
    ComeHomeWithCoins(phone, 50);
    EXPECT_EQ(CoinsOf(phone), before) << "the coins are still flying";
    const auto target = phone.Get<MainRewardTargetWorldProvider>().GetTargetWorld(RewardTargetId::CoinsCounter);
    const auto* counter = phone.Get<Services::TopBar::HoodService>().GetCounterView(Services::TopBar::HoodCounterId::Coins);
    const auto place = counter->IncrementAnimationTarget().WorldPosition();
    EXPECT_NEAR(target.x, place.x, 8);
    EXPECT_NEAR(target.y, place.y, 8);
    phone.Wait(4);
    EXPECT_EQ(CoinsOf(phone), before + 50);
}

TEST(HomeTest, APendingWinFromAnEarlierVersionIsPaidOnce) {
    Phone phone;
    SettleIn(phone);
    const int32_t before = CoinsOf(phone);
    auto& save = phone.Get<Services::Saves::UserDataService>();
    save.Data().shopData.pendingCoins = 3;
    save.SavePlayerData();
    const int32_t reward = phone.Get<Services::Configuration::SoftCurrencyConfig>().levelReward;
    for (int start = 0; start < 2; ++start) {
        phone.Close();
        phone.Start();
        phone.WaitFor(WindowsNames::MainWindow);
        EXPECT_EQ(CoinsOf(phone), before + reward) << "pendingCoins is a flag, not an amount";
    }
}

TEST(HomeTest, CoinsArePaidWhenALevelStartsDuringTheirFlight) {
    Phone phone;
    SettleIn(phone);
    for (const double moment : {0.0, 0.4, 1.1, 1.5, 2.0, 2.6}) {
        const int32_t before = CoinsOf(phone);
        ComeHomeWithCoins(phone, 50);
        phone.Wait(moment);
        phone.Get<Session::GameplayNavigator>().RequestGoToGameplay(Services::Analytics::LevelAnalyticsPlacement::Cascade);
        phone.WaitFor(WindowsNames::GameplayWindow);
        phone.LeaveLevel();
        phone.WaitFor(WindowsNames::MainWindow);
        phone.Wait(4);
        EXPECT_EQ(CoinsOf(phone), before + 50) << moment;
    }
    EXPECT_TRUE(phone.errors.empty()) << phone.errors.front();
}

TEST(HomeTest, AllRewardsArePaidBeforeTheNextLevelEvenIfThePlayerHurries) {
    Phone phone([](Engine::Container& container) {
        Services::Time::InstallTestServerTime(container, [](Services::Time::TestServerTime& time) {
            time.shift = std::chrono::hours(60);  // Wednesday noon, when several events run
        });
    });
    phone.SavePlayerWithWonLevels(12);
    phone.Start();
    phone.WaitFor(WindowsNames::MainWindow);
    phone.Get<Services::Configuration::StarterBoosterConfig>().enable = false;
    auto& rewards = phone.Get<RewardsBufferService>();
    std::set<std::string> pressedThrough;
    phone.Press("Play");
    for (int level = 0; level < 3; ++level) {
        phone.WinLevel();
        const auto won = CombineToOrigin(rewards.GetAllUnclaimed(), RewardOrigin::Common);
        EXPECT_GT(won.size(), 1u) << "the rewards must be coins and event tokens";
        const int32_t coins = CoinsOf(phone) + Amount(won, RewardType::Coins, RewardOrigin::Common);
        while (phone.OpenWindows() != "GameplayWindow") {
            const auto buttons = phone.Buttons();
            if (phone.IsOpen(GameWindowsNames::LoadingScreen)) {
                for (const auto* button : buttons) pressedThrough.insert(button->Name());
            }
            for (const std::string name : {"Screen", "Next", "Play"}) {
                const auto button = std::ranges::find(buttons, name, &Engine::Object::Name);
                if (button == buttons.end()) continue;
                phone.Press(**button);
                break;
            }
            phone.Wait(0.02);
        }
        EXPECT_TRUE(rewards.GetAllUnclaimed().empty()) << ToLogString(rewards.GetAllUnclaimed());
        EXPECT_EQ(CoinsOf(phone), coins);
    }
    EXPECT_EQ(pressedThrough, std::set<std::string>()) << "buttons behind the loading screen could be pressed";
    EXPECT_TRUE(phone.errors.empty()) << phone.errors.front();
}

// A player who wins levels on a day with several events. In the new look, the ids of windows end with "_NewUi".
struct EventPlayer : Phone {
    EventPlayer(int32_t wonLevels, int hoursSinceMonday, bool isNewLook)
        : Phone([=](Engine::Container& container) {
              Services::Time::InstallTestServerTime(container, [=](Services::Time::TestServerTime& time) {
                  time.shift = std::chrono::hours(hoursSinceMonday);
              });
          }) {
        SavePlayerWithWonLevels(wonLevels, [](auto& save) { save.winStreakData.shouldShowWinStreakInfoPopup = false; });
        useNewUI = isNewLook;
        StartAtHome();
    }
    void StartAtHome() {
        Start();
        WaitUntil([this] { return HaveRewardsLanded(); });
        Get<Services::Configuration::StarterBoosterConfig>().enable = false;
    }
    bool IsInFront(std::string window) { return OpenWindows().ends_with(window + (*useNewUI ? "_NewUi" : "")); }
    // Until then, only "Play" can be pressed.
    bool HaveRewardsLanded() { return IsInFront("MainWindow") && Answers(*this, "Settings"); }

    // Wins a level in which the player also finds crowns, and returns when the main screen is visible.
    void WinLevelAndComeHome(int crowns) {
        Press("Play");
        WaitUntil([this] { return IsInFront("GameplayWindow"); });
        Wait(4);
        Testers::Tester tester(Services());
        for (int i = 0; i < crowns; ++i) Testers::CascadeEventsCheats().cheats[0].run(tester);
        Testers::LevelCheatService(Services()).Win();
        WaitUntil([this] { return Answers(*this, "Next"); });
        Press("Next");
        WaitUntil([this] { return IsInFront("MainWindow") && Answers(*this, "Play"); });
    }
};

TEST(HomeTest, ALevelStartsWithinASecondAfterTheFirstTapOnPlay) {
    const struct {
        const char* rewards;
        int32_t level;
        int hours;  // since Monday
        int crowns;
        double longest;  // for players who don't tap
    } cases[] = {{"coins", 4, 12, 0, 1.2}, {"coins, crowns with a prize, and two events", 12, 60, 5, 4.5}};
    for (const bool isNewLook : {false, true}) {
        for (const auto& [rewards, level, hours, crowns, longest] : cases) {
            SCOPED_TRACE(std::string(rewards) + (isNewLook ? ", new look" : ""));
            EventPlayer phone(level, hours, isNewLook);
            phone.WinLevelAndComeHome(crowns);
            double seen = phone.Now();
            phone.WaitUntil([&] { return phone.HaveRewardsLanded(); });
            EXPECT_LT(phone.Now() - seen, longest);
            for (const double moment : {0.0, 0.5, 1.5, 3.0}) {
                phone.WinLevelAndComeHome(crowns);
                phone.Wait(moment);
                seen = phone.Now();
                phone.Press("Play");
                // The level begins behind the loading screen, which stays for at least a second.
                phone.WaitUntil([&] { return phone.OpenWindows().find("GameplayWindow") != std::string::npos; });
                EXPECT_LT(phone.Now() - seen, 1) << moment;
                phone.LeaveLevel();
                phone.WaitUntil([&] { return phone.HaveRewardsLanded(); });
            }
            EXPECT_EQ(phone.errors, std::vector<std::string>());
        }
    }
}

TEST(HomeTest, PlayersWhoHurryCanPressPlayInTheWindowWithBoostersAtOnce) {
    EventPlayer phone(12, 60, false);
    phone.WinLevelAndComeHome(5);
    phone.Get<Services::Configuration::StarterBoosterConfig>().enable = true;
    const double seen = phone.Now();
    // The two "Play" buttons are so close to each other that the thumb hardly moves.
    for (float y = 450; phone.OpenWindows().find("GameplayWindow") == std::string::npos; y = 530) {
        phone.Application().touches.Down(0, {540, y});
        phone.Wait(0.1);
        phone.Application().touches.Up(0, {540, y});
        phone.Wait(0.2);
    }
    EXPECT_LT(phone.Now() - seen, 1.5);
}

TEST(HomeTest, CrownsUnlockTheBarOfTheirEventEvenIfThePlayerHurries) {
    EventPlayer phone(12, 60, false);
    ASSERT_FALSE(phone.IsShown("CascadeBar/**/Running"));
    phone.WinLevelAndComeHome(5);
    phone.Press("Play");
    phone.WaitUntil([&] { return phone.IsInFront("GameplayWindow"); });
    phone.LeaveLevel();
    phone.WaitUntil([&] { return phone.HaveRewardsLanded(); });
    EXPECT_TRUE(phone.IsShown("CascadeBar/**/Running"));
}

TEST(HomeTest, APlayerWhoHurriesGetsTheSameRewardsAsOthers) {
    const auto winAndThen = [](double moment, const std::function<void(EventPlayer&)>& next) {
        EventPlayer phone(12, 60, false);
        phone.WinLevelAndComeHome(5);
        phone.Wait(moment);
        next(phone);
        phone.Wait(5);
        EXPECT_EQ(phone.errors, std::vector<std::string>());
        const auto& crowns = phone.Get<Services::Saves::UserDataService>().Data().cascadeEventsData.progressData;
        EXPECT_TRUE(crowns.stagesData.empty()) << "the prizes of these stages are missing";
        return CountAll(phone);
    };
    const Balance expected = winAndThen(0, [](EventPlayer&) {});
    const std::pair<const char*, std::function<void(EventPlayer&)>> players[] = {
        {"starts the next level", [](EventPlayer& phone) { phone.Press("Play"); }},
        {"gets a call",
         [](EventPlayer& phone) {
             phone.Press("Play");
             phone.StayInBackground(60);
         }},
        {"runs out of battery",
         [](EventPlayer& phone) {
             phone.Press("Play");
             phone.Kill();
             phone.StartAtHome();
         }},
        {"looks into the shop",
         [](EventPlayer& phone) {
             phone.Get<NavigationBarTabRequests>().TabRequested.Fire("ShopView");
             phone.Press("Play");
             phone.Wait(2);
             phone.Get<NavigationBarTabRequests>().TabRequested.Fire("MainWindow");
         }},
    };
    for (const auto& [player, next] : players) {
        for (const double moment : {0.0, 1.2, 2.0, 3.0}) {
            EXPECT_EQ(winAndThen(moment, next), expected) << player << " after " << moment << " seconds";
        }
    }
}

TEST(HomeTest, EventTokensFlyToTheirButtonsAfterALevel) {
    struct Flight {
        std::string_view token, feature;
    };
    const struct {
        int hours;  // since Monday
        bool isNewLook;
        std::vector<Flight> flights;
    } cases[] = {{60, false, {{"key", "win_streak"}, {"shovel", "digging_event"}}},
                 {85, true, {{"key", "win_streak"}, {"puzzle", "puzzle_event"}}}};
    for (const auto& [hours, isNewLook, flights] : cases) {
        Phone phone([hours](Engine::Container& container) {
            Services::Time::InstallTestServerTime(
                container, [hours](Services::Time::TestServerTime& time) { time.shift = std::chrono::hours(hours); });
        });
        phone.SavePlayerWithWonLevels(
            25, [](Services::Saves::UserData& save) { save.winStreakData.shouldShowWinStreakInfoPopup = false; });
        phone.useNewUI = isNewLook;
        phone.Start();
        const auto waitFor = [&phone, look = isNewLook ? "_NewUi" : ""](std::string window) {
            phone.WaitUntil([&] { return phone.OpenWindows().ends_with(window + look); });
        };
        waitFor("MainWindow");
        phone.Get<Services::Configuration::StarterBoosterConfig>().enable = false;
        phone.Wait(2);
        auto& puzzle = phone.Get<LiveOps::PuzzleEvent::PuzzleEventSystem>();
        if (puzzle.IsRunning()) puzzle.ClaimWelcomeGift();
        phone.Press("Play");
        waitFor("GameplayWindow");
        phone.Wait(4);
        Testers::LevelCheatService(phone.Services()).Win();
        phone.WaitUntil([&] { return phone.IsShown("Next"); });
        phone.Press("Next");
        waitFor("MainWindow");

        std::map<std::string_view, float> closest;
        for (double time = 0; time < 8; time += 1.0 / 60) {
            phone.Wait(1.0 / 60);
            for (const auto* button :
                 phone.Get<Services::Widgets::MainWidgetsOrchestrator>().GetRewardReceiversInScreenOrder()) {
                const auto flight = std::ranges::find(flights, button->featureId, &Flight::feature);
                if (flight == flights.end()) continue;
                phone.Application().world.Root().Find("Layers/**/Tokens")->ForEach<Engine::Image>([&](const auto& image) {
                    if (image.sprite != flight->token) return;
                    const float distance = Distance(image.Owner().WorldPosition(), button->MainFlowTarget().WorldPosition());
                    float& known = closest.try_emplace(flight->token, distance).first->second;
                    known = std::min(known, distance);
                });
            }
        }
        for (const Flight& flight : flights) {
            ASSERT_TRUE(closest.contains(flight.token)) << flight.token;
            EXPECT_LT(closest[flight.token], 60) << flight.token;
        }
    }
}

TEST(HomeTest, PlayCanBePressedAtOnceAfterALevelWithoutRewards) {
    Phone phone;
    SettleIn(phone);
    for (int round = 0; round < 3; ++round) {
        phone.Press("Play");
        phone.WaitFor(WindowsNames::GameplayWindow);
        phone.LeaveLevel();
        phone.WaitFor(WindowsNames::MainWindow);
    }
    phone.Press("Play");
    phone.Wait(1);
    EXPECT_NE(phone.OpenWindows(), "MainWindow");
}

TEST(HomeTest, TheNewUiOffersBoostersBeforeALevelAndBeforeItsRestart) {
    Phone phone;
    phone.useNewUI = true;
    phone.Start();
    const auto isOpen = [&](const char* window) { return phone.OpenWindows().ends_with(std::string(window) + "_NewUi"); };
    phone.WaitUntil([&] { return isOpen("GameplayWindow"); });
    phone.SkipTutorials();
    auto& save = phone.Get<Services::Saves::UserDataService>().Data();
    save.userProgress.currentLevel = 12;
    save.starterBoosterData.isMagnetCardTutorialShown = false;
    phone.LeaveLevel();
    phone.WaitUntil([&] { return isOpen("MainWindow"); });
    phone.Wait(2);
    phone.Press("Play");
    phone.WaitUntil([&] { return isOpen("StarterBoosterSelectionPopup"); });
    phone.Wait(1);
    phone.Press("Panel/Play");
    phone.WaitUntil([&] { return isOpen("GameplayWindow"); });
    phone.Wait(4);
    phone.Press("Pause");
    phone.Wait(1);
    phone.Press("Ways/TryAgain");
    phone.WaitUntil([&] { return isOpen("StarterBoosterSelectionPopupFailLevel"); });
    phone.Wait(1);

    // The first popup selected a magnet, because the player had never used one. The second popup must not do that.
    const int32_t& magnets = phone.Get<Services::Saves::UserDataService>().Data().starterBoosterData.magnetCardCount;
    const int32_t left = magnets;
    phone.Press("Panel/Play");
    phone.WaitUntil([&] { return isOpen("GameplayWindow"); });
    phone.Wait(1);
    EXPECT_EQ(magnets, left);
}

TEST(HomeTest, RepeatedPressesOnPlayStartOneLevel) {
    Phone phone;
    SettleIn(phone);
    for (int i = 0; i < 4 && phone.IsShown("Play"); ++i) phone.Press("Play");
    phone.WaitFor(WindowsNames::GameplayWindow);
    phone.Wait(3);
    EXPECT_EQ(phone.OpenWindows(), "GameplayWindow");
    EXPECT_TRUE(phone.errors.empty()) << phone.errors.front();
}

TEST(HomeTest, TheLastTappedTabOpensEvenAfterQuickTaps) {
    Phone phone;
    SettleIn(phone);
    auto& requests = phone.Get<NavigationBarTabRequests>();
    std::minstd_rand random(7);
    for (int round = 0; round < 12; ++round) {
        bool isHome = true;
        for (int tap = 0; tap < 5; ++tap) {
            isHome = random() % 2 == 0;
            requests.TabRequested.Fire(isHome ? "MainWindow" : "ShopView");
            phone.Wait(static_cast<double>(random() % 50) / 100);
        }
        phone.Wait(2);
        EXPECT_EQ(phone.OpenWindows(), isHome ? "MainWindow" : "ShopView") << round;
        EXPECT_EQ(phone.Get<NavigationBarTabState>().OpenTabId(), isHome ? "MainWindow" : "ShopView") << round;
    }
    requests.TabRequested.Fire("ShopView");
    phone.Wait(0.2);
    requests.TabRequested.Fire("MainWindow");
    phone.WaitFor(WindowsNames::MainWindow);
    phone.Wait(1);
    phone.Press("Play");
    phone.WaitFor(WindowsNames::GameplayWindow);
    EXPECT_TRUE(phone.errors.empty()) << phone.errors.front();
}

TEST(HomeTest, APageIsAlwaysVisibleDuringATabChange) {
    Phone phone;
    SettleIn(phone);
    const auto& pages = *phone.Application().world.Root().Find("Layers/FullScreen");
    for (const char* tab : {"ShopView", "MainWindow", "ShopView"}) {
        phone.Get<NavigationBarTabRequests>().TabRequested.Fire(tab);
        for (int frame = 0; frame < 60; ++frame) {
            phone.Wait(0.01);
            float seen = 0;
            for (const auto& page : pages.Children()) {
                if (page->IsActive()) seen = std::max(seen, page->Get<Engine::CanvasGroup>()->alpha);
            }
            ASSERT_EQ(seen, 1) << "on the way to " << tab << " in frame " << frame;
        }
    }
}

TEST(HomeTest, ATabOpensAtOnceWhileAShortMessageIsShown) {
    Phone phone;
    SettleIn(phone);
    using Services::Windows::GameWindowsNames::BubbleBanner;
    phone.RunInBackground(phone.Get<Velmora::Windows::StateWindows>().ShowAsync(
        BubbleBanner, Services::Windows::BubbleBannerPayload{.description = "No network", .showDuration = 10}));
    phone.Wait(0.5);
    phone.Get<NavigationBarTabRequests>().TabRequested.Fire("ShopView");
    phone.Wait(1);
    EXPECT_TRUE(phone.IsOpen(Services::Windows::GameWindowsNames::ShopView));
    EXPECT_TRUE(phone.IsOpen(BubbleBanner));
}

TEST(HomeTest, APopupOpenedDuringAChangeOfPagesStaysOpen) {
    Phone phone;
    phone.SavePlayerWithWonLevels(20, [](Services::Saves::UserData& save) {
        save.livesData.isInited = true;
        save.livesData.currentLives = 2;
    });
    phone.Start();
    phone.WaitFor(WindowsNames::MainWindow);
    const auto& lives = *phone.Get<Services::TopBar::HoodService>().GetCounterView(Services::TopBar::HoodCounterId::Lives);
    const auto& openTab = phone.Get<NavigationBarTabState>();
    const auto tap = [&phone](const Engine::Object& button) {
        auto& touches = phone.Application().touches;
        touches.Down(0, button.Get<Engine::Area>()->WindowRect().At({0.5f, 0.5f}));
        phone.Wait(0.05);
        touches.Up(0, button.Get<Engine::Area>()->WindowRect().At({0.5f, 0.5f}));
    };
    for (const double pause : {0.0, 0.05, 0.1, 0.2, 0.3}) {
        for (const std::string tab : {"ShopView", "ProgressMap", "MainWindow", "ProgressMap", "ShopView", "MainWindow"}) {
            SCOPED_TRACE(tab + " after " + std::to_string(pause) + " seconds");
            if (tab == "MainWindow" && openTab.OpenTabId() == "ProgressMap") {
                tap(*phone.Application().world.Root().Find("Layers/FullScreen")->Children().back()->Find("**/Close"));
            } else {
                phone.Get<NavigationBarTabRequests>().TabRequested.Fire(tab);
            }
            phone.Wait(pause);
            tap(*lives.Owner().Find("Layout/Button"));
            phone.Wait(1.5);
            ASSERT_TRUE(phone.IsShown("GetByCurrency")) << phone.OpenWindows();
            phone.Press(*phone.Application().world.Root().Find("Layers/Popup")->Children().back()->Find("**/Close"));
            phone.Wait(1.5);
            EXPECT_FALSE(phone.IsOpen(Services::Windows::GameWindowsNames::NeedMoreLivesPopup));
            EXPECT_EQ(openTab.OpenTabId(), tab);
        }
    }
    EXPECT_TRUE(phone.errors.empty()) << phone.errors.front();
}

TEST(HomeTest, TheMainScreenShowsTheTownAndTheNextLevelWhileItFadesIn) {
    Phone phone;
    SettleIn(phone);
    phone.Get<NavigationBarTabRequests>().TabRequested.Fire("ShopView");
    phone.Wait(2);
    ASSERT_EQ(phone.OpenWindows(), "ShopView");
    phone.Get<NavigationBarTabRequests>().TabRequested.Fire("MainWindow");
    phone.WaitUntil([&] { return phone.IsShown("World"); });
    ASSERT_LT(phone.Application().world.Root().Find("Layers/**/World")->Parent()->Get<Engine::CanvasGroup>()->alpha, 1);
    EXPECT_FALSE(phone.IsShown("Town/harbour/lighthouse")) << "the lighthouse is not built";
    EXPECT_TRUE(phone.IsShown("PlayArea/**/Play"));
    EXPECT_FALSE(phone.IsShown("PlayArea/**/Multiplier/Badge")) << "the next level has no reward multiplier";
}

void ComeHomeToPopups(Phone& phone, const char* first, const char* second) {
    phone.opensPopups = true;
    phone.Start();
    phone.WaitFor(WindowsNames::GameplayWindow);
    phone.SkipTutorials();
    phone.Get<Services::Saves::UserDataService>().Data().userProgress.currentLevel = 2;
    phone.Get<Services::Configuration::PopupsConfig>() = {.popupItems = {{first, 1}, {second, 2}}, .maxPopupsPerSession = 2};
    phone.Get<Session::MainFlowPopupsOrchestrator>().Initialize();
    phone.LeaveLevel();
}

TEST(HomeTest, AfterAPopupThatStartsALevelNoOtherPopupOpens) {
    struct WayOut : Session::IFeatureMainFlowPopup, Engine::ServiceUser {
        using ServiceUser::ServiceUser;
        std::string_view Id() const override { return "way out"; }
        Session::StartupPopupCategory Category() const override { return Session::StartupPopupCategory::Reward; }
        Task<bool> NeedShowAsync() override { co_return true; }
        Task<Session::PopupShowResult> ShowAsync() override {
            co_await Get<Engine::Frame>().Seconds(0.5);
            Get<Session::GameplayNavigator>().RequestGoToGameplay(Services::Analytics::LevelAnalyticsPlacement::Cascade);
            co_return Session::PopupShowResult::Shown;
        }
    };
    struct Next : Session::IFeatureMainFlowPopup {
        std::string_view Id() const override { return "next"; }
        Session::StartupPopupCategory Category() const override { return Session::StartupPopupCategory::Reward; }
        Task<bool> NeedShowAsync() override { co_return true; }
        Task<Session::PopupShowResult> ShowAsync() override {
            ++shown;
            co_return Session::PopupShowResult::Shown;
        }
        int shown = 0;
    };
    Phone phone([](Engine::Container& container) {
        Register<Next, Session::IFeatureMainFlowPopup>(container);
        Register<WayOut, Session::IFeatureMainFlowPopup>(container);
    });
    ComeHomeToPopups(phone, "way out", "next");
    phone.WaitFor(WindowsNames::MainWindow);
    phone.WaitFor(WindowsNames::GameplayWindow);
    phone.Wait(2);
    EXPECT_EQ(phone.Get<Next>().shown, 0);
    EXPECT_TRUE(phone.errors.empty()) << phone.errors.front();
}

// Touches are blocked while a popup opens. The block must end soon after that, even if the previous popup closes while
// the new one is loading.
TEST(HomeTest, TheSecondOfTwoPopupsAcceptsTapsWithinASecond) {
    struct Notice : Session::IFeatureMainFlowPopup, Engine::ServiceUser {
        using ServiceUser::ServiceUser;
        Session::StartupPopupCategory Category() const override { return Session::StartupPopupCategory::Reward; }
        Task<bool> NeedShowAsync() override { co_return !wasShown; }
        Task<Session::PopupShowResult> ShowAsync() override {
            wasShown = true;
            co_await Get<Engine::Frame>().Seconds(0.5);  // the window is loading
            auto& windows = Get<Velmora::Windows::WindowsService>();
            auto token = co_await windows.ShowAsync(Window(), Get<Velmora::Memory::MemoryContextRoot>().MemoryContext());
            co_await Get<Engine::Frame>().Seconds(3);
            closing.Run(CloseSoonAsync(std::move(token)));
            co_return Session::PopupShowResult::Shown;
        }
        Task<> CloseSoonAsync(Velmora::Windows::WindowsInstanceToken window) {
            co_await Get<Engine::Frame>().Seconds(0.2);
            co_await window.CloseAsync();
        }
        virtual Velmora::Windows::WindowId Window() const = 0;
        bool wasShown = false;
        Engine::ServiceTasks closing{Services()};
    };
    struct First : Notice {
        using Notice::Notice;
        std::string_view Id() const override { return "first"; }
        Velmora::Windows::WindowId Window() const override { return GameWindowsNames::AboutPopupView; }
    };
    struct Second : Notice {
        using Notice::Notice;
        std::string_view Id() const override { return "second"; }
        Velmora::Windows::WindowId Window() const override { return GameWindowsNames::ContactUs; }
    };
    Phone phone([](Engine::Container& container) {
        Register<First, Session::IFeatureMainFlowPopup>(container);
        Register<Second, Session::IFeatureMainFlowPopup>(container);
    });
    ComeHomeToPopups(phone, "first", "second");
    phone.WaitUntil([&] { return phone.IsOpen(GameWindowsNames::ContactUs); });
    phone.Wait(1);
    EXPECT_FALSE(phone.Get<Velmora::Input::BlockableInput>().IsBlocked());
}

TEST(HomeTest, TheBarOfACascadeEventIsUpdatedOnlyWhileItIsShown) {
    struct Bar : Services::LiveOps::ICascadeEventsProgressBar {
        bool IsAvailableAndSynced() const override { return isAvailable; }
        void Initialize(Engine::Object&) override { story += "initialized "; }
        void Dispose() override { story += "disposed "; }
        void TriggerBarUnlockAnimation() override { story += "unlocked "; }
        Task<> TriggerBarAnimationsIfNeeded() override { co_return; }
        void SkipAnimations() override {}
        Task<> TriggerBarReinitialize() override {
            story += "reinitialized ";
            co_return;
        }
        bool isAvailable = false;
        std::string story;
    };
    Phone phone(
        [](Engine::Container& container) { Register<Bar, Services::LiveOps::ICascadeEventsProgressBar>(container); });
    SettleIn(phone);
    auto& bar = phone.Get<Bar>();
    const auto tell = [&] {
        auto& layers = phone.Get<Velmora::Layers::LayerCommunicatorService>();
        layers.Send(Services::LayerCommunication::CascadeEventUnlockBarEvent{});
        layers.Send(Services::LayerCommunication::CascadeEventBarUpdateEvent{});
    };
    bar.isAvailable = true;
    tell();
    EXPECT_EQ(bar.story, "") << "the event began after the main screen had opened";
    phone.Press("Play");
    phone.WaitFor(WindowsNames::GameplayWindow);
    phone.LeaveLevel();
    phone.WaitFor(WindowsNames::MainWindow);
    tell();
    phone.Press("Play");
    tell();
    phone.WaitFor(WindowsNames::GameplayWindow);
    EXPECT_EQ(bar.story, "initialized unlocked reinitialized disposed ");
}

TEST(HomeTest, AFeatureThatFailsOrHangsDoesNotBlockPlay) {
    struct Listener : MainScreen::IMainScreenEntryListener {
        void OnMainScreenEntered() override { throw std::runtime_error("broken"); }
    };
    struct Button : Services::Widgets::IMainWidgetStatePublisher, Services::Widgets::IMainWidgetRefreshable {
        void SetLastState() override { throw std::runtime_error("broken"); }
        void RefreshWidget() override { throw std::runtime_error("broken"); }
    };
    struct Popup : Session::IFeatureMainFlowPopup {
        std::string_view Id() const override { return "slow"; }
        Session::StartupPopupCategory Category() const override { return Session::StartupPopupCategory::Feature; }
        Task<bool> NeedShowAsync() override {
            co_await TaskSource<>(never).Wait();
            co_return true;
        }
        Task<Session::PopupShowResult> ShowAsync() override { co_return Session::PopupShowResult::Shown; }
        TaskSource<> never;
    };
    Phone phone([](Engine::Container& container) {
        Register<Listener, MainScreen::IMainScreenEntryListener>(container);
        Register<Button, Services::Widgets::IMainWidgetStatePublisher, Services::Widgets::IMainWidgetRefreshable>(container);
        Register<Popup, Session::IFeatureMainFlowPopup>(container);
    });
    SettleIn(phone);
    const int32_t before = CoinsOf(phone);
    ComeHomeWithCoins(phone, 50);
    phone.Wait(12);
    EXPECT_EQ(CoinsOf(phone), before + 50);
    phone.Press("Play");
    phone.WaitFor(WindowsNames::GameplayWindow);
}

}
}
