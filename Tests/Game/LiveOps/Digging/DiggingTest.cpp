#include <gtest/gtest.h>

#include <random>

#include "Game/LiveOps/Digging/DiggingLocalNotifications.h"
#include "Game/LiveOps/Digging/DiggingTokenPack.h"
#include "Game/LiveOps/Digging/Ground/DiggingStageController.h"
#include "Game/Services/Content/Levels/LevelFlowEvents.h"
#include "Game/Services/Foundation/Configuration/Sections/GameplayRemoteConfigs.h"
#include "Game/Services/Foundation/RewardsBuffer/RewardsBufferService.h"
#include "Game/Services/Foundation/Saves/Records/UserData.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Game/Services/Player/Economy/CoinAwardService.h"
#include "Modules/Assets/AssetType.h"
#include "Modules/Layers/LayerCommunicatorService.h"
#include "Tests/Game/Windows/TestPlayer.h"

namespace Game::LiveOps::Digging {
namespace {

using namespace std::chrono;
using enum DiggingCellTapResult;
using namespace Services::Windows;

constexpr UtcTime Monday = sys_days(January / 5 / 2026) + hours(12);

// Three stages of 2 x 2 cells. Each stage has an object in its upper two cells, and a bonus below it.
DiggingDynamicAsset SmallStages() {
    DiggingDynamicAsset asset;
    for (const char* bonus : {"Coins", "DiggingToken", "Hint"}) {
        asset.stageLibrary.stages.push_back(
            {.gridSize = 2, .elements = {{.type = "2x1", .cols = 2, .rows = 1}, {.row = 1, .subType = bonus, .amount = 3}}});
    }
    return asset;
}

struct Digger : TestPlayer {
    explicit Digger(UtcTime now = Monday, const Saves::UserData* saved = nullptr) {
        clock.SetUtcNow(now);
        Save().userProgress.currentLevel = 20;
        if (saved) Save() = *saved;
        Get<DiggingStageJsonLoader>().Use(stages);
        Get<Services::LiveOps::LiveOpsService>()
            .BootAsync(Get<Configuration::GameplayRemoteConfigs>().liveOpsConfig, {&Event()})
            .Take();
        Event().OnMainScreenEntered();
    }
    Saves::UserData& Save() { return Get<Saves::UserDataService>().Data(); }
    DiggingService& Event() { return Get<DiggingService>(); }
    DiggingStageController& Ground() { return Get<DiggingStageController>(); }
    void Buy() { Get<DiggingTokenPack>().GiveReward(DiggingTokenPack::ProductId, "digging_tokens", true); }
    void Win() {
        Event().Collect();
        Get<Services::RewardsBuffer::RewardsBufferService>().ClaimAllAsync().Take();
    }
    void ComeBackOn(UtcTime time) {
        clock.SetUtcNow(time);
        Event().OnMainScreenEntered();
    }

