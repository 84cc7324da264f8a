#include <gtest/gtest.h>

#include "Game/Notices/HouseAd.h"
#include "Game/Services/Foundation/Configuration/Sections/GameplayRemoteConfigs.h"
#include "Game/Services/Trade/Ads/AdsBreakService.h"
#include "Game/Services/Trade/Ads/InstantAds.h"
#include "Tests/Game/Windows/TestPlayer.h"

namespace Game::Services::Ads {
namespace {

using Core::Levels::LevelDifficulty;

struct CalmBoard : IAdsBreakDelay {
    Engine::Task<> WaitBeforeAdBreak() override { co_return; }
};

struct AdBreakTest : testing::Test {
    AdBreakTest() {
        configs.featureFlags = {};
        configs.adsBreakConfigs = {.enable = true, .minLevel = 12, .timeOutSec = 60, .triggerRestartStock = true};
    }

    // Tries to show an ad break. Returns "shown", the reported reason why it was not shown, or "" if no reason was
    // reported.
    std::string Try(AdBreakTriggerType trigger, LevelDifficulty difficulty = LevelDifficulty::Easy, int32_t movesLeft = 50) {
        AdBreakPayload payload{{.placement = "in_game", .levelOrder = levelOrder}};
        payload.levelRemainingStepsPercent = movesLeft;
        payload.levelDifficulty = difficulty;
        ads.failed.clear();
        auto adBreak = breaks.TryShowAdBreak(trigger, payload);
        player.Wait(2);
        if (adBreak.Take()) return "shown";
        return ads.failed.empty() ? "" : ads.failed.front();
    }

    TestPlayer player{[](Engine::Container& container) { Register<CalmBoard, IAdsBreakDelay>(container); }};
    Configuration::GameplayRemoteConfigs& configs = player.Get<Configuration::GameplayRemoteConfigs>();
    InstantAds& ads = player.Get<InstantAds>();
    IAdsBreakService& breaks = player.Get<IAdsBreakService>();
    int32_t levelOrder = 12;
};

TEST_F(AdBreakTest, AnAdBreakIsShownOnlyIfAllRulesAllowIt) {
    using enum AdBreakTriggerType;
    auto& config = configs.adsBreakConfigs;
    EXPECT_EQ(Try(MovesMade), "");
    config.minRemainingStepsPercent = 30;
    EXPECT_EQ(Try(RestoreStock, LevelDifficulty::Easy, 25), "min_steps_left_adbreak");
    config.minLevel = 13;
    EXPECT_EQ(Try(RestoreStock), "min_condition_adbreak");
    config.minLevel = 12;
    ads.isReady = false;
    EXPECT_EQ(Try(RestoreStock), "");
    ads.isReady = true;
    EXPECT_EQ(Try(RestoreStock, LevelDifficulty::Easy, 30), "shown");
    EXPECT_EQ(Try(RestoreStock), "cooldown_adbreak");
    player.clock.Advance(60);
    EXPECT_EQ(Try(RestoreStock), "shown");
    config.enable = false;
    EXPECT_EQ(Try(RestoreStock), "");
}

TEST_F(AdBreakTest, TheNumberOfAdBreaksInALevelIsLimited) {
    using enum AdBreakTriggerType;
    configs.adsBreakConfigs.timeOutSec = 0;
    configs.adsBreakConfigs.adsLevelDifficulties = {{static_cast<int32_t>(LevelDifficulty::Easy), 1}};
    // An ad that could not be shown also counts towards the limit.
    ads.isWatched = false;
    EXPECT_EQ(Try(RestoreStock), "");
    ads.isWatched = true;
    EXPECT_EQ(Try(RestoreStock), "max_inter_limit_adbreak");
    EXPECT_EQ(Try(RestoreStock, LevelDifficulty::SuperHard), "shown");
    breaks.ResetCurrentLevelIntersCount();
    EXPECT_EQ(Try(RestoreStock), "shown");
    ++levelOrder;
    EXPECT_EQ(Try(RestoreStock), "shown");
}

TEST_F(AdBreakTest, AnAnnouncementStaysOpenUntilTheAdBreakEndsOrThePlayerLeavesTheLevel) {
    auto adBreak = breaks.TryShowAdBreak(AdBreakTriggerType::RestoreStock, {});
    player.Wait(0.3);
    EXPECT_TRUE(breaks.InProgress());
    EXPECT_TRUE(player.IsOpen(Windows::GameWindowsNames::AdBreak));
    EXPECT_EQ(Try(AdBreakTriggerType::RestoreStock), "");
    EXPECT_TRUE(adBreak.Take());
    EXPECT_FALSE(player.IsOpen(Windows::GameWindowsNames::AdBreak) || breaks.InProgress());
    // When the player leaves the level, the task of the ad break is destroyed. This also closes the announcement.
    configs.adsBreakConfigs.timeOutSec = 0;
    {
        auto left = breaks.TryShowAdBreak(AdBreakTriggerType::RestoreStock, {});
        player.Wait(0.2);
    }
    player.Wait(1);
    EXPECT_FALSE(player.IsOpen(Windows::GameWindowsNames::AdBreak) || breaks.InProgress());
}

TEST(HouseAdTest, OnlyAnAdWatchedToTheEndEarnsTheReward) {
    TestPlayer player;
    auto& house = player.Get<Notices::HouseAds>();
    auto left = house.ShowAsync(true);
    player.Wait(2);
    player.Press("Close");
    ASSERT_TRUE(left.IsDone());
    EXPECT_FALSE(left.Take());

    auto watched = house.ShowAsync(true);
    player.Wait(7);
    EXPECT_FALSE(watched.IsDone());
    player.Press("Close");
    EXPECT_TRUE(watched.Take());

    // An ad without a reward closes by itself.
    auto unasked = house.ShowAsync(false);
    player.Wait(7);
    EXPECT_TRUE(unasked.IsDone());
    EXPECT_EQ(player.Problems(), std::vector<std::string>());
}

}
}
