#include "Engine/Text/Texts.h"
#include "Game/Services/Foundation/Configuration/Sections/Gameplay.h"
#include "Game/Services/Trade/Ads/AdsBreakService.h"
#include "Game/Services/Trade/Ads/AdsFlowService.h"
#include "Game/Services/Trade/Ads/GameplayAdsServiceProvider.h"
#include "Game/Services/Trade/Ads/InstantAds.h"
#include "Game/Services/Trade/Ads/Policies/AdaptiveAdsPolicyService.h"
#include "Game/Services/Trade/Ads/Policies/PayerRvLimitPolicyService.h"
#include "Game/Services/Trade/Ads/Policies/PaywallService.h"
#include "Platform/Ads/MaxStandIn.h"
#include "Tests/Game/Services/Player/Economy/PlayerParts.h"

namespace Game::Services::Ads {
namespace {

using Configuration::LevelBucketRange;
using std::chrono::hours;
using std::chrono::seconds;
using Velmora::Analytics::AnalyticsType;

struct SlowAds : InstantAds {
    bool isSlow = false;
    Engine::TaskSource<bool> end;
    Engine::Task<bool> ShowInterstitialAsync(AdsShowPayload payload) override {
        shown.push_back(payload.placement);
        if (isSlow) co_return co_await end.Wait();
        co_return isWatched;
    }
};

struct FailureRecorder : Velmora::Analytics::IAnalyticsService {
    void SendEvent(const Analytics::EventParams& event, AnalyticsType) override {
        reasons.push_back(event.Find("fail_reason")->ToText());
    }
    std::string Take() {
        std::string all;
        for (const auto& reason : std::exchange(reasons, {})) all += (all.empty() ? "" : " ") + reason;
        return all;
    }
    std::vector<std::string> reasons;
};

struct AdRulesFixture : PlayerFixture {
    AdRulesFixture() {
        container.Instance(failures).As<Velmora::Analytics::IAnalyticsService>();
        container.Instance(texts);
        Register<AdsAnalytics>(container);
        Register<Velmora::Ads::BannerSuppressionService>(container);
        container.Instance(mediation).As<Platform::MaxSdk>();
        container.Single<Time::InactivityService>(
            [](Engine::Container& c) { return std::make_unique<Time::InactivityService>(c.Get<Engine::Frame>()); });
        container
            .Single<GameplayAdsServiceProvider>(
                [this](Engine::Container& c) { return std::make_unique<GameplayAdsServiceProvider>(c, networks); })
            .As<IAdsServiceProvider, IAdsAvailabilityService, IAdsFailureReporter>();
    }

    Engine::Texts texts;
    FailureRecorder failures;
    SlowAds networks;
    Platform::MaxStandIn mediation{frame};
};

struct AdRulesTest : AdRulesFixture {
    AdRulesTest() {
        SetFlag(Configuration::FeatureFlags::AdaptiveAds, false);
        configs.techAnalytics = {};
        configs.techAnalytics.isInterstitialFailedEnabled = configs.techAnalytics.isRewardedFailedEnabled = true;
        configs.adsConfig = {};
        Data().userProgress.currentLevel = 9;
        ads.Init();
    }

    void SetFlag(Configuration::FeatureFlagKey key, bool isOn) {
        for (auto& flag : configs.featureFlags.definitions) {
            if (flag.key == key.value) flag.enabled = isOn;
        }
    }
    std::string Ask(const std::string& placement) {
        auto show = ads.ShowInterstitialAsync({.placement = placement});
        return show.Take() ? "shown" : failures.Take();
    }
    void Later(int32_t time) { clock.SetUtcNow(clock.UtcNow() + seconds(time)); }

