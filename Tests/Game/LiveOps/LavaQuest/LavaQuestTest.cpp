#include <gtest/gtest.h>

#include <random>

#include "Engine/Interface/Label.h"
#include "Game/Gallery/StandIns/LosingStandIns.h"
#include "Game/LiveOps/LavaQuest/LavaQuestLauncher.h"
#include "Game/LiveOps/LavaQuest/LavaQuestService.h"
#include "Game/LiveOps/LavaQuest/LavaQuestWidget.h"
#include "Game/Services/Foundation/Configuration/Sections/GameplayRemoteConfigs.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/Saves/Records/UserData.h"
#include "Game/Services/Interface/LayerCommunication/Events.h"
#include "Game/Services/Interface/Windows/Payloads.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Modules/Layers/LayerCommunicatorService.h"
#include "Tests/Game/Services/Foundation/Time/TestServerTime.h"
#include "Tests/Game/Windows/TestPlayer.h"

namespace Game::LiveOps::LavaQuest {
namespace {

using namespace std::chrono;
using enum LavaQuestEventState;
using Services::Levels::GameplayState;
using Services::Time::TestServerTime;

constexpr UtcTime Wednesday = sys_days(January / 7 / 2026) + hours(12);

// A base class of QuestPlayer, so that it exists before TestPlayer creates the services that read it.
struct Surroundings {
    bool isTimeKnown = true;
};

struct QuestPlayer : Surroundings, TestPlayer {
    explicit QuestPlayer(UtcTime now = Wednesday)
        : TestPlayer([this](Engine::Container& c) {
              c.Single<TestServerTime>([this](Engine::Container& services) {
                   auto time = std::make_unique<TestServerTime>(services.Get<Engine::Frame>());
                   time->isSynced = isTimeKnown;
                   return time;
               }).As<Services::Time::IServerTimeProvider>();
          }) {
        clock.SetUtcNow(now);
        Data().userProgress.currentLevel = 30;
        Boot();
    }
    void Boot() {
        Get<Services::LiveOps::LiveOpsService>()
            .BootAsync(Get<Configuration::GameplayRemoteConfigs>().liveOpsConfig, {&Quest()})
            .Take();
        Wait(0.05);
    }
    void Restart(const Saves::UserData& saved) {
        const UtcTime now = clock.UtcNow();
        TestPlayer::Restart();
        clock.SetUtcNow(now);
        Data() = saved;
        Boot();
    }
    void Win() {
        ++Data().userProgress.currentLevel;
        Quest().Collect();
        Get<Velmora::Layers::LayerCommunicatorService>().Send(Services::Levels::GameplayControllerStateEvent{});
    }
    void Lose() {
        Get<Velmora::Layers::LayerCommunicatorService>().Send(Services::LayerCommunication::LevelFailedPopupOpenedEvent{});
    }
    void Say(GameplayState state) {
        Get<Velmora::Layers::LayerCommunicatorService>().Send(Services::Levels::GameplayUIStateEvent{state});
    }
    void ComeHome() {
        Say(GameplayState::Home);
        Quest().OnMainScreenEntered();
    }
    void Pass(Ticks time) {
        clock.SetUtcNow(clock.UtcNow() + time);
        Wait(1.1);
    }
    LavaQuestAnimationType Story() {
        const auto data = Quest().TakeAnimationData();
        return data ? data->animationType : LavaQuestAnimationType::None;
    }

