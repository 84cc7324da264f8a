#include <gtest/gtest.h>

#include <random>
#include <set>

#include "Engine/Events/DisposableAction.h"
#include "Game/Gallery/StandIns/LosingStandIns.h"
#include "Game/LiveOps/WeekendRace/WeekendRaceLocalNotifications.h"
#include "Game/LiveOps/WeekendRace/WeekendRaceWidget.h"
#include "Game/Services/Content/Levels/LevelFlowEvents.h"
#include "Game/Services/Foundation/Configuration/Sections/GameplayRemoteConfigs.h"
#include "Game/Services/Foundation/Rewards/IRewardService.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/Saves/Records/UserData.h"
#include "Modules/Analytics/AnalyticsService.h"
#include "Modules/Layers/LayerCommunicatorService.h"
#include "Tests/Game/Services/Foundation/Time/TestServerTime.h"
#include "Tests/Game/Windows/TestPlayer.h"

namespace Game::LiveOps::WeekendRace {
namespace {

using namespace std::chrono_literals;

constexpr UtcTime Friday = std::chrono::sys_days(std::chrono::January / 9 / 2026) + 10h;

void TravelTo(const char* zone) {
    setenv("TZ", zone, 1);
    tzset();
}

struct Racer : TestPlayer {
    explicit Racer(UtcTime now = Friday + 1h, const Saves::UserData& saved = {},
                   const std::function<void(Engine::Container&)>& change = {})
        : TestPlayer(change) {
        clock.SetUtcNow(now);
        Data() = saved;
        if (saved.userProgress.currentLevel == 0) Data().userProgress.currentLevel = 20;
        ComeHome();
    }
    void Reopen() {
        const Saves::UserData saved = Data();
        Restart();
        Data() = saved;
        ComeHome();
    }
    void ComeHome() {
        Get<Services::LiveOps::LiveOpsService>()
            .BootAsync(Get<Configuration::GameplayRemoteConfigs>().liveOpsConfig, {&Race()})
            .Take();
        Race().OnMainScreenEntered();
    }
    Saves::UserData& Data() { return Get<Saves::UserDataService>().Data(); }
    Saves::WeekendRaceEventData& Event() { return Data().weekendRaceEventData; }
    WeekendRaceSystem& Race() { return Get<WeekendRaceSystem>(); }
    void Join() {
        auto joining = Race().JoinRace();
        Wait(0.1);
        ASSERT_TRUE(Race().IsJoined());
    }
    void Win(int32_t levels) {
        for (int32_t i = 0; i < levels; ++i) {
            ++Data().userProgress.currentLevel;
            Get<Velmora::Layers::LayerCommunicatorService>().Send(Services::Levels::GameplayControllerStateEvent{});
        }
    }
    int32_t Stars() {
        return Get<Services::Rewards::IRewardService>().GetBalance(Services::Rewards::RewardType::Stars).count;
    }
    int32_t Place() { return Race().Participants().at(0).position; }
};

TEST(WeekendRaceTest, TheWinnerGetsOnePrizeAndAHarderRace) {
    Racer player;
    auto& race = player.Race();
    const int32_t stars = player.Stars();
    EXPECT_TRUE(race.ShouldExitToMain());
    player.Join();
    race.ClaimResult();
    EXPECT_TRUE(race.IsJoined()) << "the race has only begun";
    player.Win(8);
    EXPECT_TRUE(race.IsRaceFinished());
    EXPECT_EQ(player.Place(), 1);
    race.ClaimResult();
    race.ClaimResult();
    EXPECT_EQ(player.Stars() - stars, 1);
    EXPECT_EQ(race.Stage(), 2);
    EXPECT_EQ(race.RaceNumber(), 2);
    EXPECT_EQ(race.LevelsGoal(), 12);
    EXPECT_TRUE(race.ShouldExitToMain()) << "the next race is offered at once";

    player.Join();
    player.clock.SetUtcNow(Friday + 70h);
    race.UpdateData();
    EXPECT_TRUE(race.IsRaceFinished()) << "three rivals were faster";
    EXPECT_GT(player.Place(), 3);
    player.Event().isWelcomePopupShown = true;
    race.ClaimResult();
    EXPECT_EQ(race.Stage(), 1);
    EXPECT_FALSE(race.ShouldExitToMain()) << "after a lost race, the next one is not offered at once";
    player.Win(1);
    EXPECT_TRUE(race.ShouldExitToMain());
}

TEST(WeekendRaceTest, IsOfferedOnlyWhileThereAreLevelsToWin) {
    Racer player;
    player.Get<Gallery::LevelProviderStandIn>().map.resize(21);
    EXPECT_TRUE(player.Race().ShouldExitToMain());
    ++player.Data().userProgress.currentLevel;
    EXPECT_FALSE(player.Race().ShouldExitToMain());
    EXPECT_FALSE(player.Race().IsWidgetAvailable());
    EXPECT_FALSE(player.Race().TimeToNextRace()) << "no other race is announced";
}

TEST(WeekendRaceTest, ARaceCanBeFinishedAndClaimedAfterTheWeekend) {
    Racer player;
    player.Join();
    player.Win(7);
    Racer later(Friday + 73h, player.Data());
    EXPECT_TRUE(later.Race().IsJoined());
    EXPECT_TRUE(later.Race().IsTimeUp());
    later.Win(1);
    const bool hasPrize = !later.Race().GetRewardForPlace(later.Place()).empty();

    Racer back(Friday + 8 * 24h, later.Data());
    EXPECT_TRUE(back.Race().IsRaceFinished());
    EXPECT_EQ(!back.Race().GetRewardForPlace(back.Place()).empty(), hasPrize);
    back.Race().ClaimResult();
    EXPECT_FALSE(back.Race().IsJoined());
    EXPECT_TRUE(back.Race().IsRunning()) << "the next weekend has begun";
    EXPECT_EQ(back.Race().RaceNumber(), 1);
}

TEST(WeekendRaceTest, ARaceThatEndsWhileTheGameIsClosedIsReportedToAnalytics) {
    Racer player;
    player.Join();
    const Saves::UserData saved = player.Data();
    player.Restart();
    player.Get<Velmora::Analytics::AnalyticsCoreSettings>().invokedEventInfo = true;
    int reports = 0;
    const auto listening = player.Get<Velmora::Analytics::IAnalyticsEventInfoInvoker>().EventInvoked.Subscribe(
        [&](const auto& event) { reports += event.name == "g_race_state_changed"; });
    player.clock.SetUtcNow(Friday + 8 * 24h);
    player.Data() = saved;
    player.ComeHome();
    EXPECT_TRUE(player.Race().IsRaceFinished());
    EXPECT_EQ(reports, 1);
}

// An older version of the game could save a race without rivals if the game was killed while the player joined.
TEST(WeekendRaceTest, ASavedRaceWithoutRivalsIsDropped) {
    Racer player;
    player.Event().activeRaceData = WeekendActiveRaceData{.playerStartLevel = 20, .targetLevelsCount = 8};
    Racer later(Friday + 2h, player.Data());
    EXPECT_FALSE(later.Race().IsJoined());
    EXPECT_TRUE(later.Race().IsRunning());
}

TEST(WeekendRaceTest, TheButtonInvitesToTheRaceAndThenShowsThePlayersPlace) {
    Racer player;
    const auto button = [&] { return *player.Get<Services::Widgets::WidgetStateWatcher>().TryGet("weekend_race"); };
    player.Get<WeekendRaceWidget>().RefreshWidget();
    EXPECT_TRUE(button().hasNotification);
    EXPECT_EQ(button().endsAtUtc, Friday + 72h);
    player.Join();
    player.Get<WeekendRaceWidget>().RefreshWidget();
    EXPECT_FALSE(button().hasNotification);
    EXPECT_EQ(button().subtitle, "1st");
}

TEST(WeekendRaceTest, RemindersArePlannedForEachDay) {
    const auto plans = [](UtcTime now, int32_t level) {
        Racer player(now);
        player.Data().userProgress.currentLevel = level;
        std::string text;
        for (const auto& plan : player.Get<WeekendRaceLocalNotifications>().BuildPlans()) {
            text += plan.type + " " + std::to_string(plan.intervalSeconds / 3600) + "h ";
        }
        return text;
    };
    EXPECT_EQ(plans(Friday - 48h, 20), "WeekendRaceStart 48h WeekendRaceRemind 72h WeekendRaceRemind 96h ");
    EXPECT_EQ(plans(Friday + 26h, 20), "WeekendRaceRemind 22h ");
    EXPECT_EQ(plans(Friday + 26h, 5), "");
}

// Simulates several weeks. The time zone changes, and the game restarts at random moments, sometimes without the server
// time.
TEST(WeekendRaceTest, TheEventRunsOnceEachWeekendAndEachPrizeIsPaidOnce) {
    Engine::Ticks shift{};
    bool isTimeKnown = true;
    Racer player(Friday, {}, [&](Engine::Container& container) {
        Services::Time::InstallTestServerTime(container, [&](Services::Time::TestServerTime& time) {
            time.shift = shift;
            time.isSynced = isTimeKnown;
        });
    });
    const Engine::DisposableAction home([] { TravelTo("UTC"); });
    std::mt19937 random(49);
    std::set<std::string> weekends;
    std::set<std::string> over;
    int32_t stars = player.Stars();
    int32_t prizes = 0;
    int32_t late = 0;
    for (int step = 0; step < 400 && !testing::Test::HasFailure(); ++step) {
        SCOPED_TRACE("step " + std::to_string(step));
        auto& race = player.Race();
        const auto what = random() % 10;
        if (what < 2) {
            shift += std::chrono::hours(1 + random() % 30);
            player.Get<Services::Time::TestServerTime>().shift = shift;
            race.OnMainScreenEntered();
        } else if (what == 2) {
            constexpr const char* Zones[] = {"UTC", "Asia/Tokyo", "America/Los_Angeles", "Asia/Kolkata", "America/St_Johns"};
            TravelTo(Zones[random() % std::size(Zones)]);
        } else if (what == 3) {
            isTimeKnown = random() % 3 > 0;
            player.Reopen();
            if (!std::exchange(isTimeKnown, true)) {
                EXPECT_FALSE(player.Race().IsInteractionAvailable());
                EXPECT_FALSE(player.Race().ShouldExitToMain());
                auto asking = player.Get<Services::Time::TestServerTime>().ForceUpdateServerTimeAsync({});
                player.Wait(0.1);
            }
        } else if (what < 6) {
            auto joining = race.JoinRace();
            player.Wait(0.05);
        } else if (what < 9) {
            player.Win(3);
        } else if (race.IsRaceFinished()) {
            for (const auto& reward : race.GetRewardForPlace(player.Place())) {
                if (reward.type == Services::Rewards::RewardType::Stars) stars += reward.amount;
            }
            late += race.IsTimeUp();
            ++prizes;
            race.ClaimResult();
        }
        EXPECT_EQ(player.Stars(), stars);
        const std::string weekend = player.Race().RunId("race");
        if (player.Race().TakesPart()) {
            weekends.insert(weekend);
            EXPECT_FALSE(over.contains(weekend)) << weekend << " has started twice";
        } else {
            over.insert(weekend);
        }
    }
    EXPECT_GT(weekends.size(), 3);
    EXPECT_GT(prizes, 3);
    EXPECT_GT(late, 0);
}

}
}
