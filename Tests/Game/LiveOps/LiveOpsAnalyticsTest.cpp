#include "Game/Board/Events/ICascadeEventStatus.h"
#include "Game/LiveOps/CascadeEvents/CascadeEventAnalytics.h"
#include "Game/LiveOps/Digging/DiggingAnalytics.h"
#include "Game/LiveOps/EndlessTreasure/EndlessTreasureAnalytics.h"
#include "Game/LiveOps/LavaQuest/LavaQuestAnalytics.h"
#include "Game/LiveOps/LiveOpsAnalyticsInstaller.h"
#include "Game/LiveOps/PuzzleEvent/PuzzleEventAnalytics.h"
#include "Game/LiveOps/WeekendRace/WeekendRaceAnalytics.h"
#include "Game/Services/Connections/Analytics/Senders/GameplayScreenAnalytics.h"
#include "Game/Services/Connections/Analytics/Senders/LevelAnalytics.h"
#include "Game/Services/Interface/LiveOps/IWinStreakService.h"
#include "Game/Services/Interface/Offers/IStarterOfferService.h"
#include "Tests/Game/Services/Connections/Analytics/AnalyticsFixture.h"

namespace Game::LiveOps {

using namespace CascadeEvents;
using namespace Digging;
using namespace EndlessTreasure;
using namespace LavaQuest;
using namespace PuzzleEvent;
using namespace WeekendRace;
namespace {

using namespace Services::Analytics;

struct Race : Services::LiveOps::IWeekendRaceSystem {
    bool ShouldExitToMain() const override { return false; }
    Engine::Task<> RunMainMenuFlow() override { co_return; }
    bool IsInitialized() const override { return true; }
    bool IsJoined() const override { return true; }
    bool IsRaceFinished() const override { return isFinished; }
    std::optional<Engine::UtcTime> CurrentTime() const override { return Engine::UtcTime(std::chrono::seconds(100)); }
    Engine::UtcTime EndDate() const override { return Engine::UtcTime(std::chrono::seconds(160)); }
    std::optional<Services::LiveOps::WeekendRaceInfo> WeekendRaceInfo() const override { return info; }