    Saves::UserData& Data() { return Get<Saves::UserDataService>().Data(); }
    LavaQuestService& Quest() { return Get<LavaQuestService>(); }
    int32_t Coins() { return Data().userProgress.coinsCount; }
};

TEST(LavaQuestTest, IsOfferedOnlyWhileThereAreLevelsToWin) {
    QuestPlayer player;
    player.Get<Gallery::LevelProviderStandIn>().map.resize(31);
    player.ComeHome();
    EXPECT_EQ(player.Quest().EventState(), WaitingForRunJoin);
    ++player.Data().userProgress.currentLevel;
    EXPECT_EQ(player.Quest().EventState(), NotStarted);
}

TEST(LavaQuestTest, FiveLevelsInARowLeadToAShareOfThePrize) {
    QuestPlayer player;
    auto& quest = player.Quest();
    EXPECT_EQ(quest.EventState(), NotStarted);
    player.ComeHome();
    EXPECT_EQ(quest.EventState(), WaitingForRunJoin);
    EXPECT_EQ(quest.CurrentCalendarRunId(), "lava_quest_midweek_20260107");
    player.Win();
    EXPECT_EQ(quest.PassedSteps(), 0) << "a win before joining does not count";

    quest.JoinRun();
    for (int32_t step = 1; step < 5; ++step) {
        player.Win();
        EXPECT_EQ(quest.PassedSteps(), step);
        EXPECT_EQ(quest.EventState(), RunActive);
        EXPECT_EQ(player.Story(), LavaQuestAnimationType::WinStep);
        EXPECT_LT(quest.ActiveBotsCount(), quest.TotalBotsCount());
    }
    player.Win();
    EXPECT_EQ(player.Story(), LavaQuestAnimationType::WinRun);
    EXPECT_EQ(quest.EventState(), WaitingForRewardClaim);
    const int32_t share = 500 / (quest.ActiveBotsCount() + 1);
    const int32_t coins = player.Coins();

    player.Pass(days(2));
    player.ComeHome();
    EXPECT_EQ(quest.EventState(), WaitingForRewardClaim);
    quest.CollectReward("main", LavaQuestService::Coins::AtOnce);
    quest.CollectReward("main", LavaQuestService::Coins::AtOnce);
    EXPECT_EQ(player.Coins(), coins + share);
    EXPECT_EQ(quest.EventState(), NotStarted) << "the event is over";
}

TEST(LavaQuestTest, ALostLevelEndsTheRunAndStartsACooldown) {
    QuestPlayer player;
    player.ComeHome();
    auto& quest = player.Quest();
    quest.JoinRun();
    player.Win();
    const int32_t seed = quest.Seed();
    player.Lose();
    EXPECT_EQ(player.Story(), LavaQuestAnimationType::FailRun);
    EXPECT_EQ(quest.EventState(), CooldownBetweenAttempts);
    EXPECT_EQ(quest.PassedSteps(), 0);
    EXPECT_NE(quest.Seed(), seed) << "the next run has other rivals";
    EXPECT_EQ(quest.CooldownLeft(), minutes(15));
    bool mayTryAgain = false;
    const auto heard = quest.CooldownEnded.Subscribe([&] { mayTryAgain = true; });
    player.Pass(minutes(15));
    EXPECT_TRUE(mayTryAgain);
    EXPECT_EQ(quest.EventState(), WaitingForRunJoin);

    quest.JoinRun();
    player.Say(GameplayState::TryAgain);
    EXPECT_EQ(quest.EventState(), CooldownBetweenAttempts);
    EXPECT_FALSE(quest.HasPendingAnimationData());
}

TEST(LavaQuestTest, TheButtonAppearsAnewOnceWhenTheVolcanoWakes) {
    QuestPlayer player;
    player.ComeHome();
    player.Quest().JoinRun();
    player.Lose();
    auto& widget = player.Get<LavaQuestWidget>();
    widget.RefreshWidget();
    int32_t times = 0;
    const auto shown = player.Get<Services::Widgets::WidgetStateWatcher>().Subscribe(
        "lava_quest", [&](const auto& state) { times += state.hasStartAnimation; }, false);
    widget.RefreshWidget();
    EXPECT_EQ(times, 0);
    player.Pass(minutes(15));
    widget.RefreshWidget();
    EXPECT_EQ(times, 1);
}

TEST(LavaQuestTest, TheEventEndsAfterThePlayerHasSeenThatTheTimeIsUp) {
    QuestPlayer player;
    player.ComeHome();
    auto& quest = player.Quest();
    quest.JoinRun();
    player.Win();
    player.Story();
    player.Pass(days(2));
    player.Win();
    EXPECT_EQ(quest.PassedSteps(), 1) << "a win after the end does not count";
    player.ComeHome();
    EXPECT_EQ(quest.EventState(), TimeExpired);
    EXPECT_EQ(player.Story(), LavaQuestAnimationType::FailRunTimeExpired);
    player.ComeHome();
    EXPECT_EQ(quest.EventState(), NotStarted);
}

TEST(LavaQuestTest, APrizeOtherThanCoinsIsShownWithItsIconAndUnit) {
    QuestPlayer player;
    for (auto& event : player.Get<Configuration::LavaQuestSystemConfig>().events) {
        event.rewards = {{Services::Rewards::RewardType::InfiniteLives, 3600}};
    }
    player.ComeHome();
    player.Open(Services::Windows::GameWindowsNames::LavaQuestStartPopup, Services::Windows::LavaQuestStartPopupPayload());
    const std::string prize = "<sprite=heart> 01h to share";
    EXPECT_EQ(player.Find("Prize").Get<Engine::Label>()->text, prize);

    auto& lake = player.application.world.Root().AddChild("Lake");
    Session::MiniGameContext context{.container = &lake};
    const auto visit = player.Get<LavaQuestLauncher>().CreateLogicController();
    visit->Initialize(context).Take();
    EXPECT_EQ(lake.Find("**/Sum")->Get<Engine::Label>()->text, prize);
}

TEST(LavaQuestTest, ARunContinuesWhileTheTimeIsNotKnown) {
    QuestPlayer player;
    player.ComeHome();
    player.Quest().JoinRun();
    player.Win();
    player.isTimeKnown = false;
    player.Restart(Saves::UserData(player.Data()));
    player.ComeHome();
    EXPECT_EQ(player.Quest().EventState(), RunActive);
    player.Win();
    EXPECT_EQ(player.Quest().PassedSteps(), 2);
    player.clock.SetUtcNow(Wednesday + days(3));
    player.Get<TestServerTime>().isSynced = true;
    player.Get<TestServerTime>().OnTimeSynced.Fire();
    player.ComeHome();
    player.Story();
    player.ComeHome();
    EXPECT_EQ(player.Quest().EventState(), NotStarted);
}

// Simulates months of random steps, with restarts from older saves. The step that adds the coins of a prize must also
// remove the prize. Then no save can lose the prize or pay it twice.
TEST(LavaQuestTest, EachPrizeIsPaidExactlyOnce) {
    std::mt19937 random(5);
    QuestPlayer player;
    Saves::UserData disk = player.Data();
    int prizes = 0, falls = 0, events = 0;
    const auto prize = [&] {
        const auto& quest = player.Quest();
        return quest.EventState() == WaitingForRewardClaim ? quest.GetRewardsForOneParticipant()[0].amount : 0;
    };
    for (int step = 0; step < 3000 && !HasFailure(); ++step) {
        SCOPED_TRACE("step " + std::to_string(step));
        auto& quest = player.Quest();
        int32_t owed = prize(), coins = player.Coins();
        const auto before = quest.EventState();
        switch (random() % 16) {
            case 0:
                player.Pass(hours(random() % 60));
                break;
            case 1:
                player.Pass(minutes(random() % 40));
                break;
            case 2:
                player.clock.SetUtcNow(player.clock.UtcNow() - hours(random() % 20));
                break;
            case 3: {
                constexpr const char* Zones[] = {"UTC", "Asia/Tokyo", "America/Los_Angeles", "Asia/Kolkata"};
                setenv("TZ", Zones[random() % std::size(Zones)], 1);
                tzset();
                break;
            }
            case 4:
                player.isTimeKnown = random() % 4 > 0;
                // The game restarts with the last save. If a prize is due in this save, `owed` is -1, because the
                // amount is not known here.
                owed = disk.lavaQuestsProfile.profile.passedSteps == 5 ? -1 : 0;
                coins = disk.userProgress.coinsCount;
                player.Restart(disk);
                break;
            case 5:
                player.Lose();
                break;
            case 6:
                quest.CollectReward("main", LavaQuestService::Coins::AtOnce);
                break;
            case 7:
                player.Story();
                [[fallthrough]];
            case 8:
                player.ComeHome();
                break;
            case 9:
                quest.JoinRun();
                break;
            default:
                player.Win();
        }
        auto& time = player.Get<TestServerTime>();
        if (!time.isSynced && random() % 4 == 0) {
            time.isSynced = true;
            time.OnTimeSynced.Fire();
        }
        const int32_t paid = player.Coins() - coins;
        const bool isGone = owed != 0 && prize() == 0;
        if (owed == -1) {
            EXPECT_TRUE(isGone ? paid > 0 : paid == 0);
        } else {
            EXPECT_EQ(paid, isGone ? owed : 0);
        }
        prizes += isGone;
        falls += before == RunActive && player.Quest().EventState() == CooldownBetweenAttempts;
        events += before == NotStarted && player.Quest().EventState() != NotStarted;
        if (random() % 2) disk = player.Data();
    }
    setenv("TZ", "UTC", 1);
    tzset();
    EXPECT_GT(prizes, 1);
    EXPECT_GT(falls, 1);
    EXPECT_GT(events, 10);
    for (const auto& problem : player.Problems()) {
        // This test installs only the lava quest. So the game logs a warning for each of the other configured events.
        if (!problem.ends_with("wasn't installed")) ADD_FAILURE() << problem;
    }
}

}
}
