#include "Game/Services/Foundation/Configuration/Sections/Application.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Player/Lives/LivesInstaller.h"
#include "Game/Services/Player/Lives/LivesService.h"
#include "Game/Services/Trade/Ads/InstantAds.h"
#include "Tests/Game/Services/Player/Economy/PlayerParts.h"

namespace Game::Services::Lives {
namespace {

constexpr int64_t Day = 24 * 60 * 60;

struct LivesPlayer : PlayerParts {
    explicit LivesPlayer(const std::filesystem::path& folder) : PlayerParts(folder) {
        configs.livesConfig = {.enable = true,
                               .maxAmount = 5,
                               .lifeRestoreSec = 1800,
                               .canRestoreLivesByCurrency = true,
                               .currencyCost = 200,
                               .currencyCostCoefficient = 1.5f,
                               .maxCurrencyCostMultiplyAmount = 2,
                               .canRestoreLivesByAds = true,
                               .adsLimitEnable = true,
                               .adsLimitInDay = 2};
        configs.featureFlags = {};  // without AdaptiveAds, the limits are the same in every level
        onRequest = requests.NotificationRescheduleRequested.Subscribe([this] { ++plannings; });
    }

    ILivesService& Install() {
        container.Instance(timers);
        container.Instance(layers);
        container.Instance(requests);
        InstallLives(container);
        return Get<ILivesService>();
    }
    void StartAt(int64_t time) {
        clock.SetUtcNow(Time::FromUnixSeconds(time));
        Start();
        Get<InfiniteLivesAwardService>().FlushPending();
        Get<LivesService>().Initialize();
        Get<InfiniteLivesAwardService>().BeginListening();
    }
    int64_t Now() { return Get<LivesClock>().Now(); }
    // A negative number sets the phone's clock back.
    void StayAway(int64_t seconds) {
        if (seconds > 0) {
            clock.Advance(static_cast<double>(seconds));
        } else {
            clock.SetUtcNow(clock.UtcNow() + std::chrono::seconds(seconds));
        }
        windowEvent.Fire(Engine::Drawing::FocusEvent{true});
        frame.Run(0);
    }
    int32_t Left() { return lives.CurrentLives(); }
    int64_t Next() { return static_cast<int64_t>(Get<ILimitLifeTimeLeftProvider>().SecondsUntilRestoreNextLife()); }
    std::string Plan() {
        const auto plans = Get<LivesFullNotificationDataProvider>().BuildPlans();
        return plans.empty() ? "none" : std::to_string(plans[0].intervalSeconds);
    }

    Time::TimerHandler timers{frame, serverTime, events};
    Velmora::Layers::LayerCommunicatorService layers;
    Notifications::NotificationRequests requests;
    Engine::Subscription onRequest;
    int plannings = 0;
    ILivesService& lives = Install();
    Saves::LivesData& saved = Data().livesData;
};

constexpr int64_t Monday = 1767571200 + 10 * 60 * 60;  // 5 January 2026, 10 o'clock

struct LivesTest : testing::Test, Storage::OwnFolder {
    LivesTest() { player->StartAt(Monday); }

    void Restart(int64_t secondsLater) {
        const int64_t now = player->Now();
        player->Wait(player->Get<Saves::UserDataService>().SavePlayerDataAsync());
        player.reset();
        player = std::make_unique<LivesPlayer>(folder.Path());
        player->StartAt(now + secondsLater);
    }