    bool isFinished = false;
    Services::LiveOps::WeekendRaceInfo info{"r1", "weekend_race_20250307", 4, 2, 10};
};

struct Quest : ILavaQuestAnalyticsState {
    bool IsEventStarted() const override { return true; }
    bool IsOnCooldown() const override { return isOnCooldown; }
    std::string CurrentCalendarRunId() const override { return "lava_1"; }
    int32_t Stage() const override { return 0; }
    int32_t PassedSteps() const override { return 2; }
    int32_t TimeLeftSeconds() const override { return 60; }
    int32_t Seed() const override { return 7; }
    int32_t PhaseGameTimeSeconds() const override { return 30; }
    bool IsWaitingJoin() const override { return false; }
    bool isOnCooldown = false;
};

struct Cascade : Board::ICascadeEventStatus {
    Board::ActiveEventContext GetActiveEventContext() const override {
        return {.activeLevelProgress = 5, .potentialWinTokensForLevelWin = 12};
    }
    bool HasActiveEvent() const override { return true; }
    std::string CascadeEventId() const override { return "gold"; }
};

struct Streak : Services::LiveOps::WinStreakServiceDisabled {
    bool IsPlayerInWinStreakEvent() const override { return true; }
    std::string CurrentCalendarRunId() const override { return "win_streak_1"; }
    Services::LiveOps::StageProgressInfo CurrentStageProgressInfo() const override { return {{4, 5}, 1}; }
    int32_t GetResourceRewardAmountForWin() const override { return 3; }
};

struct StarterOffer : Services::Offers::IStarterOfferService {
    Engine::Task<bool> CanShowPopupAsync(bool) override { co_return true; }
    Engine::Task<> TryShowStarterOfferPopupAsync(std::string) override { co_return; }
    Services::Offers::StarterOfferAnalyticsContext GetAnalyticsContext() const override {
        return {"starterpack", 1, 600, true, "starterpack", 0};
    }
};

struct LiveOpsAnalyticsTest : AnalyticsFixture {
    LiveOpsAnalyticsTest() { InstallLiveOpsAnalytics(container); }
    static std::string After(const std::string& event, std::string_view key) {
        const size_t at = event.find(key);
        return at == std::string::npos ? event : event.substr(at + key.size());
    }
};

TEST_F(LiveOpsAnalyticsTest, AnalyticsEventsContainTheStateOfLiveOps) {
    Race race;
    Quest quest;
    Cascade cascade;
    Streak streak;
    container.Instance(race).As<Services::LiveOps::IWeekendRaceSystem>();
    container.Instance(quest).As<ILavaQuestAnalyticsState>();
    container.Instance(cascade).As<Board::ICascadeEventStatus>();
    container.Instance(streak).As<Services::LiveOps::IWinStreakService>();
    const auto finish = [&](LevelResult result) {
        FinishLevelAnalyticsPayload level;
        level.result = result;
        const std::string event = EventsSentBy([&] { Get<LevelAnalytics>().SendFinishLevelEvent(level); });
        return After(event.substr(0, event.find('\n')), R"("dynamic_win_rate":0,)");
    };
    EXPECT_EQ(finish(LevelResult::Win),
              R"("winstreak_order":2,"winstreak_size":5,"winstreak_progress":5,"race_id":"r1","race_levels_done":5,)"
              R"("crowns":12,"lava_quest_event_id":"lava_1","lava_quest_phase":3,"lava_quest_stage":1})");
    race.isFinished = quest.isOnCooldown = true;
    EXPECT_EQ(finish(LevelResult::Win),
              R"("winstreak_order":2,"winstreak_size":5,"winstreak_progress":5,"race_id":"r1","race_levels_done":4,)"
              R"("crowns":12,"lava_quest_event_id":"lava_1","lava_quest_phase":-1,"lava_quest_stage":1})");
    EXPECT_EQ(finish(LevelResult::Fail), R"("winstreak_order":2,"winstreak_size":5,"winstreak_progress":4,"crowns":0,)"
                                         R"("lava_quest_event_id":"lava_1","lava_quest_phase":-1,"lava_quest_stage":1})");

    const auto click = [&](const char* screen, const std::string& context) {
        return After(EventsSentBy([&] {
                         Get<GameplayScreenAnalytics>().SendPopupActionEvent(
                             {.screenName = screen, .action = "close", .context = context});
                     }),
                     R"("ui_version":"1.0",)");
    };
    EXPECT_EQ(click("are_you_sure", ""), R"("winstreak_status":"award","context":"{\"liveops_id\":\"gold\",)"
                                         R"(\"event_crowns_lost\":5}"})"
                                         "\n");
    EXPECT_EQ(click("lava_quest", "{}"), R"("winstreak_status":"award","context":"{}"})"
                                         "\n");
    EXPECT_EQ(click("winstreak_award", "{}"), R"("liveops_id":"win_streak_1","winstreak_status":"award"})"
                                              "\n");
}

TEST_F(LiveOpsAnalyticsTest, EventsOfAnOfferScreenDescribeTheOffer) {
    StarterOffer offer;
    container.Instance(offer).As<Services::Offers::IStarterOfferService>();
    EXPECT_EQ(After(EventsSentBy([&] {
                        Get<GameplayScreenAnalytics>().SendPopupActionEvent(
                            {.screenName = "starter_offer", .action = "buy", .context = "something else"});
                    }),
                    R"("ui_version":"1.0",)"),
              R"("context":"{\"offer_type\":\"starterpack\",\"offer_iteration\":1,\"timer_left_sec\":600,)"
              R"(\"not_paid_only\":true}","content_id":"starterpack","offer_iteration":0})"
              "\n");
}

TEST_F(LiveOpsAnalyticsTest, EachNewStateOfTheRaceIsReported) {
    Race race;
    container.Instance(race).As<Services::LiveOps::IWeekendRaceSystem>();
    auto& analytics = Get<WeekendRaceAnalytics>();
    const std::string rest = R"(","race_levels_goal":10,"race_levels_done":4,"race_place":2,"event_time_left_sec":60})"
                             "\n";
    const std::string begin = R"(g_race_state_changed{"liveops_id":"weekend_race_20250307","race_id":"r1","race_state":")";
    EXPECT_EQ(
        EventsSentBy([&] {
            race.RaceStarted.Fire();
            analytics.SetRaceStateEvent();
            race.isFinished = true;
            race.RaceFinished.Fire();
            race.RaceRewardGranted.Fire();
        }),
        begin + "start" + rest + begin + "active" + rest + begin + "finished_win" + rest + begin + "reward_granted" + rest);
    race.info.playerPlace = 4;
    const std::string lost = EventsSentBy([&] {
        race.RaceFinished.Fire();
        race.RaceRewardGranted.Fire();
    });
    EXPECT_NE(lost.find("finished_lose"), std::string::npos);
    EXPECT_EQ(lost.find("reward_granted"), std::string::npos);
}

