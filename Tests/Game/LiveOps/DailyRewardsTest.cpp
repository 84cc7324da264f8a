#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Game/LiveOps/DailyRewards/DailyRewardsLocalNotifications.h"
#include "Game/LiveOps/DailyRewards/DailyRewardsWidget.h"
#include "Game/Services/Foundation/Configuration/Sections/GameplayRemoteConfigs.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/Saves/Records/UserData.h"
#include "Game/Services/Interface/Widgets/WidgetStateWatcher.h"
#include "Game/Services/Interface/Windows/Window.h"
#include "Tests/Game/Services/Foundation/Time/TestServerTime.h"
#include "Tests/Game/Windows/TestPlayer.h"

namespace Game::LiveOps::DailyRewards {
namespace {

using namespace std::chrono_literals;
using Services::Rewards::RewardType;

// Two weeks of one hint a day, and gifts after 2 and 5 days.
DailyRewardsConfig SmallConfig() {
    DailyRewardsConfig config{.enableMonthlyRewards = true, .minLevel = 10};
    config.rewardsByWeek.resize(2);
    for (auto& week : config.rewardsByWeek) week.rewardsByDay.resize(7, {{{RewardType::Hint, 1}}});
    config.monthlyRewards = {{2, {{RewardType::Coins, 500}}}, {5, {{RewardType::Joker, 1}}}};
    return config;
}

TEST(DailyRewardsTest, EachDayOfTheCalendarGivesOneReward) {
    struct Case {
        const char* what;
        RewardDate last;
        RewardDate today;
        bool isAvailable;
    };
    for (const Case& day : {Case{"none yet", {0, -1}, {2026, 5}, true},
                            {"the same day", {2026, 5}, {2026, 5}, false},
                            {"the next day", {2026, 5}, {2026, 6}, true},
                            {"after New Year", {2025, 365}, {2026, 1}, true},
                            {"a clock set back", {2026, 5}, {2026, 4}, false},
                            {"a clock set back over New Year", {2026, 1}, {2025, 365}, false},
                            {"an old save without a year, another day", {0, 300}, {2026, 10}, true},
                            {"an old save without a year, today", {0, 10}, {2026, 10}, false}}) {
        const DailyRewardsData data{.lastReceivedRewardDayOfYear = day.last.dayOfYear,
                                    .lastReceivedRewardYear = day.last.year};
        EXPECT_EQ(DailyRewardsState(data, SmallConfig(), day.today).HasAvailableDayReward(), day.isAvailable) << day.what;
    }
    EXPECT_FALSE(DailyRewardsState({}, SmallConfig(), std::nullopt).HasAvailableDayReward()) << "the time is not known";
}

TEST(DailyRewardsTest, SavedProgressIsAdaptedToAChangedConfiguration) {
    DailyRewardsData data{.lastReceivedRewardDayOfYear = 5,
                          .lastReceivedRewardIndex = 6,
                          .receivedRewardsCount = 9,
                          .lastReceivedGiftIndex = 3,
                          .actualRewardWeekIndex = 1,
                          .lastReceivedRewardYear = 2026};
    EXPECT_EQ(DailyRewardsState(data, SmallConfig(), RewardDate{2026, 5}).Data().actualRewardWeekIndex, 1);
    const DailyRewardsState next(data, SmallConfig(), RewardDate{2026, 6});
    EXPECT_EQ(next.Data().actualRewardWeekIndex, 0) << "after the last week comes the first";
    EXPECT_EQ(next.NextDay(), 0);
    EXPECT_EQ(next.Data().lastReceivedGiftIndex, -1) << "the configuration has fewer gifts now, so a new round begins";
    EXPECT_FALSE(next.UnclaimedGift());
    data.actualRewardWeekIndex = 8;
    EXPECT_EQ(DailyRewardsState(data, SmallConfig(), RewardDate{2026, 5}).Data().actualRewardWeekIndex, 0);
    DailyRewardsConfig senseless = SmallConfig();
    senseless.monthlyRewards = {{0, {}}};
    EXPECT_FALSE(DailyRewardsState({}, senseless, RewardDate{2026, 5}).UnclaimedGift()) << "a gift after 0 days is ignored";
}

struct CalendarPlayer : TestPlayer {
    explicit CalendarPlayer(int hour = 11)
        : TestPlayer([](Engine::Container& container) {
              container
                  .Single<Services::Time::TestServerTime>([](Engine::Container& c) {
                      return std::make_unique<Services::Time::TestServerTime>(c.Get<Engine::Frame>());
                  })
                  .As<Services::Time::IServerTimeProvider>();
          }) {
        clock.SetUtcNow(UtcTime(std::chrono::sys_days(std::chrono::January / 6 / 2026)) + std::chrono::hours(hour));
        Get<Configuration::GameplayRemoteConfigs>().dailyRewardsConfig = SmallConfig();
        const Configuration::LiveOpsConfig config{{{.id = "daily_rewards", .enable = true, .autoEnableOnBoot = true}}};
        Get<Services::LiveOps::LiveOpsService>().BootAsync(config, {&Days()}).Take();
        Get<DailyRewardsWidget>().RefreshWidget();
    }
    void NextDay() {
        clock.SetUtcNow(clock.UtcNow() + 24h);
        Wait(1.1);
    }
    void Open() {
        shown = Get<DailyRewardsService>().ShowDailyRewardsPopupAsync("widget");
        Wait(1);
    }
    const Saves::UserData& Save() { return Get<Saves::UserDataService>().Data(); }
    DailyRewardsService& Days() { return Get<DailyRewardsService>(); }
    bool Shines() {
        const auto* button = Get<Services::Widgets::WidgetStateWatcher>().TryGet("daily_rewards");
        return button && button->IsActive() && button->hasNotification;
    }
    Task<> shown;
};

TEST(DailyRewardsTest, ATapOnTodayGivesItsRewardAndThenTheGift) {
    CalendarPlayer player;
    const auto before = player.Save().userProgress;
    EXPECT_TRUE(player.Shines());
    player.Open();
    player.Tap(*player.Find("Week").Children()[1]);
    EXPECT_EQ(player.Save().userProgress.boosterHintCount, before.boosterHintCount) << "the second day is tomorrow";
    player.Tap(*player.Find("Week").Children()[0]);
    player.Tap(*player.Find("Week").Children()[0]);
    EXPECT_EQ(player.Save().userProgress.boosterHintCount, before.boosterHintCount + 1);
    EXPECT_FALSE(player.Shines());
    const auto sizeOfReward = [&](size_t day) {
        return player.Find("Week").Children()[day]->Find("Content/Rewards")->Children()[0]->Get<Engine::Area>()->size;
    };
    EXPECT_EQ(sizeOfReward(0), sizeOfReward(2)) << "a received day looks like the others";
    player.Wait(3);
    player.Press("Close");
    player.Wait(1);
    EXPECT_TRUE(player.shown.IsDone());

    // The second day also gives a gift. Its coins are added when they reach the counter.
    player.NextDay();
    EXPECT_TRUE(player.Shines()) << "a new day has begun";
    player.Open();
    player.Tap(*player.Find("Week").Children()[1]);
    player.Wait(6);
    ASSERT_TRUE(player.IsOpen(GameWindowsNames::DailyRewardsGiftPopup));
    EXPECT_EQ(player.Find("Rewards").Get<Engine::CanvasGroup>()->alpha, 1);
    EXPECT_EQ(player.Save().userProgress.coinsCount, before.coinsCount);
    EXPECT_EQ(player.Save().pendingCoinAwards.awards.size(), 1);
    player.Press("Screen");
    player.Wait(4);
    EXPECT_FALSE(player.IsOpen(GameWindowsNames::DailyRewardsGiftPopup));
    EXPECT_EQ(player.Save().userProgress.coinsCount, before.coinsCount + 500);
    player.Press("Close");
    EXPECT_FALSE(player.IsOpen(GameWindowsNames::DailyRewardsPopup));
    EXPECT_FALSE(player.Shines());
    EXPECT_THAT(player.Problems(), testing::IsEmpty());
}

// The calendar closes while the reward of the day is still flying. The popup with the gift then does not open.
TEST(DailyRewardsTest, AGiftIsGivenEvenIfThePlayerHasNotSeenIt) {
    CalendarPlayer player;
    EXPECT_TRUE(player.Days().TryReceiveDayReward(0));
    EXPECT_FALSE(player.Days().TryReceiveDayReward(1)) << "only one reward a day";
    player.NextDay();
    player.Open();
    player.Tap(*player.Find("Week").Children()[1]);
    player.Get<DailyRewardsPopupController>().TryClosePopupWithCompletion();
    player.Wait(2);
    EXPECT_TRUE(player.shown.IsDone());
    EXPECT_TRUE(player.Shines());
    const int32_t coins = player.Save().userProgress.coinsCount;
    EXPECT_FALSE(player.Days().CanShowPopup("main")) << "CanShowPopup gives the gift, and nothing is left to show";
    EXPECT_EQ(player.Save().userProgress.coinsCount, coins + 500);
    EXPECT_FALSE(player.Shines());
    EXPECT_THAT(player.Problems(), testing::IsEmpty());
}

TEST(DailyRewardsTest, ThePopupOpensByItselfOnceADay) {
    CalendarPlayer player;
    for (int day = 0; day < 2; ++day) {
        ASSERT_TRUE(player.Days().CanShowPopup("main"));
        player.shown = player.Days().TryShowDailyRewardsPopupAsync("main");
        player.Wait(1);
        player.Press("Close");
        player.Wait(1);
        EXPECT_FALSE(player.Days().CanShowPopup("main")) << "a closed popup does not open by itself again";
        EXPECT_TRUE(player.Days().CanShowPopup("widget"));
        EXPECT_TRUE(player.Shines());
        player.NextDay();
    }
}

TEST(DailyRewardsTest, RemindersArePlannedForTheNextThreeNoons) {
    for (const auto& [hour, first] : {std::pair(11, 1), std::pair(12, 24)}) {
        CalendarPlayer player(hour);
        player.clock.SetUtcNow(std::chrono::floor<std::chrono::hours>(player.clock.UtcNow()));
        const auto plans = player.Get<DailyRewardsLocalNotifications>().BuildPlans();
        ASSERT_EQ(plans.size(), 3);
        for (int i = 0; i < 3; ++i) EXPECT_EQ(plans[static_cast<size_t>(i)].intervalSeconds, (first + 24 * i) * 3600);
    }
}

}
}
