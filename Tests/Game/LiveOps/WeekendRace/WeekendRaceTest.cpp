#include <gtest/gtest.h>

#include "Game/LiveOps/WeekendRace/WeekendRaceLocalNotifications.h"
#include "Game/LiveOps/WeekendRace/WeekendRaceWidget.h"
#include "Game/Services/Configuration/Sections/GameplayRemoteConfigs.h"
#include "Game/Services/Levels/LevelFlowEvents.h"
#include "Game/Services/Rewards/IRewardService.h"
#include "Game/Services/Saves/Records/UserData.h"
#include "Modules/Layers/LayerCommunicatorService.h"
#include "Tests/Game/Windows/Player.h"

namespace Game::LiveOps::WeekendRace {
namespace {

using namespace std::chrono_literals;

constexpr UtcTime Friday = std::chrono::sys_days(std::chrono::January / 9 / 2026) + 10h;

struct Racer : Player {
    explicit Racer(UtcTime now = Friday + 1h, const Saves::UserData& saved = {}) {
        clock.SetUtcNow(now);
        Data() = saved;
        if (saved.userProgress.currentLevel == 0) Data().userProgress.currentLevel = 20;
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

TEST(WeekendRaceTest, WhoeverWinsGetsAPrizeOnceAndAHarderRace) {
    Racer player;
    auto& race = player.Race();
    const int32_t stars = player.Stars();
    EXPECT_TRUE(race.ShouldExitToMain());
    player.Join();
    race.ClaimResult();
    EXPECT_TRUE(race.IsJoined()) << "it has only begun";
    player.Win(8);
    EXPECT_TRUE(race.IsRaceFinished());
    EXPECT_EQ(player.Place(), 1);
    race.ClaimResult();
    race.ClaimResult();
    EXPECT_EQ(player.Stars() - stars, 5);
    EXPECT_EQ(race.Stage(), 2);
    EXPECT_EQ(race.RaceNumber(), 2);
    EXPECT_EQ(race.LevelsGoal(), 12);
    EXPECT_TRUE(race.ShouldExitToMain()) << "the next one is offered at once";

    player.Join();
    player.clock.SetUtcNow(Friday + 70h);
    race.UpdateData();
    EXPECT_TRUE(race.IsRaceFinished()) << "three were faster";
    EXPECT_GT(player.Place(), 3);
    player.Event().isWelcomePopupShown = true;
    race.ClaimResult();
    EXPECT_EQ(race.Stage(), 1);
    EXPECT_FALSE(race.ShouldExitToMain()) << "whoever has lost is left alone";
    player.Win(1);
    EXPECT_TRUE(race.ShouldExitToMain());
}

TEST(WeekendRaceTest, ARaceOutlastsTheWeekendAndItsPrizeWaits) {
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
    EXPECT_TRUE(back.Race().IsRunning()) << "and the next weekend has begun";
    EXPECT_EQ(back.Race().RaceNumber(), 1);
}

// The game may have ended between the two halves of a step in an older version.
TEST(WeekendRaceTest, ARaceWithoutRivalsIsNotWon) {
    Racer player;
    player.Event().activeRaceData = WeekendActiveRaceData{.playerStartLevel = 20, .targetLevelsCount = 8};
    Racer later(Friday + 2h, player.Data());
    EXPECT_FALSE(later.Race().IsJoined());
    EXPECT_TRUE(later.Race().IsRunning());
}

TEST(WeekendRaceTest, ItsButtonInvitesAndThenTellsThePlace) {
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

TEST(WeekendRaceTest, ItRemindsEveryDay) {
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

}
}
