#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Game/LiveOps/EndlessTreasure/EndlessTreasureLocalNotifications.h"
#include "Game/LiveOps/EndlessTreasure/EndlessTreasureRewardProcessor.h"
#include "Game/Services/Foundation/Configuration/Sections/GameplayRemoteConfigs.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/Saves/Records/UserData.h"
#include "Game/Services/Interface/Windows/Window.h"
#include "Tests/Game/Services/Foundation/Time/TestServerTime.h"
#include "Tests/Game/Windows/TestPlayer.h"

namespace Game::LiveOps::EndlessTreasure {
namespace {

using namespace std::chrono;
using Configuration::EndlessTreasureConfig;
using Services::Rewards::RewardType;

// Two chains of steps that alternate every week. The first step of the first chain must be skipped, because its reward
// is 0 hints.
EndlessTreasureConfig SmallConfig() {
    const auto step = [](const char* type, int32_t tokens, std::vector<GameRewardEntry> rewards, const char* product = "") {
        return TreasureAwardConfig{type, product, tokens, std::move(rewards)};
    };
    return {
        .minLevel = 20,
        .schedule = {{"BiWeekly", {"sat", "10:00"}, 172800}},
        .events = {{.id = "first",
                    .eventScreenType = "type1",
                    .resourceEnable = true,
                    .resourceAwards = {{2, {{RewardType::Joker, 3}}}, {3, {{RewardType::Joker, 1}, {RewardType::Coins, 7}}}},
                    .treasureAwards = {step("free", 9, {{RewardType::Hint, 0}}),
                                       step("free", 1, {{RewardType::Hint, 1}, {RewardType::Hint, 5}}),
                                       step("paid", 3, {{RewardType::Undo, 2}}, "treasure01"),
                                       step("free", -4, {{RewardType::Hint, 2}})}},
                   {.id = "second",
                    .eventScreenType = "TYPE2",
                    .treasureAwards = {step("free", 1, {{RewardType::Hint, 1}}),
                                       step("paid", 0, {{RewardType::Undo, 9}}, "treasure02")}}}};
}

struct Finder : TestPlayer {
    Finder()
        : TestPlayer([](Engine::Container& container) {
              container
                  .Single<Services::Time::TestServerTime>([](Engine::Container& c) {
                      return std::make_unique<Services::Time::TestServerTime>(c.Get<Engine::Frame>());
                  })
                  .As<Services::Time::IServerTimeProvider>();
          }) {
        clock.SetUtcNow(sys_days(January / 10 / 2026) + hours(10));
        Get<Configuration::GameplayRemoteConfigs>().endlessTreasureConfig = SmallConfig();
        Save().userProgress.currentLevel = 30;
        const Configuration::LiveOpsConfig config{{{.id = "treasure_event", .enable = true, .autoEnableOnBoot = true}}};
        Get<Services::LiveOps::LiveOpsService>().BootAsync(config, {&Treasure()}).Take();
        Treasure().OnMainScreenEntered();
    }
    bool Claim() {
        auto claiming = Treasure().TryClaimCurrentStepAsync("main");
        Wait(1);
        return claiming.Take();
    }
    bool Order(const char* product) {
        const std::string id = std::string("com.velmoragames.quillbrook.") + product;
        return Get<EndlessTreasureRewardProcessor>().GiveReward(id, "endless_treasure", false);
    }
    void NextWeek() {
        clock.SetUtcNow(clock.UtcNow() + weeks(1));
        Treasure().OnMainScreenEntered();
    }
    Saves::UserData& Save() { return Get<Saves::UserDataService>().Data(); }
    EndlessTreasureService& Treasure() { return Get<EndlessTreasureService>(); }
};

TEST(EndlessTreasureTest, EachStepOpensTheNextAndFillsTheBar) {
    Finder player;
    const auto before = player.Save().userProgress;
    const auto& now = player.Save().userProgress;
    ASSERT_TRUE(player.Treasure().IsRunning());
    EXPECT_EQ(player.Treasure().GetPopupState().allSteps.size(), 3);

    EXPECT_TRUE(player.Claim());
    EXPECT_EQ(now.boosterHintCount, before.boosterHintCount + 1) << "only the first reward of each type is given";
    EXPECT_FALSE(player.Treasure().TryClaimCurrentMilestoneReward("main"));
    EXPECT_TRUE(player.Order("treasure01"));
    EXPECT_EQ(now.boosterUndoCount, before.boosterUndoCount + 2);
    auto state = player.Treasure().GetPopupState();
    EXPECT_EQ(state.currentStepIndex, 2);
    EXPECT_EQ(state.resourceProgress, 4);
    EXPECT_TRUE(state.hasPendingResourceReward);
    EXPECT_EQ(state.VisibleSteps().size(), 1);

    EXPECT_TRUE(player.Treasure().TryClaimCurrentMilestoneReward("main"));
    EXPECT_FALSE(player.Treasure().TryClaimCurrentMilestoneReward("main"));
    EXPECT_EQ(player.Treasure().GetPopupState().resourceProgress, 0) << "progress beyond the target is lost";
    EXPECT_TRUE(player.Claim());
    EXPECT_TRUE(player.Treasure().GetPopupState().isCompleted);
    EXPECT_FALSE(player.Claim());
    EXPECT_FALSE(player.Treasure().IsRunning());
    player.Treasure().OnMainScreenEntered();
    EXPECT_FALSE(player.Treasure().IsRunning()) << "the event runs once a week";
    player.NextWeek();
    EXPECT_EQ(player.Treasure().GetPopupState().allSteps.size(), 2) << "the second chain";
    EXPECT_EQ(player.Treasure().GetPopupState().visibleStepCount, 6);
    EXPECT_THAT(player.Problems(), testing::IsEmpty());
}

TEST(EndlessTreasureTest, AGiftThatANewConfigurationRemovesIsNoLongerOffered) {
    Finder player;
    EXPECT_TRUE(player.Claim());
    EXPECT_TRUE(player.Order("treasure01"));
    ASSERT_TRUE(player.Treasure().GetPopupState().hasPendingResourceReward);
    player.Get<Configuration::GameplayRemoteConfigs>().endlessTreasureConfig.events[0].resourceAwards.clear();
    EXPECT_FALSE(player.Treasure().TryClaimCurrentMilestoneReward("main"));
    EXPECT_FALSE(player.Treasure().GetPopupState().hasPendingResourceReward);
}

TEST(EndlessTreasureTest, AnEndedEventContinuesIfTheConfigurationExtendsIt) {
    Finder player;
    EXPECT_TRUE(player.Claim());
    player.clock.SetUtcNow(player.clock.UtcNow() + days(3));
    player.Treasure().OnMainScreenEntered();
    EXPECT_FALSE(player.Treasure().TakesPart());
    player.Get<Configuration::GameplayRemoteConfigs>().endlessTreasureConfig.schedule[0].durationSeconds = 4 * 86400;
    player.Treasure().OnMainScreenEntered();
    EXPECT_TRUE(player.Treasure().IsRunning());
    EXPECT_EQ(player.Treasure().GetPopupState().currentStepIndex, 1);
}

TEST(EndlessTreasureTest, DoubleTapsGiveEachRewardOnce) {
    Finder player;
    player.Get<Configuration::GameplayRemoteConfigs>().endlessTreasureConfig.events[0].treasureAwards[2].type = "free";
    const auto before = player.Save().userProgress;
    const auto& now = player.Save().userProgress;
    player.Open(GameWindowsNames::EndlessTreasurePopup, EndlessTreasurePopupPayload{.placement = "widget"});
    const auto claim = [&] {
        auto& button = player.Find("Steps").Children()[0]->Find("**/Claim")->IsActive()
                           ? *player.Find("Steps").Children()[0]
                           : *player.Find("Steps").Children()[1];
        player.Tap(*button.Find("**/Claim"));
        player.Tap(*button.Find("**/Claim"));
    };
    claim();
    EXPECT_EQ(now.boosterHintCount, before.boosterHintCount + 1);
    player.Wait(4);
    claim();
    EXPECT_EQ(now.boosterUndoCount, before.boosterUndoCount + 2);
    player.Wait(8);
    ASSERT_TRUE(player.IsOpen(GameWindowsNames::EndlessTreasureGiftPopup));
    EXPECT_EQ(now.boosterWildJokerCount, before.boosterWildJokerCount);
    player.Press("Screen");
    player.Press("Screen");
    EXPECT_EQ(now.boosterWildJokerCount, before.boosterWildJokerCount + 3);
    player.Wait(3);
    EXPECT_FALSE(player.IsOpen(GameWindowsNames::EndlessTreasureGiftPopup));

    claim();
    const auto closing = player.Get<Velmora::Windows::StateWindows>().CloseAllAsync();
    player.Wait(2);
    EXPECT_FALSE(player.IsOpen(GameWindowsNames::EndlessTreasurePopup));
    EXPECT_EQ(now.boosterHintCount, before.boosterHintCount + 3);
    EXPECT_FALSE(player.Treasure().TakesPart());
    EXPECT_THAT(player.Problems(), testing::IsEmpty());
}

TEST(EndlessTreasureTest, TheTimeIsReplacedWhenALateOrderWasForTheLastGift) {
    Finder player;
    player.Get<Configuration::GameplayRemoteConfigs>().endlessTreasureConfig.events[0].treasureAwards.pop_back();
    EXPECT_TRUE(player.Claim());
    player.Open(GameWindowsNames::EndlessTreasurePopup, EndlessTreasurePopupPayload{.placement = "widget"});
    EXPECT_TRUE(player.Order("treasure01"));
    player.Wait(4);
    ASSERT_TRUE(player.IsOpen(GameWindowsNames::EndlessTreasureGiftPopup)) << "the order has filled the bar";
    player.Press("Screen");
    player.Press("Screen");
    player.Wait(5);
    EXPECT_FALSE(player.IsOpen(GameWindowsNames::EndlessTreasureGiftPopup));
    EXPECT_EQ(player.Find("Time").GetInChildren<Engine::Label>()->text, "Completed");
}

// The first order arrives a week after its purchase was started. The purchases of the other orders were started on
// another phone.
TEST(EndlessTreasureTest, ALateOrderGivesItsRewardsDuringAnyChain) {
    Finder player;
    const int32_t before = player.Save().userProgress.boosterUndoCount;
    player.Get<EndlessTreasureRewardProcessor>().OnPurchaseStarted("com.velmoragames.quillbrook.treasure01");
    player.NextWeek();
    player.Get<Configuration::GameplayRemoteConfigs>().endlessTreasureConfig.events[0].treasureAwards[2].rewards = {
        {RewardType::Undo, 1}};
    EXPECT_TRUE(player.Order("treasure01"));
    EXPECT_EQ(player.Save().userProgress.boosterUndoCount, before + 2) << "the rewards as shown at the purchase";
    EXPECT_TRUE(player.Order("treasure01"));
    EXPECT_EQ(player.Save().userProgress.boosterUndoCount, before + 3);
    EXPECT_TRUE(player.Order("treasure02"));
    EXPECT_EQ(player.Save().userProgress.boosterUndoCount, before + 12);
    EXPECT_EQ(player.Treasure().GetPopupState().currentStepIndex, 0) << "the order was not for this step";
    EXPECT_FALSE(player.Order("largecoinpack")) << "this product belongs to the shop, not to the event";
    EXPECT_THAT(player.Problems(), testing::IsEmpty());
}

TEST(EndlessTreasureTest, AnUnclaimedRewardOfAFullBarIsGivenWhenTheEventHasEnded) {
    Finder player;
    player.Claim();
    player.Order("treasure01");
    const int32_t jokers = player.Save().userProgress.boosterWildJokerCount;
    player.NextWeek();
    EXPECT_EQ(player.Save().userProgress.boosterWildJokerCount, jokers + 3);
    EXPECT_FALSE(player.Treasure().HasPendingMilestoneReward());
}

TEST(EndlessTreasureTest, EventsKeepTheirUtcHourIfThePlayerTravels) {
    setenv("TZ", "Asia/Tokyo", 1);
    tzset();
    Finder player;  // it is 19:00 in Tokyo
    EXPECT_EQ(player.Treasure().GetPopupState().eventStartUtc, sys_days(January / 10 / 2026) + hours(1));
    setenv("TZ", "America/Los_Angeles", 1);
    tzset();
    player.NextWeek();
    EXPECT_EQ(player.Treasure().GetPopupState().eventStartUtc, sys_days(January / 17 / 2026) + hours(1));
    unsetenv("TZ");
    tzset();
}

TEST(EndlessTreasureTest, AReminderIsPlannedForTheMiddleOfAnEvent) {
    Finder player;
    auto& reminders = player.Get<EndlessTreasureLocalNotifications>();
    const auto plans = reminders.BuildPlans();
    ASSERT_EQ(plans.size(), 1);
    EXPECT_EQ(plans[0].intervalSeconds, 86400);
    EXPECT_EQ(reminders.BuildPlans().size(), 1) << "a second call also returns the reminder";
}

TEST(EndlessTreasureTest, TheStageNumberInAnalyticsStartsAgainWithEachBar) {
    Finder player;
    auto& phase = player.Get<EndlessTreasurePhaseState>();
    phase.BeginStage(0, 0);
    phase.BeginStage(1, 0);
    player.clock.SetUtcNow(player.clock.UtcNow() + seconds(12));
    EXPECT_EQ(phase.SecondsOnStage(), 12);
    EXPECT_EQ(player.Treasure().BuildItemContentId(nullptr),
              R"({"endless_treasure_id":"endless_treasure_20260110","stage_num":2,"stage_id":"free","phase_num":1})");
    phase.BeginStage(2, 1);
    EXPECT_EQ(phase.StageNum(), 1);
    EXPECT_EQ(phase.PhaseNum(), 2);
}

}
}
