#include <gtest/gtest.h>

#include "Game/Services/Foundation/Configuration/Sections/GameplayRemoteConfigs.h"
#include "Game/Services/Foundation/Saves/Records/UserData.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Player/Lives/InfiniteLivesModule.h"
#include "Game/Services/Player/Lives/LivesService.h"
#include "Game/Testers/Catalogues/LivesCheatService.h"
#include "Tests/Game/Windows/TestPlayer.h"

namespace Game::Testers {
namespace {

TEST(LivesCheatTest, CheatsCanSetTheLivesAndTheirTimers) {
    TestPlayer player;
    player.Get<Services::Configuration::LivesConfig>() = {.enable = true, .maxAmount = 5, .lifeRestoreSec = 1800};
    const auto& lives = player.Get<Services::Lives::ILivesService>();
    const auto untilNextLife = [&player] {
        return static_cast<int64_t>(player.Get<Services::Lives::ILimitLifeTimeLeftProvider>().SecondsUntilRestoreNextLife());
    };
    LivesCheatService cheats(player.stage->Services());
    cheats.FillLives();
    cheats.SubtractLives(9);
    EXPECT_EQ(lives.CurrentLives(), 0);
    EXPECT_EQ(untilNextLife(), 1800);
    cheats.AddTimerMinutes(2.5f);
    EXPECT_EQ(untilNextLife(), 150);
    cheats.SubtractTimerMinutes(1);
    player.Wait(0.1);
    EXPECT_EQ(lives.CurrentLives(), 1);
    cheats.FillLives();
    EXPECT_EQ(lives.CurrentLives(), 5);
    EXPECT_EQ(untilNextLife(), 0);
    cheats.AddInfiniteLivesMinutes(2);
    cheats.SubtractInfiniteLivesMinutes(1);
    EXPECT_EQ(player.Get<Services::Lives::InfiniteLivesModule>().SecondsUntilEnd(), 60);
    cheats.EndInfiniteLives();
    EXPECT_FALSE(lives.HasInfinityLives());
    cheats.SetPurchasesByAdsInDay(-3);
    EXPECT_EQ(player.Get<Services::Saves::UserDataService>().Data().livesData.purchasesByAdsInDay, 0);
}

}
}
