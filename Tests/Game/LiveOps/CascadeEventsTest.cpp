#include <gtest/gtest.h>

#include <random>

#include "Game/LiveOps/CascadeEvents/CascadeEventsService.h"
#include "Game/Services/Foundation/Configuration/Sections/GameplayRemoteConfigs.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/Saves/Records/UserData.h"
#include "Modules/Memory/MemoryContextRoot.h"
#include "Modules/Windows/StateWindows.h"
#include "Tests/Game/Services/Foundation/Time/TestServerTime.h"
#include "Tests/Game/Windows/TestPlayer.h"

namespace Game::LiveOps::CascadeEvents {
namespace {

using namespace std::chrono;
using Services::LiveOps::CascadeEventFlowDecision;
using Services::Time::TestServerTime;

constexpr UtcTime Monday = sys_days(2026y / 1 / 5) + hours(12);

bool Holds(CascadeEventFlowDecision all, CascadeEventFlowDecision one) {
    return (static_cast<int32_t>(all) & static_cast<int32_t>(one)) != 0;
}

struct Climber : TestPlayer {
    explicit Climber(UtcTime now, const Saves::UserData* saved = nullptr, bool isLevelInProgress = false)
        : TestPlayer([](Engine::Container& c) {
              c.Single<TestServerTime>([](Engine::Container& services) {
                   return std::make_unique<TestServerTime>(services.Get<Engine::Frame>());
               }).As<Services::Time::IServerTimeProvider>();
          }) {
        clock.SetUtcNow(now);
        for (auto& event : Config().events) {
            event.crowns.crownsPerUnit = 1;
            event.stages = {{10, {"Stars", 1}}, {20, {"Stars", 1}}, {30, {"Stars", 1}}};
        }
        if (saved) {
            Save() = *saved;
        } else {
            Save().userProgress.currentLevel = 30;
            Save().metaData.stars = 0;
        }
        Get<Services::LiveOps::LiveOpsService>()
            .BootAsync({.liveOpsEntries = {{.id = "cascade-events", .enable = true, .autoEnableOnBoot = true}}}, {&events})
            .Take();
        events.InitializeService(isLevelInProgress);
    }
    Saves::UserData& Save() { return Get<Saves::UserDataService>().Data(); }
    Saves::CascadeEventsProgressData& Crowns() { return Save().cascadeEventsData.progressData; }
    Configuration::CascadeEventsConfig& Config() { return Get<Configuration::GameplayRemoteConfigs>().cascadeEventsConfig; }

    void BeginLevel(int crowns) {
        events.OnLevelStarted();
        events.OnLevelEnter();
        for (int i = 0; i < crowns; ++i) events.OnEventTokenEarned(true);
    }
    void Win(int crowns) {
        BeginLevel(crowns);
        events.OnLevelCompleted(true);
        events.OnLevelExit();
    }
    void ComeHome() { events.OnMainScreenEntered(); }
    // Claims the rewards of all full stages, as the bar does on the main screen.
    void WatchTheBar() {
        while (std::ranges::any_of(Crowns().stagesData, [](const auto& stage) {
            return !stage.hasPickedUpReward && stage.newStageProgress == stage.maxStageProgress;
        })) {
            events.ClaimNextStageRewardAndSave();
        }
        events.FinalizeRewardsCycleAndSave();
    }