TEST_F(LiveOpsAnalyticsTest, PhasesAndTokensOfLiveOpsAreReported) {
    Quest quest;
    container.Instance(quest).As<ILavaQuestAnalyticsState>();
    const LiveOpsPhase phase{"run", 2, "iap", 1, 60};
    const PuzzleEventLiveOpsData puzzle{.liveOpsId = "puzzle", .stageNum = 3};
    const CascadeTokenCollectedAnalyticsPayload crowns{
        .liveOpsId = "gold", .liveOpsType = "gold_rush", .tokenType = "crowns"};
    auto five = crowns;
    five.finalCollectedTokensOnLevel = 5;
    const struct {
        std::function<void()> tell;
        const char* expected;
    } cases[] = {
        {[this] { Get<LavaQuestAnalytics>().SendPhaseStartEvent(); },
         R"(g_liveops_phase_start{"liveops_id":"lava_1","stage_num":1,"phase_num":3,"time_left":60,"seed":7})"},
        {[this] { Get<LavaQuestAnalytics>().SendPhaseLoseEvent(); },
         R"(g_liveops_phase_finish{"liveops_id":"lava_1","stage_num":1,"phase_num":3,"time_left":60,"sec_count":30,)"
         R"("reason":"lose"})"},
        {[&] { Get<DiggingAnalytics>().SendPhaseFinish(phase, 12); },
         R"(g_liveops_phase_finish{"liveops_id":"run","stage_num":2,"stage_id":"iap","phase_num":1,"time_left":60,)"
         R"("sec_count":12,"reason":"finish"})"},
        {[&] { Get<DiggingAnalytics>().SendTokenCollected(phase, "level_win"); },
         R"(g_token_collected{"liveops_id":"run","liveops_type":"digging","token_type":"digging_spade","stage_num":2,)"
         R"("phase_num":1,"token_source":"level_win"})"},
        {[&] { Get<DiggingAnalytics>().SendOfferClick("run", "iap_click", "digging01", 0); },
         R"(g_popup_click{"screen_name":"digging_offer","context":"{\"digging_event_id\":\"run\"}","ui_version":"1.0",)"
         R"("content_id":"digging01","offer_iteration":0,"action":"iap_click"})"},
        {[&] { Get<PuzzleEventAnalytics>().SendTokenSpentEvent(-5, 20, puzzle); },
         R"(g_token_spent{"liveops_id":"puzzle","liveops_type":"puzzle_rush","token_type":"puzzle_tokens","stage_num":3,)"
         R"("phase_num":1,"tokens_amount":20,"tokens_diff":5,"level_order":5})"},
        {[&] { Get<PuzzleEventAnalytics>().SendTokensCollectedEvent(5, 25, puzzle, 0); },
         R"(g_token_collected{"liveops_id":"puzzle","liveops_type":"puzzle_rush","token_type":"puzzle_tokens",)"
         R"("stage_num":3,"phase_num":1,"tokens_amount":25,"tokens_diff":5,"multiplier":"none","multiplier_value":0,)"
         R"("level_order":4})"},
        {[&] { Get<EndlessTreasureEventAnalytics>().SendTokenCollected(phase, 9, 3); },
         R"(g_token_collected{"liveops_id":"run","liveops_type":"endless_treasure","token_type":"endless","stage_num":2,)"
         R"("phase_num":1,"tokens_amount":9,"tokens_diff":3,"token_source":"stage_open"})"},
        {[&] { Get<CascadeEventAnalytics>().SendTokenCollectedAnalytics(five); },
         R"(g_token_collected{"liveops_id":"gold","liveops_type":"gold_rush","token_type":"crowns","stage_num":1,)"
         R"("phase_num":"1","tokens_amount":5,"tokens_diff":5,"multiplier":"","multiplier_value":0,"level_order":6})"}};
    for (const auto& [tell, expected] : cases) EXPECT_EQ(EventsSentBy(tell), std::string(expected) + "\n");
    EXPECT_EQ(EventsSentBy([&] { Get<CascadeEventAnalytics>().SendTokenCollectedAnalytics(crowns); }), "");

    const std::chrono::sys_days march = std::chrono::March / 1 / 2025;
    EXPECT_EQ(EndlessTreasureEventAnalytics::BuildEventId(march), "endless_treasure_20250301");
    const Engine::LocalTime day(march.time_since_epoch());
    EXPECT_EQ(BuildLiveOpsCalendarRunId("win_streak", day), "win_streak_20250301");
    EXPECT_EQ(BuildLiveOpsCalendarRunId("win_streak", std::nullopt) + BuildLiveOpsCalendarRunId("", day), "win_streak");
}

}
}
