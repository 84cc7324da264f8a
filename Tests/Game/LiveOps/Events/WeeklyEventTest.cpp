#include <gtest/gtest.h>

#include <random>
#include <set>

#include "Game/LiveOps/CascadeEvents/CascadeEventsService.h"
#include "Game/LiveOps/Digging/DiggingService.h"
#include "Game/LiveOps/EndlessTreasure/EndlessTreasureService.h"
#include "Game/LiveOps/Events/EventWidget.h"
#include "Game/LiveOps/LavaQuest/LavaQuestService.h"
#include "Game/LiveOps/PuzzleEvent/PuzzleEventSystem.h"
#include "Game/LiveOps/WeekendRace/WeekendRaceSystem.h"
#include "Game/LiveOps/WinStreak/WinStreakService.h"
#include "Game/Services/Foundation/Configuration/Sections/GameplayRemoteConfigs.h"
#include "Game/Services/Foundation/Saves/Records/UserData.h"
#include "Game/Services/Interface/Widgets/FeatureContracts.h"
#include "Game/Session/MiniGames.h"
#include "Modules/Layers/LayerCommunicatorService.h"
#include "Tests/Game/Services/Foundation/Time/TestServerTime.h"
#include "Tests/Game/Windows/TestPlayer.h"

namespace Game::LiveOps {
namespace {

using namespace std::chrono;
using Services::Time::TestServerTime;

void TravelTo(const char* zone) {
    setenv("TZ", zone, 1);
    tzset();
}

// A player whose game has all weekly events.
struct Visitor : TestPlayer {
    explicit Visitor(UtcTime now, const Saves::UserData* saved = nullptr, bool isTimeKnown = true)
        : TestPlayer([isTimeKnown](Engine::Container& c) {
              c.Single<TestServerTime>([=](Engine::Container& services) {
                   auto time = std::make_unique<TestServerTime>(services.Get<Engine::Frame>());
                   time->isSynced = isTimeKnown;
                   return time;
               }).As<Services::Time::IServerTimeProvider>();
          }) {
        clock.SetUtcNow(now);
        auto& save = Get<Saves::UserDataService>().Data();
        if (saved) save = *saved;
        save.userProgress.currentLevel = 30;
        auto& c = stage->Services();
        Get<Configuration::PuzzleEventRemoteConfig>().dynamicAssetConfig = {
            {.variant = "Any"}};  // without an assetKey, the event downloads no pictures
        events = {&c.Get<WeekendRace::WeekendRaceSystem>(),
                  &c.Get<LavaQuest::LavaQuestService>(),
                  &c.Get<CascadeEvents::CascadeEventsService>(),
                  &c.Get<PuzzleEvent::PuzzleEventSystem>(),
                  &c.Get<EndlessTreasure::EndlessTreasureService>(),
                  &c.Get<Digging::DiggingService>(),
                  &c.Get<WinStreak::WinStreakService>()};
        const std::vector<Services::LiveOps::ILiveOps*> installed(events.begin(), events.end());
        Get<Services::LiveOps::LiveOpsService>()
            .BootAsync(Get<Configuration::GameplayRemoteConfigs>().liveOpsConfig, installed)
            .Take();
    }
    void ComeHome() {
        for (WeeklyEvent* event : events) event->OnMainScreenEntered();
    }
    void Win() {
        Get<Velmora::Layers::LayerCommunicatorService>().Send(
            Services::Levels::GameplayControllerStateEvent{Services::Levels::GameplayState::Win});
    }
    std::vector<WeeklyEvent*> events;
};

// Simulates three years with changing time zones and restarts of the game.
TEST(WeeklyEventTest, EachEventRunsOncePerPeriodAndEndsOnTime) {
    std::mt19937 random(3);
    UtcTime now = sys_days(2026y / 1 / 5);
    auto player = std::make_unique<Visitor>(now);
    Saves::UserData disk = player->Get<Saves::UserDataService>().Data();
    std::map<std::string, std::set<std::string>> runs;
    std::set<std::string> over;
    for (int step = 0; step < 4000 && !testing::Test::HasFailure(); ++step) {
        constexpr const char* Zones[] = {"UTC", "Asia/Tokyo", "America/Los_Angeles", "Asia/Kolkata", "Pacific/Auckland"};
        now += minutes(random() % 900);
        player->clock.SetUtcNow(now);
        const auto what = random() % 20;
        if (what == 0) TravelTo(Zones[random() % std::size(Zones)]);
        if (what == 1) {
            player = std::make_unique<Visitor>(now, &disk, random() % 3 > 0);
        } else if (what < 10) {
            player->Win();
        } else {
            player->ComeHome();
        }
        if (random() % 2) disk = player->Get<Saves::UserDataService>().Data();
        if (auto& time = player->Get<TestServerTime>(); !time.isSynced && random() % 4 == 0) {
            time.isSynced = true;
            time.OnTimeSynced.Fire();
        }
        if (what < 2 || !player->Get<TestServerTime>().isSynced) continue;

        for (WeeklyEvent* event : player->events) {
            const std::string run = event->RunId(event->Id());
            if (event->TakesPart()) {
                runs[std::string(event->Id())].insert(run);
                EXPECT_FALSE(over.contains(run)) << run << " has started twice, step " << step;
                EXPECT_TRUE(event->IsRunning()) << run << " continues after its end, step " << step;
            }
        }
        disk = player->Get<Saves::UserDataService>().Data();
        for (WeeklyEvent* event : player->events) {
            if (!event->TakesPart()) over.insert(event->RunId(event->Id()));
        }
    }
    TravelTo("UTC");
    const auto weeks = (now - sys_days(2026y / 1 / 5)) / std::chrono::weeks(1);
    // There are two cascade events a week. Some events begin only after a won level, and miss a period in which the
    // player wins none. So 90 % of the periods are enough.
    for (const auto& [id, had] : runs) EXPECT_GE(10 * had.size(), 9 * weeks * (id == "cascade-events" ? 2 : 1)) << id;
}

TEST(WeeklyEventTest, ARunWithAnUnclaimedResultStaysOpenAfterItsEnd) {
    const UtcTime friday = sys_days(2026y / 1 / 9) + hours(12);
    Visitor player(friday);
    player.ComeHome();
    auto& race = player.Get<WeekendRace::WeekendRaceSystem>();
    auto& joined = player.Get<Saves::UserDataService>().Data().weekendRaceEventData.activeRaceData;
    EXPECT_TRUE(race.IsRunning());
    joined.emplace().isFinished = true;
    player.clock.SetUtcNow(friday + std::chrono::weeks(1));
    player.ComeHome();
    EXPECT_TRUE(race.IsTimeUp());
    EXPECT_EQ(race.RunId("race"), "race_20260109");
    joined.reset();
    player.ComeHome();
    EXPECT_EQ(race.RunId("race"), "race_20260116") << "the next run begins as soon as the result is claimed";
}

// In a level or in the event's mini-game, the player can still earn or use the tokens of the run.
TEST(WeeklyEventTest, NoRunEndsDuringALevelOrTheEventsMiniGame) {
    for (const bool isLevel : {true, false}) {
        for (size_t i = 0;; ++i) {
            Visitor player(sys_days(2026y / 1 / 5));
            if (i == player.events.size()) break;
            WeeklyEvent& event = *player.events[i];
            SCOPED_TRACE(std::string(event.Id()) + (isLevel ? " and a level" : " and its mini-game"));
            for (int day = 0; day < 7 && !event.IsRunning(); ++day) {
                player.clock.SetUtcNow(sys_days(2026y / 1 / 5) + days(day) + hours(12));
                player.ComeHome();
                player.Win();
            }
            ASSERT_TRUE(event.IsRunning());
            const std::string run = event.RunId("run");

            auto& games = player.Get<Session::MiniGameService>();
            if (isLevel) {
                player.Get<Velmora::Layers::LayerCommunicatorService>().Send(Services::Levels::LevelEnteredEvent{});
            } else {
                games.PrepareMiniGame(std::string(event.Id()));
            }
            player.clock.SetUtcNow(*event.Now() + event.TimeLeft() + minutes(1));
            for (auto* button : player.stage->Services().All<Services::Widgets::IMainWidgetRefreshable>()) {
                button->RefreshWidget();
            }
            EXPECT_TRUE(event.IsTimeUp());
            games.Context() = {};
            player.ComeHome();
            EXPECT_TRUE(!event.TakesPart() || event.RunId("run") != run);
        }
    }
}

// Uses the cascade events, because each of them ends exactly when the next one begins.
TEST(WeeklyEventTest, AfterARunTheButtonCountsDownToTheEndOfTheNextOne) {
    struct CrownsButton : EventWidget {
        explicit CrownsButton(Engine::Container& c) : EventWidget(c, c.Get<CascadeEvents::CascadeEventsService>()) {}
        Task<> HandleTapAsync() override { co_return; }
    };
    Visitor player(sys_days(2026y / 1 / 7));
    CrownsButton button(player.stage->Services());
    player.ComeHome();
    double left = 0;
    const auto counting = button.Subscribe([&](auto time) { left = time.count(); }, true);
    const auto& crowns = player.Get<CascadeEvents::CascadeEventsService>();
    const std::string first = crowns.RunId("crowns");
    player.clock.SetUtcNow(*crowns.Now() + crowns.TimeLeft() - seconds(2));
    player.Wait(4);
    EXPECT_NE(crowns.RunId("crowns"), first);
    EXPECT_GT(left, 3600);
    const double before = left;
    player.Wait(3);
    EXPECT_NEAR(left, before - 3, 1.1);
}

TEST(WeeklyEventTest, TheNextPeriodIsKnownExactlyBeforeTheClocksChange) {
    TravelTo("Europe/Berlin");
    const UtcTime saturday = sys_days(2027y / 10 / 30) + hours(12);  // daylight saving time ends on Sunday
    Visitor player(saturday);
    const auto& dig = player.Get<Digging::DiggingService>();
    const UtcTime expected = dig.ComingPeriod()->start;
    player.clock.SetUtcNow(saturday + days(1));
    EXPECT_EQ(dig.ComingPeriod()->start, expected);
    TravelTo("UTC");
}

TEST(WeeklyEventTest, TheLavaQuestBeginsOnceAndAtTheSameMomentEverywhere) {
    TravelTo("Asia/Tokyo");
    const UtcTime start = sys_days(2026y / 1 / 7) + hours(8);
    Visitor player(start - hours(2));
    player.ComeHome();
    const auto& lava = player.Get<LavaQuest::LavaQuestService>();
    EXPECT_FALSE(lava.TakesPart());
    player.clock.SetUtcNow(start);
    player.ComeHome();
    EXPECT_EQ(lava.TimeLeft(), days(2));
    TravelTo("UTC");
}

TEST(WeeklyEventTest, EventsRunAgainAfterAWrongClockWasCorrected) {
    Visitor player(sys_days(2030y / 1 / 7) + hours(12));
    player.ComeHome();
    EXPECT_TRUE(player.Get<Digging::DiggingService>().IsRunning());
    player.clock.SetUtcNow(sys_days(2026y / 1 / 5) + hours(12));
    player.ComeHome();
    EXPECT_EQ(player.Get<Digging::DiggingService>().TimeLeft(), hours(58));
}

}
}