    const DiggingDynamicAsset stages = SmallStages();
};

TEST(DiggingTest, PlayersAreRemindedTwoHoursBeforeTheEndUnlessTheyHaveFoundEverything) {
    Digger player;
    // The next run will be longer.
    player.Get<Configuration::DiggingConfig>().schedule[0].durationSeconds += 3 * 3600;
    auto& reminders = player.Get<DiggingLocalNotifications>();
    const auto plans = reminders.BuildPlans();
    ASSERT_EQ(plans.size(), 1);
    EXPECT_EQ(plans[0].type, "DiggingRemind");
    EXPECT_EQ(seconds(plans[0].intervalSeconds), player.Event().TimeLeft() - hours(2));
    player.Save().diggingEventData.isCompleted = true;
    EXPECT_TRUE(reminders.BuildPlans().empty());
}

TEST(DiggingTest, EachStrokeCostsASpadeAndTheLastStageEndsTheEvent) {
    Digger player;
    auto& ground = player.Ground();
    EXPECT_EQ(player.Event().Tokens(), 12);
    EXPECT_EQ(ground.TryTapCell(0, 0).result, Ignored) << "there is no ground yet";
    ground.EnsureStageGenerated();
    EXPECT_EQ(ground.TotalStages(), 3) << "the configuration has more rewards than there are stages";
    EXPECT_EQ(ground.TryTapCell(0, 0).result, Opened);
    EXPECT_EQ(ground.TryTapCell(0, 0).result, Ignored);
    EXPECT_EQ(player.Event().Tokens(), 11);
    EXPECT_EQ(ground.TryTapCell(1, 0).result, StageCompleted);
    EXPECT_EQ(ground.TryTapCell(0, 1).result, Ignored);
    EXPECT_TRUE(ground.HasPendingReward());
    ground.ClaimStageReward();
    player.Get<Services::Economy::CoinAwardService>().FlushPending();
    EXPECT_EQ(player.Save().userProgress.coinsCount, 2450 + 20);
    EXPECT_EQ(ground.CurrentStageNumber(), 2);

    EXPECT_EQ(ground.TryTapCell(0, 1).result, BonusCollected);
    EXPECT_EQ(player.Event().Tokens(), 10 - 1 + 3);
    player.Save().diggingEventData.tokens = 1;
    ground.TryTapCell(0, 0);
    EXPECT_EQ(ground.TryTapCell(1, 0).result, NotEnoughTokens);
    EXPECT_FALSE(ground.CurrentState()->cellOpened[1]);
    player.Win();
    EXPECT_EQ(player.Event().Tokens(), 4);
    EXPECT_EQ(ground.TryTapCell(1, 0).result, StageCompleted);
    ground.ClaimStageReward();
    EXPECT_EQ(player.Event().Tokens(), 3 + 6);
    ground.TryTapCell(0, 0);
    EXPECT_EQ(ground.TryTapCell(1, 0).result, AllStagesCompleted);
    EXPECT_TRUE(player.Event().IsWidgetAvailable());
    ground.ClaimStageReward();
    EXPECT_TRUE(player.Event().IsCompleted());
    EXPECT_FALSE(player.Event().IsWidgetAvailable());
    player.Win();
    EXPECT_EQ(player.Event().Tokens(), 7) << "a completed event gives no more spades";
}

TEST(DiggingTest, ALevelThatWasStartedBeforeTheEventShowsNoSpades) {
    Digger player(Monday - hours(3));
    player.Event().MarkTutorialShown();
    const auto win = [&] {
        player.Win();
        player.Get<Velmora::Layers::LayerCommunicatorService>().Send(Services::Levels::GameplayControllerStateEvent{});
    };
    player.clock.SetUtcNow(Monday);
    win();
    EXPECT_EQ(player.Event().Tokens(), 12);
    EXPECT_EQ(player.Event().RewardAmount(), 0);
    win();
    EXPECT_EQ(player.Event().Tokens(), 12 + 4);
    EXPECT_EQ(player.Event().RewardAmount(), 4);
}

TEST(DiggingTest, AnInvalidSavedStageIsReplacedWithoutLosingItsReward) {
    using Damage = void (*)(Services::Saves::DiggingStageState&);
    const Damage damages[] = {
        [](auto& ground) { ground.width = 40; },
        [](auto& ground) { ground.cellOpened.clear(); },
        [](auto& ground) { ground.hiddenObjects[0].cellIndices[1] = 77; },
        [](auto& ground) { ground.bonuses[0].cellIndex = -1; },
    };
    for (const Damage damage : damages) {
        for (const bool isOwed : {false, true}) {
            Digger player;
            auto& ground = player.Ground();
            ground.EnsureStageGenerated();
            if (isOwed) ground.CompleteCurrentStage();
            damage(*player.Save().diggingEventData.currentStageState);
            ground.EnsureStageGenerated();
            EXPECT_TRUE(IsSound(*ground.CurrentState()));
            EXPECT_EQ(ground.HasPendingReward(), isOwed);
            EXPECT_EQ(ground.TryTapCell(0, 0).result, isOwed ? Ignored : Opened);
        }
    }
}

TEST(DiggingTest, SpadesThatAreBoughtAfterTheEventAreKeptForTheNextOne) {
    Digger player;
    player.Buy();
    EXPECT_EQ(player.Event().Tokens(), 12 + 40);
    player.clock.SetUtcNow(Monday + days(5));
    player.Buy();
    EXPECT_EQ(player.Save().diggingEventData.tokens, 52) << "spades are not added to an event that is over";
    player.ComeBackOn(Monday + days(5));
    EXPECT_EQ(player.Event().Tokens(), 0);
    player.Event().AddTokens(10, "cheat", "", "");
    EXPECT_EQ(player.Event().Tokens(), 0);
    player.ComeBackOn(Monday + weeks(1));
    EXPECT_EQ(player.Event().Tokens(), 12 + 40);

    player.Save().diggingEventData.isCompleted = true;
    player.Buy();
    player.ComeBackOn(Monday + weeks(2));
    EXPECT_EQ(player.Event().Tokens(), 12 + 40);
    player.ComeBackOn(Monday + weeks(3));
    EXPECT_EQ(player.Event().Tokens(), 12) << "the bought spades are added only once";
}

TEST(DiggingTest, SpadesAreNeitherLostNorGivenTwice) {
    std::mt19937 random(5);
    UtcTime now = Monday;
    auto player = std::make_unique<Digger>(now);
    int32_t spades = 12;
    int32_t owed = 0;
    int32_t runs = 1;
    for (int step = 0; step < 900 && !testing::Test::HasFailure(); ++step) {
        SCOPED_TRACE("step " + std::to_string(step));
        const bool canDig = player->Event().IsWidgetAvailable();
        auto& ground = player->Ground();
        const auto what = random() % 16;
        if (what == 0) {
            // Bought spades are added to a running event, even if its stages are not loaded.
            const bool isOn = player->Event().IsRunning() && !player->Event().IsCompleted();
            player->Buy();
            (isOn ? spades : owed) += 40;
        } else if (what < 3) {
            player->Win();
            if (canDig) spades += 4;
        } else if (what == 3) {
            const Saves::UserData disk = player->Save();
            player.reset();
            player = std::make_unique<Digger>(now, &disk);
        } else if (what == 4) {
            now += hours(random() % 30);
            player->ComeBackOn(now);
        } else if (canDig) {
            ground.EnsureStageGenerated();
            const int32_t stage = ground.CurrentStageNumber();
            const auto tap = ground.TryTapCell(static_cast<int32_t>(random() % 2), static_cast<int32_t>(random() % 2));
            if (tap.result != Ignored && tap.result != NotEnoughTokens) --spades;
            if (tap.result == NotEnoughTokens) {
                EXPECT_EQ(spades, 0);
            }
            if (tap.collectedBonus && stage == 2) spades += 3;
            if (ground.HasPendingReward() && random() % 2) {
                ground.ClaimStageReward();
                if (stage == 2) spades += 6;
            }
        }
        auto& event = player->Save().diggingEventData;
        if (event.eventLaunchCount > runs) {
            runs = event.eventLaunchCount;
            spades = 12 + std::exchange(owed, 0);
        }
        if (!event.isStarted) spades = 0;
        EXPECT_EQ(event.tokens, spades);
        EXPECT_EQ(event.owedTokens, owed);
    }
    EXPECT_GT(runs, 1);
}

struct Newcomer : Digger {
    explicit Newcomer(bool hasBeenHere = false) {
        Save().diggingTutorialData.isTutorialShown = hasBeenHere;
        Velmora::Assets::Detail::ReadRecord("Assets/Backend/Bundles/digging_beach/catalog.json",
                                            Engine::DescribeRecord<DiggingDynamicAsset>(), &shipped);
        Get<DiggingStageJsonLoader>().Use(shipped);
        Open(GameWindowsNames::DiggingScreen);
        Wait(0.6);
    }
    void TapCell(int32_t cell) {
        const int32_t columns = Ground().CurrentState()->width;
        const Engine::Vector2 place{(static_cast<float>(cell % columns) + 0.5f) / static_cast<float>(columns),
                                    1 - (static_cast<float>(cell / columns) + 0.5f) / static_cast<float>(columns)};
        const auto touch =
            Find("FieldPlace").Children().back()->Find("**/Covers")->Get<Engine::Area>()->WindowRect().At(place);
        application.touches.Down(0, touch);
        Wait(0.05);
        application.touches.Up(0, touch);
        Wait(0.1);
    }
    DiggingDynamicAsset shipped;
};

TEST(DiggingTest, ANewPlayerCanCompleteAllStagesByTaps) {
    Newcomer player;
    auto& ground = player.Ground();
    player.TapCell(0);
    EXPECT_EQ(player.Event().Tokens(), 12) << "the tutorial accepts only the cell to which its hand points";
    player.TapCell(4);
    player.TapCell(5);
    EXPECT_TRUE(ground.CurrentState()->hiddenObjects[0].isFound);
    player.Wait(1);
    player.TapCell(15);
    EXPECT_FALSE(player.Event().IsTutorialShown());
    player.Press("Continue");
    EXPECT_TRUE(player.Event().IsTutorialShown());

    for (int tap = 0; tap < 600 && !player.Event().IsCompleted(); ++tap) {
        if (player.IsOpen(GameWindowsNames::DiggingStageRewardPopup)) {
            player.Press("TapCatcher");
            continue;
        }
        if (player.Event().Tokens() < 2) player.Event().AddTokens(4, "win", "", "level_win");
        const auto* state = ground.CurrentState();
        const int32_t count = state->width * state->height;
        int32_t cell = tap % count;
        for (int i = 0; i < count && !CanDig(*state, cell % state->width, cell / state->width); ++i)
            cell = (cell + 1) % count;
        player.TapCell(cell);
        if (ground.CurrentState()->isCompleted) player.Wait(0.4);
    }
    EXPECT_TRUE(player.Event().IsCompleted());
    EXPECT_EQ(ground.CurrentStageNumber(), 8);
    player.Wait(0.5);
    EXPECT_TRUE(player.Find("AllFound").IsActive());
    for (const auto& problem : player.Problems()) {
        if (!problem.ends_with("wasn't installed")) ADD_FAILURE() << problem;
    }
}

TEST(DiggingTest, ABiweeklyEventMayLastLongerThanAWeek) {
    Digger player;
    auto& schedule = player.Get<Configuration::DiggingConfig>().schedule[0];
    schedule.type = "biweekly";
    schedule.durationSeconds = 10 * 86400;
    for (const auto& [day, begins] : {std::pair(7, 0), {8, 0}, {10, 14}}) {
        player.clock.SetUtcNow(Monday + days(day));
        EXPECT_EQ(player.Event().ComingPeriod()->start, Monday + days(begins) - hours(2)) << day;
    }
}

TEST(DiggingTest, QuickTapsDoNotSkipTheRewardOfAStage) {
    Digger player;
    player.Event().MarkTutorialShown();
    player.stage->Open(GameWindowsNames::DiggingScreen);
    player.Wait(0.2);
    const auto covers = player.Find("FieldPlace").Children().back()->Find("**/Covers")->Children();
    for (const size_t cell : {0, 1}) covers[cell]->Get<Engine::Button>()->clicked.Fire();
    player.Wait(4);
    EXPECT_TRUE(player.IsOpen(GameWindowsNames::DiggingStageRewardPopup));
    EXPECT_EQ(player.Ground().CurrentStageNumber(), 1);
}

TEST(DiggingTest, AMoleDoesNotCoverOpenCellsAgain) {
    Digger player;
    player.Event().MarkTutorialShown();
    DiggingStageMole mole;
    mole.orientation = "horizontal";
    const DiggingDynamicAsset ground{
        {.stages = {{.gridSize = 3, .elements = {{.type = "2x1", .row = 2, .cols = 2, .rows = 1}}, .moles = {mole}}}}};
    player.Get<DiggingStageJsonLoader>().Use(ground);
    player.Open(GameWindowsNames::DiggingScreen);
    const auto covers = player.Find("FieldPlace").Children().back()->Find("**/Covers")->Children();
    for (const size_t cell : {1, 0}) {
        covers[cell]->Get<Engine::Button>()->clicked.Fire();
        player.Wait(4);
    }
    for (size_t cell = 0; cell < 4; ++cell) EXPECT_EQ(covers[cell]->Find("Cover")->IsActive(), cell == 3) << cell;
}

TEST(DiggingTest, AfterADragTheRowOfStagesSnapsToAStage) {
    constexpr float Step = 152;
    Newcomer player(true);
    auto& row = *player.Find("Steps").Get<Engine::ScrollView>();
    const auto drag = [&](float units) {
        const auto from = row.Owner().Get<Engine::Area>()->WindowRect().At({0.8f, 0.5f});
        player.application.touches.Down(0, from);
        for (int i = 1; i <= 20; ++i) {
            player.application.touches.Move(0, from - Engine::Vector2{units * static_cast<float>(i) / 20, 0});
            player.Wait(0.02);
        }
        player.Wait(0.3);  // the finger rests first, otherwise the row would scroll on after the drag
        player.application.touches.Up(0, from - Engine::Vector2{units, 0});
        player.Wait(1);
    };
    player.Wait(1.5);
    EXPECT_EQ(row.Position(), 0);
    const std::pair<float, float> drags[] = {{190, 1}, {50, 1}, {120, 2}, {400, 4}, {-70, 4}, {-700, 0}};
    for (const auto [units, step] : drags) {
        drag(units);
        EXPECT_NEAR(row.Position(), Step * step, 0.5f) << units;
    }
}

TEST(DiggingTest, TheRewardOfAStageIsGivenOnceEvenIfTheWindowCloses) {
    Newcomer player;
    player.Event().MarkTutorialShown();
    auto& event = player.Save().diggingEventData;
    for (auto& object : event.currentStageState->hiddenObjects) object.isFound = true;
    const int32_t coins = player.Save().userProgress.coinsCount;
    player.Ground().CompleteCurrentStage();
    auto leaving = player.Get<Velmora::Windows::StateWindows>().CloseAllAsync();
    player.Wait(1);
    EXPECT_FALSE(player.IsOpen(GameWindowsNames::DiggingScreen));
    EXPECT_EQ(player.Save().userProgress.coinsCount, coins + 20) << "the coins are added when the screen closes";
    player.Open(GameWindowsNames::DiggingScreen);
    player.Wait(1);
    EXPECT_EQ(event.currentStage, 2);
    player.Get<Services::Economy::CoinAwardService>().FlushPending();
    EXPECT_EQ(player.Save().userProgress.coinsCount, coins + 20);
}

}
}