    CascadeEventsService& events = Get<CascadeEventsService>();
};

TEST(CascadeEventsTest, CrownsFillOneStageAfterAnotherUntilAllPrizesAreWon) {
    Climber player(Monday);
    player.ComeHome();
    EXPECT_EQ(player.events.GetActiveEventContext().activeEventType, CascadeEventType::CategoryChallenge);
    // Crowns count twice if the level was won without a restart. So the two wins give 8 and 12 crowns.
    player.Win(4);
    player.Win(6);
    EXPECT_EQ(player.events.FinalizedLevelProgress().MultipliedTokens(), 12);
    const auto bar = player.events.PrepareAndReturnRewardsBarPayload();
    ASSERT_EQ(bar.stagesData.size(), 4u);
    EXPECT_EQ(bar.stagesData[1].currentProgress, 10);
    EXPECT_EQ(bar.stagesData[2].currentProgress, 10);
    EXPECT_EQ(player.Save().metaData.stars, 0) << "stars are given when the player sees the bar";
    player.WatchTheBar();
    EXPECT_EQ(player.Save().metaData.stars, 1);

    player.BeginLevel(5);
    EXPECT_TRUE(player.events.ShouldPreventTokenLoss());
    player.events.OnLevelRestarted();
    EXPECT_FALSE(player.events.ShouldPreventTokenLoss());

    player.Win(40);
    EXPECT_TRUE(player.events.PrepareAndReturnRewardsBarPayload().willCompleteAfterAnimation);
    Engine::TaskSource<Services::Windows::CascadePopupUserDecision> decision;
    EXPECT_FALSE(player.events.ShowCurrentEventPopup(decision).Take()) << "no stage is left to show";
    player.WatchTheBar();
    EXPECT_EQ(player.Save().metaData.stars, 3);
    player.Win(10);
    EXPECT_EQ(player.Crowns().stagesData.size(), 0u);
    // The bar counts down to the next event: Thursday at ten.
    EXPECT_NEAR(player.events.EventTimeLeft(), duration<float>(hours(70)).count(), 1);
}

TEST(CascadeEventsTest, ThePopupShowsTheEndOfItsEventEvenIfTheNextOneHasBegun) {
    Climber player(Monday);
    player.Get<Velmora::Windows::StateWindows>().StartActivity(
        player.Get<Velmora::Memory::MemoryContextRoot>().MemoryContext());
    player.ComeHome();
    Engine::TaskSource<Services::Windows::CascadePopupUserDecision> decision;
    const auto shown = player.events.ShowCurrentEventPopup(decision);
    player.Wait(1);
    const auto time = [&] { return player.Find("Time").GetInChildren<Engine::Label>()->text; };
    EXPECT_EQ(time(), "02d 21h");
    player.clock.SetUtcNow(Monday + hours(72));
    player.ComeHome();
    player.Wait(2);
    EXPECT_EQ(player.events.CascadeEventId(), "gold_rush_weekly");
    EXPECT_EQ(time(), "Finished");
}

TEST(CascadeEventsTest, AnEventThatOverlapsWithAnotherBeginsWhenThatOneHasEnded) {
    for (const char* day : {"MON", "WED"}) {
        Climber player(Monday);
        auto& events = player.Config().events;
        events[0].schedule = {"weekly", {"MON", "10:00"}, 3 * 86400};
        events[1].schedule = {"weekly", {day, "10:00"}, 4 * 86400};
        player.ComeHome();
        EXPECT_EQ(player.events.CascadeEventId(), "category_challenge_weekly");
        player.clock.SetUtcNow(Monday + days(3));
        player.ComeHome();
        EXPECT_EQ(player.events.CascadeEventId(), "gold_rush_weekly") << day;
        EXPECT_GT(player.events.EventTimeLeft(), 0);
        player.clock.SetUtcNow(Monday + days(6));
        player.ComeHome();
        EXPECT_FALSE(player.events.HasActiveEvent()) << "each event runs once a week";
    }
}

TEST(CascadeEventsTest, ANewEventWaitsForTheEndOfALevelThatBeganDuringTheOldOne) {
    Climber player(Monday);
    player.ComeHome();
    player.BeginLevel(3);
    player.clock.SetUtcNow(Monday + days(3));
    player.events.OnEventTokenEarned(true);
    player.ComeHome();  // the player leaves the unfinished level
    EXPECT_TRUE(player.events.GetActiveEventContext().hasExpiredEvent);
    EXPECT_FALSE(Holds(player.events.EvaluateFlowDecision(true), CascadeEventFlowDecision::ScheduleNewEvent));

    const Saves::UserData disk = player.Save();
    Climber later(Monday + days(3), &disk, true);
    later.events.OnLevelEnter();
    EXPECT_FALSE(later.events.GetActiveEventContext().canClaimEventTokens);
    later.events.OnLevelCompleted(false);
    EXPECT_EQ(later.Crowns().totalTokens, 4);
    later.ComeHome();
    EXPECT_TRUE(Holds(later.events.EvaluateFlowDecision(false), CascadeEventFlowDecision::ScheduleNewEvent));
    later.events.FinalizeRewardsCycleAndSave();
    EXPECT_TRUE(later.events.TryScheduleNextEvent(false));
    EXPECT_EQ(later.events.GetActiveEventContext().activeEventType, CascadeEventType::GoldRush);
    EXPECT_EQ(later.Crowns().totalTokens, 0);
}

TEST(CascadeEventsTest, EventsRunAgainAfterAWrongClockWasCorrected) {
    Climber player(Monday + days(1456));
    player.ComeHome();
    player.Win(5);
    player.clock.SetUtcNow(Monday);
    player.ComeHome();
    player.WatchTheBar();
    EXPECT_EQ(player.Save().metaData.stars, 1) << "the won star is kept";
    EXPECT_TRUE(player.events.TryScheduleNextEvent(false));
    EXPECT_EQ(player.events.TimeLeft(), hours(70));
}

TEST(CascadeEventsTest, AnInvalidConfigurationIsRejectedWithAReason) {
    const struct {
        void (*change)(Configuration::CascadeEventData&);
        const char* problem;
    } cases[] = {
        {[](auto& e) { e.id = "GOLD_RUSH_WEEKLY"; }, ""},
        {[](auto& e) { e.schedule.start = {"sun", "09:30"}; }, ""},
        {[](auto& e) { e.multiplier.type = "NONE"; }, ""},
        {[](auto& e) { e.id = "chess"; }, "Unknown event type: 'chess'"},
        {[](auto& e) { e.schedule.start.weekday = "Sunday"; }, "Unknown weekday: 'Sunday'"},
        {[](auto& e) { e.schedule.start.time = "25:00"; }, "Invalid time format: '25:00'. Expected format: 'HH:mm'"},
        {[](auto& e) { e.schedule.type = "daily"; }, "Unknown schedule type: 'daily'"},
        {[](auto& e) { e.crowns.source = "luck"; }, "Unknown crown source: 'luck'"},
        {[](auto& e) { e.multiplier.type = "always"; }, "Unknown multiplier type: 'always'"},
        {[](auto& e) { e.stages[0].reward.type = "Gold"; }, "Unknown reward type: 'Gold'"},
    };
    Climber player(Monday);
    for (const auto& [change, problem] : cases) {
        auto config = player.Config();
        change(config.events[0]);
        std::string found;
        try {
            ParseCascadeEvents(config);
        } catch (const std::invalid_argument& error) {
            found = error.what();
        }
        EXPECT_EQ(found, problem);
    }
}

TEST(CascadeEventsTest, PrizesOfOlderSavesAreRead) {
    const Saves::CascadeEventDomainSaveData old{.stages = {{10, 0, 50}, {10, 1, 1}, {10, 2, 2}, {10, 3, 3}, {10, 9, 3}}};
    using enum Services::Rewards::RewardType;
    for (const auto& [stage, type] : {std::pair(0u, Coins), {1u, Joker}, {2u, Undo}, {3u, Hint}, {4u, None}}) {
        EXPECT_EQ(GetStageReward(old, stage).type, type);
    }
}

// Simulates months of levels.
TEST(CascadeEventsTest, EachFilledStageGivesExactlyOneStar) {
    struct World {
        Saves::UserData save;
        bool isLevelInProgress = false;
        int32_t filledStages = 0;
    };
    std::mt19937 random(11);
    UtcTime now = Monday;
    auto player = std::make_unique<Climber>(now);
    World world, disk{player->Save()};
    const auto unpaid = [&] {
        return static_cast<int32_t>(std::ranges::count_if(player->Crowns().stagesData, [](const auto& stage) {
            return !stage.hasPickedUpReward && stage.newStageProgress == stage.maxStageProgress;
        }));
    };
    std::set<std::string> runs;
    for (int step = 0; step < 2500 && !testing::Test::HasFailure(); ++step) {
        const auto write = [&] { disk = {player->Save(), world.isLevelInProgress, world.filledStages}; };
        constexpr const char* Zones[] = {"UTC", "Asia/Tokyo", "America/Los_Angeles", "Asia/Kolkata", "Pacific/Auckland"};
        now += minutes(random() % 600);
        if (random() % 300 == 0) now += weeks(random() % 5);
        player->clock.SetUtcNow(now);
        auto& events = player->events;
        switch (random() % 12) {
            case 0:
                setenv("TZ", Zones[random() % std::size(Zones)], 1);
                tzset();
                break;
            case 1:  // the game is killed: only saved data is left
                player = std::make_unique<Climber>(now, &disk.save, disk.isLevelInProgress);
                world.isLevelInProgress = disk.isLevelInProgress;
                world.filledStages = disk.filledStages;
                break;
            case 2:
            case 3:
                events.OnLevelRestarted();
                world.isLevelInProgress = false;
                break;
            case 4:
                events.ClaimNextStageRewardAndSave();  // the player leaves before the other rewards are shown
                break;
            case 5:
                player->WatchTheBar();
                break;
            case 6:
                player->ComeHome();
                if (Holds(events.EvaluateFlowDecision(world.isLevelInProgress),
                          CascadeEventFlowDecision::ScheduleNewEvent)) {
                    events.TryScheduleNextEvent(world.isLevelInProgress);
                }
                break;
            case 7:
                player->ComeHome();
                break;
            default: {
                if (!world.isLevelInProgress) player->BeginLevel(0);
                if (!world.isLevelInProgress && events.GetActiveEventContext().canClaimEventTokens) {
                    for (auto i = random() % 9; i > 0; --i) events.OnEventTokenEarned(true);
                }
                world.isLevelInProgress = true;
                if (random() % 3 == 0) break;
                const bool takes = events.HasActiveEvent() && !player->Crowns().isCompleted;
                const int32_t before = player->Crowns().currentStageIndex;
                events.OnLevelCompleted(random() % 2);
                if (takes) world.filledStages += player->Crowns().currentStageIndex - before;
                world.isLevelInProgress = false;
            }
        }
        EXPECT_EQ(player->Save().metaData.stars + unpaid(), world.filledStages) << "step " << step;
        const auto bar = player->events.PrepareAndReturnCurrentBarPayload();
        EXPECT_EQ(bar.isActive, player->events.HasActiveEvent());
        if (bar.isActive) {
            runs.insert(player->events.RunId("crowns"));
            if (!bar.isEventCompleted && player->Crowns().currentStageIndex < 3) {
                EXPECT_EQ(bar.stagesData.back().currentProgress, player->Crowns().totalTokens);
            }
        }
        if (random() % 2) write();
    }
    setenv("TZ", "UTC", 1);
    tzset();
    EXPECT_GT(world.filledStages, 30);
    EXPECT_GT(std::ssize(runs), (now - Monday) / weeks(1)) << "there are two events a week";
}

}
}