    std::unique_ptr<LivesPlayer> player = std::make_unique<LivesPlayer>(folder.Path());
};

TEST_F(LivesTest, LivesAreRestoredWhileTheGameIsClosedOrInTheBackground) {
    struct Case {
        const char* story;
        int32_t lives;
        int64_t waited, away;
        int32_t livesThen;
        int64_t next;
    };
    const Case cases[] = {
        {"not long enough", 2, 0, 1799, 2, 1},
        {"exactly the time for one life", 2, 0, 1800, 3, 1800},
        {"the remaining time counts for the next life", 3, 0, 2500, 4, 1100},
        {"not more than the maximum", 2, 600, 7200, 5, 0},
        {"a clock that was set back", 2, 0, -300, 2, 1800},
        {"a clock that was set back by more than a year", 2, 0, -400 * Day, 2, 1800},
    };
    for (const auto& [story, lives, waited, away, livesThen, next] : cases) {
        SCOPED_TRACE(story);
        for (const bool isRestarted : {false, true}) {
            player->saved.currentLives = lives;
            player->saved.startRestoreTime = player->Now() - waited;
            if (isRestarted) {
                Restart(away);
            } else {
                player->StayAway(away);
            }
            EXPECT_EQ(player->Left(), livesThen);
            EXPECT_EQ(player->Next(), next);
            player->clock.SetUtcNow(Time::FromUnixSeconds(Monday));
        }
    }
}

TEST_F(LivesTest, SettingTheClockBackWhileOfflineGivesNoLives) {
    EXPECT_TRUE(player->lives.TrySpendLife());
    EXPECT_TRUE(player->lives.TrySpendLife());
    player->serverTime.isSynced = false;
    player->StayAway(-10 * 60 * 60);
    player->serverTime.isSynced = true;
    // The clock is right again. In fact, only a minute has passed.
    player->StayAway(10 * 60 * 60 + 60);
    EXPECT_EQ(player->Left(), 3);
    EXPECT_EQ(player->Next(), 1740);
}

TEST_F(LivesTest, TheTimersOfLivesContinueWhileTheDeviceSleepsWithTheGameOpen) {
    for (int i = 0; i < 4; ++i) EXPECT_TRUE(player->lives.TrySpendLife());
    player->clock.SetUtcNow(player->clock.UtcNow() + std::chrono::seconds(4000));
    player->RunFor(2);
    EXPECT_EQ(player->Left(), 3);
    EXPECT_NEAR(static_cast<double>(player->Next()), 3 * 1800 - 4002, 1);
    player->lives.AddInfiniteLivesFor(600);
    player->clock.SetUtcNow(player->clock.UtcNow() + std::chrono::seconds(4000));
    player->RunFor(2);
    EXPECT_EQ(player->Left(), 5);
    EXPECT_EQ(player->saved.infiniteLivesFinishTime, 0);
}

TEST_F(LivesTest, SpentLivesAreRestoredOneAfterAnother) {
    int restored = 0;
    const auto onRestored = player->lives.OnLifeRestored.Subscribe([&] { ++restored; });
    EXPECT_EQ(player->Plan(), "none");
    EXPECT_TRUE(player->lives.TrySpendLife());
    player->RunFor(1000);
    EXPECT_TRUE(player->lives.TrySpendLife());
    EXPECT_EQ(player->Next(), 800) << "spending a second life does not restart the timer";
    EXPECT_EQ(player->Plan(), "2600");
    player->RunFor(800);
    EXPECT_EQ(player->Left(), 4);
    EXPECT_EQ(player->Next(), 1800);
    player->RunFor(1800);
    EXPECT_EQ(player->Left(), 5);
    EXPECT_EQ(player->Next(), 0);
    EXPECT_EQ(restored, 2);
    EXPECT_EQ(player->plannings, 4) << "each change reschedules the reminder";

    for (int i = 0; i < 5; ++i) EXPECT_TRUE(player->lives.TrySpendLife());
    EXPECT_FALSE(player->lives.TrySpendLife());
    EXPECT_FALSE(player->lives.HasAtLeastOneLife());
}

TEST_F(LivesTest, TheConfigurationDecidesWhetherLivesAreUsedAndRestored) {
    auto& config = player->configs.livesConfig;
    config.lifeRestoreSec = 0;
    player->lives.TrySpendLife();
    player->StayAway(Day);
    EXPECT_EQ(player->Left(), 4) << "lives are not restored with time";
    EXPECT_EQ(player->Plan(), "none");

    player->saved.isInited = false;
    config.minLevel = 5;
    player->Data().userProgress.currentLevel = 4;
    EXPECT_FALSE(player->lives.IsEnable());
    Restart(0);
    EXPECT_EQ(player->Left(), 5) << "a player without saved lives starts with all of them";

    player->configs.livesConfig.minLevel = 5;
    player->Data().userProgress.currentLevel = 5;
    player->Get<LivesService>().OnLevelValueChanged();
    player->Data().userProgress.currentLevel = 0;
    EXPECT_TRUE(player->lives.IsEnable()) << "once enabled, lives stay enabled below the minimum level";
    EXPECT_FALSE(player->Get<LivesService>().IsAvailable()) << "the tutorial does not show lives";
    player->configs.livesConfig.maxAmount = 0;
    player->StayAway(Day);
    EXPECT_FALSE(player->lives.IsEnable()) << "nobody could play";
    EXPECT_EQ(player->Left(), 5) << "the lives are kept until the configuration is corrected";
    player->configs.livesConfig.maxAmount = 5;
    player->configs.livesConfig.enable = false;
    EXPECT_FALSE(player->lives.IsEnable());
}

TEST_F(LivesTest, PurchasesRaiseThePriceOfALifeUntilMidnight) {
    struct Case {
        int32_t cost;
        float coefficient;
        int32_t atMost;
        std::vector<int32_t> prices;
    };
    const Case cases[] = {
        {900, 1.25f, 3, {900, 1120, 1400, 1750, 1750}},
        {100, 1.5f, 4, {100, 150, 220, 330, 500, 500}},
        {15, 1.5f, 5, {10, 20, 30, 50, 70, 110}},
        {5, 1.5f, 5, {5, 8, 10, 10, 20, 30}},
    };
    for (const auto& [cost, coefficient, atMost, prices] : cases) {
        for (size_t i = 0; i < prices.size(); ++i) {
            EXPECT_EQ(GetLifePurchaseCost(cost, static_cast<int32_t>(i), atMost, coefficient), prices[i]);
        }
    }

    player->CoinsInSave() = 600;
    EXPECT_FALSE(player->lives.TryPurchaseLife(false)) << "the player has all lives";
    player->saved.currentLives = 1;
    EXPECT_TRUE(player->lives.TryPurchaseLife(true));
    EXPECT_EQ(player->analytics.lines.back(), "-200 coins =400 add_life in_game");
    EXPECT_TRUE(player->lives.TryPurchaseLife(false));
    EXPECT_FALSE(player->lives.TryPurchaseLife(false)) << "the player cannot pay 450 coins";
    EXPECT_EQ(player->Left(), 3);
    EXPECT_EQ(player->CoinsInSave(), 100);
    player->RunFor(14 * 60 * 60);
    EXPECT_EQ(player->lives.GetPurchaseByCurrencyPrice(), 200);
}

TEST_F(LivesTest, AdsGiveLivesUpToADailyLimit) {
    auto& ads = player->Get<Ads::InstantAds>();
    const auto take = [&] { return player->Wait(player->lives.TakeLifeByAdsAsync()); };
    EXPECT_FALSE(take()) << "the player has all lives";
    player->saved.currentLives = 0;
    ads.isWatched = false;
    EXPECT_FALSE(take());
    EXPECT_EQ(player->lives.AdsLeftInDayAmount(), 2);
    ads.isWatched = true;
    EXPECT_TRUE(take());
    EXPECT_TRUE(take());
    EXPECT_FALSE(take());
    EXPECT_EQ(player->Left(), 2);
    EXPECT_EQ(ads.shown.size(), 3u);

    // Midnight passes while the game is closed, and then while it is in the background.
    Restart(14 * 60 * 60);
    EXPECT_EQ(player->lives.AdsLeftInDayAmount(), 2);
    player->saved.purchasesByAdsInDay = 2;
    player->StayAway(Day);
    EXPECT_EQ(player->lives.AdsLeftInDayAmount(), 2);

    // Midnight passes while the game is open. The ads are available again on time, although the game was in the
    // background earlier that day.
    player->StayAway(6 * 60 * 60);
    player->saved.purchasesByAdsInDay = 2;
    player->RunFor(17 * 60 * 60);
    EXPECT_EQ(player->lives.AdsLeftInDayAmount(), 0);
    player->RunFor(60 * 60 + 1);
    EXPECT_EQ(player->lives.AdsLeftInDayAmount(), 2);
}

TEST_F(LivesTest, InfiniteLivesCanBeExtendedAndAreNotSpent) {
    int ended = 0;
    const auto onEnded = player->lives.OnInfiniteLivesFinished.Subscribe([&] { ++ended; });
    player->lives.TrySpendLife();
    auto& rewards = player->Get<Rewards::IRewardService>();
    rewards.Give({Rewards::RewardType::InfiniteLives, 3600}, {.source = "gift", .placement = "main"});
    EXPECT_EQ(player->analytics.lines.back(), "+3600 infinite_lives =3600 gift main");
    EXPECT_EQ(player->Plan(), "none") << "all lives are restored before the infinite lives end";
    player->RunFor(600);
    rewards.Give({Rewards::RewardType::InfiniteLives, 3600}, {.source = "gift", .deferCoins = true});
    EXPECT_EQ(player->Get<InfiniteLivesModule>().SecondsUntilEnd(), 3000) << "the second reward is still flying";
    player->windowEvent.Fire(Engine::Drawing::PauseEvent{true});
    EXPECT_EQ(player->Get<InfiniteLivesModule>().SecondsUntilEnd(), 6600);
    EXPECT_TRUE(player->lives.TrySpendLife());
    EXPECT_EQ(player->Left(), 4);

    rewards.Give({Rewards::RewardType::InfiniteLives, 100}, {.deferCoins = true});
    Restart(0);
    EXPECT_EQ(player->Get<InfiniteLivesModule>().SecondsUntilEnd(), 6700);
    const auto onEndedNow = player->lives.OnInfiniteLivesFinished.Subscribe([&] { ++ended; });
    player->StayAway(4000);
    EXPECT_EQ(player->Get<InfiniteLivesModule>().SecondsUntilEnd(), 2700);
    player->StayAway(3000);
    EXPECT_EQ(ended, 1);
    EXPECT_FALSE(player->lives.HasInfinityLives());
    player->lives.AddInfiniteLivesFor(10);
    player->RunFor(10);
    EXPECT_EQ(ended, 2);
    EXPECT_EQ(player->saved.infiniteLivesFinishTime, 0);
}

TEST_F(LivesTest, AnalyticsEventsContainTheNumberOfLives) {
    LivesAnalyticsParamsContributor contributor(player->container);
    const auto level = [&] {
        Analytics::EventParams event("g_start_level");
        contributor.Contribute(event, Analytics::LevelAnalyticsEventContext{});
        return event.Find("lives_amount")->ToText() + " " + event.Find("lives_state")->ToText();
    };
    player->lives.TrySpendLife();
    EXPECT_EQ(level(), "4 normal");
    player->lives.AddInfiniteLivesFor(60);
    EXPECT_EQ(level(), "4 unlimited");
    player->configs.livesConfig.enable = false;
    EXPECT_EQ(level(), "0 disabled");

    Analytics::EventParams window("g_popup_show", {{"screen_name", "need_more_lives"}});
    contributor.Contribute(window, Analytics::GameplayScreenAnalyticsEventContext{});
    EXPECT_EQ(window.Find("context")->ToText(), R"({"lives_amount":4})");
}

}
}