    GameplayAdsServiceProvider& ads = Get<GameplayAdsServiceProvider>();
};

TEST_F(AdRulesTest, AnInterstitialIsShownOnlyIfAllRulesAllowIt) {
    struct Case {
        const char* name;
        std::function<void()> setUp;
        const char* placement;
        const char* outcome;
    };
    auto& config = configs.adsConfig;
    const Case cases[] = {
        {"no rule forbids it", [] {}, "win", "shown"},
        {"ads are removed", [&] { Data().shopData.adsRemoved = true; }, "win", "ads_removed"},
        {"the level is too low", [&] { config.interStart = 11; }, "win", "min_condition"},
        {"the level is high enough", [&] { config.interStart = 10; }, "win", "shown"},
        {"cooldown after the start", [&] { config.interCooldown = 60; }, "win", "cooldown"},
        {"the cooldown is over", [&] { config.interCooldown = 60, Later(60); }, "win", "shown"},
        {"no cooldown for the welcome ad", [&] { config.interCooldown = 60; }, "Main", "shown"},
        {"cooldown of the welcome ad", [&] { config.interWelcomeCooldown = 60; }, "main", "welcome_cooldown"},
        {"no ad is loaded", [&] { networks.isReady = false; }, "win", "module_not_ready"},
        {"the show fails", [&] { networks.isWatched = false; }, "win", "no_fill"},
    };
    for (const Case& c : cases) {
        config = {};
        Data().shopData.adsRemoved = false;
        networks.isReady = networks.isWatched = true;
        Get<WelcomeAdTracker>() = {};
        ads.Init();
        c.setUp();
        EXPECT_EQ(Ask(c.placement), c.outcome) << c.name;
    }
}

TEST_F(AdRulesTest, OnlyTheFirstRequestOfTheMainScreenIsAWelcomeAd) {
    configs.adsConfig = {.interStart = 11, .interCooldown = 60};
    EXPECT_EQ(Ask("main"), "min_condition");
    configs.adsConfig.interStart = 0;
    EXPECT_EQ(Ask("main"), "cooldown");
}

TEST_F(AdRulesTest, EvenAFailedRewardedAdStartsACooldownForInterstitials) {
    configs.adsConfig.interRewardedCooldown = 30;
    networks.isWatched = false;
    EXPECT_FALSE(ads.ShowRewardedVideoAsync({.placement = "add_life"}).Take());
    EXPECT_EQ(failures.Take(), "no_fill");
    networks.isWatched = true;
    EXPECT_EQ(Ask("win"), "cooldown_rv_inter");
    Later(30);
    EXPECT_EQ(Ask("win"), "shown");
    Data().shopData.adsRemoved = true;
    EXPECT_TRUE(ads.ShowRewardedVideoAsync({}).Take());
    // Testers can switch rewarded ads off and get the rewards without an ad.
    ads.SetRewardedState(false);
    networks.isWatched = false;
    EXPECT_TRUE(ads.ShowRewardedVideoAsync({}).Take());
}

TEST_F(AdRulesTest, AnInterstitialThatIsOverOrNeverAppearsDoesNotBlockTheGame) {
    struct Case {
        const char* name;
        std::function<void()> happens;
        const char* outcome;
    };
    const Case cases[] = {
        {"it is closed", [&] { mediation.interstitial.OnAdHiddenEvent.Fire("inter", {}); }, "shown"},
        {"the player returns to the game before the ad has appeared",
         [&] {
             windowEvent.Fire(Engine::Drawing::FocusEvent{true});
             RunFor(0.1);
         },
         "no_fill"},
        {"half a minute passes", [&] { RunFor(30), RunFor(0.1); }, "no_fill"},
        {"the player watches it for longer",
         [&] {
             mediation.interstitial.OnAdDisplayedEvent.Fire("inter", {});
             RunFor(40);
             mediation.interstitial.OnAdHiddenEvent.Fire("inter", {});
         },
         "shown"},
        {"its end is not reported within half a minute after the player's return",
         [&] {
             mediation.interstitial.OnAdDisplayedEvent.Fire("inter", {});
             RunFor(40);
             windowEvent.Fire(Engine::Drawing::FocusEvent{true});
             RunFor(0.1), RunFor(30), RunFor(0.1);
         },
         "no_fill"},
        {"it cannot be shown", [&] { networks.end.SetValue(false), RunFor(0.1); }, "no_fill"},
    };
    networks.isSlow = true;
    for (const Case& c : cases) {
        networks.end = {};
        auto show = ads.ShowInterstitialAsync({.placement = "win"});
        RunFor(1);
        EXPECT_FALSE(show.IsDone()) << c.name;
        c.happens();
        ASSERT_TRUE(show.IsDone()) << c.name;
        EXPECT_EQ(show.Take() ? "shown" : failures.Take(), c.outcome) << c.name;
    }
}

TEST_F(AdRulesTest, TheBannerIsShownOnlyWhileItIsRequestedAndAllowed) {
    auto& suppression = Get<Velmora::Ads::BannerSuppressionService>();
    ads.ShowBanner();
    EXPECT_TRUE(networks.isBannerShown);
    {
        const auto one = suppression.SuppressBanner("a");
        auto two = std::optional(suppression.SuppressBanner("b"));
        two.reset();
        EXPECT_FALSE(networks.isBannerShown);
    }
    EXPECT_TRUE(networks.isBannerShown);
    ads.HideBanner();
    ads.OnConfigUpdated(Configuration::ConfigUpdateResult::Error);
    EXPECT_FALSE(networks.isBannerShown);
    ads.OnConfigUpdated(Configuration::ConfigUpdateResult::Success);
    EXPECT_TRUE(networks.isBannerShown);
    configs.adsConfig.bannerStart = 11;
    ads.ShowBanner();
    EXPECT_FALSE(networks.isBannerShown);
    configs.adsConfig.bannerStart = 10;
    Data().shopData.adsRemoved = true;
    ads.ShowBanner();
    EXPECT_FALSE(networks.isBannerShown || ads.BannerReady());
}

TEST_F(AdRulesTest, AdaptiveRulesDependOnTheLevel) {
    const auto& policy = Get<Switched<IAdaptiveAdsPolicyService>>();
    configs.adsConfig.interStart = 7;
    configs.adsConfig.interCooldown = 1;
    EXPECT_EQ(policy->ResolveGeneralInterPolicy().interCooldown, 1);
    SetFlag(Configuration::FeatureFlags::AdaptiveAds, true);
    EXPECT_EQ(policy->ResolveGeneralInterPolicy().interStart, 0);  // without entries, the adaptive rules limit nothing

    using Buckets = std::vector<std::array<int32_t, 3>>;  // from, to, cooldown
    const struct {
        const char* name;
        Buckets buckets;
        int32_t level, cooldown;
    } cases[] = {
        {"the last level of a range", {{1, 10, 120}, {11, 0, 60}}, 10, 120},
        {"a range without an end", {{1, 10, 120}, {11, 0, 60}}, 500, 60},
        {"in a gap between ranges, the one with the highest end", {{1, 10, 120}, {20, 30, 60}, {2, 3, 5}}, 15, 60},
        {"before all ranges, a range without an end", {{20, 0, 7}, {30, 90, 60}}, 3, 7},
        {"the first range that contains the level", {{5, 0, 1}, {1, 0, 2}}, 6, 1},
        {"only the second range contains the level", {{5, 0, 1}, {1, 0, 2}}, 3, 2},
    };
    for (const auto& c : cases) {
        auto& buckets = configs.adsConfig.adaptiveAds.generalInterBuckets;
        buckets.clear();
        for (const auto& [from, to, cooldown] : c.buckets) {
            buckets.push_back({.bucketRange = LevelBucketRange{from, to}, .interCooldown = cooldown});
        }
        Data().userProgress.currentLevel = c.level - 1;
        EXPECT_EQ(policy->ResolveGeneralInterPolicy().interCooldown, c.cooldown) << c.name;
        EXPECT_EQ(policy->ResolveGeneralInterPolicy().interStart, 7) << c.name;
    }
    constexpr LevelBucketRange all{1, 0};
    configs.adsConfig.adaptiveAds.rvLimitBuckets = {
        {all, "nothing", true, 9}, {{}, "revive", true, 7}, {all, "revive", true, 3}};
    EXPECT_EQ(policy->ResolveRvLimitPolicy(RewardedType::Revive), (RvLimitPolicy{true, 3}));
    EXPECT_EQ(policy->ResolveRvLimitPolicy(RewardedType::Life), RvLimitPolicy());
}

struct PaidOnce : IPurchaseHistoryQuery {
    bool HasEverBoughtNonAdsProduct() override { return hasBought; }
    bool hasBought = true;
};

TEST_F(AdRulesTest, RecentPayersHaveTheirOwnLimits) {
    PaidOnce history;
    container.Instance(history).As<IPurchaseHistoryQuery>();
    configs.payerRvLimit = {7, {{"booster", 1}, {"Nothing", 5}, {"OutOfMoves", 2}, {"outofmoves", 0}, {"NoMoves", 3}}};
    auto& limits = Get<IPayerRvLimitPolicyService>();
    Get<PayerRvLimitPolicyService>().Initialize();
    using enum PayerRvLimitPlacement;

    auto& shop = Data().shopData;
    shop.purchasedMade = true;
    const auto now = std::chrono::sys_days(std::chrono::January / 20 / 2026) + hours(12);
    clock.SetUtcNow(now);
    const struct {
        const char* name;
        hours since;
        bool hasServerTime, hasPaid, hasBought, isRecent;
    } cases[] = {
        {"paid six days ago", hours(24 * 6 + 12), true, true, true, true},
        {"paid more than seven days ago", hours(24 * 7 + 12), true, true, true, false},
        {"the time is not known", hours(1), false, true, true, false},
        {"never paid", hours(1), true, false, true, false},
        {"bought only the removal of ads", hours(1), true, true, false, false},
    };
    for (const auto& c : cases) {
        serverTime.isSynced = c.hasServerTime;
        shop.lastTimePurchased = Engine::UtcTime(now - c.since);
        shop.purchasedMade = c.hasPaid;
        history.hasBought = c.hasBought;
        EXPECT_EQ(limits.IsOverrideActive(Booster), c.isRecent) << c.name;
    }

    serverTime.isSynced = true;
    shop.purchasedMade = history.hasBought = true;
    auto& usual = Get<RewardedAdsLimitationServices>();
    EXPECT_TRUE(limits.CanWatchNow(Booster));
    CommitEffectiveWatch(usual, limits, RewardedType::Booster, Booster);
    EXPECT_FALSE(limits.CanWatchNow(Booster));
    EXPECT_EQ(Data().payerRvLimitData.boosterWatchedCount, 1);
    EXPECT_EQ(Data().adsLimitationState.boosterWatchedCount, 0);
    // The configuration has two entries for OutOfMoves. The last one counts, and it allows no ads.
    const EffectiveRvLimit none = ResolveEffectiveRvLimit(usual, limits, RewardedType::Revive, OutOfMoves);
    EXPECT_FALSE(none.canWatchNow || none.hasVisibleCounter);
    EXPECT_FALSE(limits.IsOverrideActive(StarterBooster));
    clock.SetUtcNow(now + hours(12));
    EXPECT_EQ(limits.RemainingToday(Booster), 1);

    SetFlag(Configuration::FeatureFlags::PayerRvLimit, false);
    CommitEffectiveWatch(usual, limits, RewardedType::Booster, Booster);
    EXPECT_EQ(Data().adsLimitationState.boosterWatchedCount, 1);
}

TEST_F(AdRulesTest, ThePaywallAppliesOnlyToTheConfiguredPlayers) {
    using enum Configuration::PlayerStatusType;
    auto& paywall = Get<PaywallService>();
    configs.paywallConfig = {.enable = true,
                             .isPotentialPayer = true,
                             .minLevel = 10,
                             .paywallAttempts = 1,
                             .payerDayLimit = 3,
                             .payerTypeList = {SleepPayer}};
    const struct {
        const char* name;
        std::optional<int> daysSincePurchase;
        Configuration::PlayerStatusType status;
    } cases[] = {{"never", std::nullopt, PotentialPayer}, {"two days ago", 2, Payer}, {"four days ago", 4, SleepPayer}};
    for (const auto& c : cases) {
        Data().shopData.purchasedMade = c.daysSincePurchase.has_value();
        Data().shopData.lastTimePurchased =
            c.daysSincePurchase ? Engine::StoredTime(Engine::ToLocal(clock.UtcNow() - hours(24 * *c.daysSincePurchase)))
                                : Engine::StoredTime();
        EXPECT_EQ(paywall.GetPlayerStatus(), c.status) << c.name;
        EXPECT_EQ(paywall.IsPaywallAvailable(), c.status == SleepPayer) << c.name;
    }
    EXPECT_EQ(paywall.GetPaywallStrategyType(false), Core::PaywallStrategyType::None);
    EXPECT_EQ(paywall.GetPaywallStrategyType(true), Core::PaywallStrategyType::NoPossibleMoves);
    EXPECT_EQ(paywall.GetPaywallStrategyType(true), Core::PaywallStrategyType::None);
    Data().userProgress = {.currentLevel = 8};
    EXPECT_FALSE(paywall.IsPaywallAvailable());
}

TEST_F(AdRulesTest, TheRewardIsEarnedOnlyIfThePlayerWatchesTheAd) {
    auto& flow = Get<IAdsFlowService>();
    Data().userProgress.currentLevel = 0;
    const AdsShowPayload payload = flow.GetAdsShowPayload("add_life");
    EXPECT_EQ(payload.placement + payload.levelId + std::to_string(payload.levelOrder), "add_life01");
    for (const bool isWatched : {true, false}) {
        networks.isWatched = isWatched;
        bool hasEarned = false;
        const auto request = flow.RequestRewardedShowAsync("add_life", [&] { hasEarned = true; });
        EXPECT_TRUE(request.IsDone());
        EXPECT_EQ(hasEarned, isWatched);
    }
}

}
}
