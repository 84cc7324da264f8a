#include "Game/Services/Connections/Analytics/Senders/ContactUsAnalytics.h"
#include "Game/Services/Connections/Analytics/Senders/GamePlayLoginAnalytics.h"
#include "Game/Services/Connections/Analytics/Senders/IdfaAnalytics.h"
#include "Game/Services/Connections/Analytics/Senders/ItemsAnalyticsService.h"
#include "Game/Services/Connections/Analytics/Senders/LevelAnalytics.h"
#include "Game/Services/Connections/Analytics/Senders/LevelCountAnalytics.h"
#include "Game/Services/Connections/Analytics/Senders/LoadingScreenAnalytics.h"
#include "Game/Services/Connections/Analytics/Senders/TechAnalytics.h"
#include "Game/Services/Connections/Analytics/Senders/TutorialAnalytics.h"
#include "Game/Services/Connections/Analytics/Senders/UaAnalytics.h"
#include "Game/Services/Content/Levels/LevelCounterService.h"
#include "Game/Services/Player/Revive/ReviveOfferAnalytics.h"
#include "Game/Services/Trade/Ads/AdSettingsAnalytics.h"
#include "Game/Services/Trade/Ads/AdsAnalytics.h"
#include "Game/Services/Trade/ShopAnalytics/ShopAnalyticsService.h"
#include "Tests/Game/Services/Connections/Analytics/AnalyticsFixture.h"

namespace Game::Services::Analytics {
namespace {

struct SendersTest : AnalyticsFixture {};

TEST_F(SendersTest, EventsOfScreensHaveTheExpectedParameters) {
    auto& screens = Get<GameplayScreenAnalytics>();
    EXPECT_EQ(EventsSentBy([&] { screens.SendPopupShowEvent({.placement = "in_game", .screenName = "out_of_moves"}); }),
              R"(g_popup_show{"placement":"in_game","screen_name":"out_of_moves","level_type":"standard","level_order":5,)"
              R"("coins_amount":150,"hint_amount":2,"ads_removed":false,"ui_version":"1.0"})"
              "\n");
    EXPECT_EQ(EventsSentBy([&] {
                  screens.SendPopupShowEvent({.placement = "main",
                                              .screenName = "level_failed",
                                              .context = "{}",
                                              .rewardedAmount = 0,
                                              .cardsLeftAmount = 0,
                                              .contentId = "c",
                                              .offerIteration = 0});
              }),
              R"(g_popup_show{"placement":"main","screen_name":"level_failed","level_type":"standard","level_order":5,)"
              R"("coins_amount":150,"hint_amount":2,"ads_removed":false,"ui_version":"1.0","rewarded_amount":0,)"
              R"("cards_left_amount":0,"content_id":"c","offer_iteration":0,"context":"{}"})"
              "\n");
    isNew = true;
    Data().userProgress.currentLevel = 0;
    EXPECT_EQ(EventsSentBy([&] {
                  screens.SendPopupActionEvent({.placement = "main",
                                                .screenName = "payment_choice",
                                                .action = "buy",
                                                .actionType = "",
                                                .context = "not sent for this screen",
                                                .paymentProcessor = "appcharge"});
              }),
              R"(g_popup_click{"placement":"main","screen_name":"payment_choice","action":"buy","level_type":"tutorial",)"
              R"("level_order":1,"ui_version":"2.0","action_type":"","payment_processor":"appcharge"})"
              "\n");
    EXPECT_EQ(EventsSentBy([&] {
                  screens.SendScreenShowEvent("main", "settings");
                  screens.SendScreenShowEvent("a", "b", "c");
                  screens.SendScreenActionEvent("main", "settings", "close");
                  screens.SendScreenActionEvent("main", "main", "lives_click", "");
                  screens.SendScreenActionEvent("gamescreen", "gamescreen", "restore_stock_click",
                                                Velmora::Analytics::EventValues{{"restore_price", 50}});
              }),
              R"(g_screen_show{"placement":"main","screen_name":"settings","locale_name":"de",)"
              R"("context":"{[\"de\", \"en\"]}","coins_amount":150,"hint_amount":2,"ads_removed":false,"ui_version":"2.0"})"
              "\n"
              R"(g_screen_show{"placement":"a","screen_name":"b","context":"c","ui_version":"2.0"})"
              "\n"
              R"(g_screen_action{"placement":"main","screen_name":"settings","action":"close","locale_name":"de",)"
              R"("context":"{[\"de\", \"en\"]}","ui_version":"2.0"})"
              "\n"
              R"(g_screen_action{"placement":"main","screen_name":"main","action":"lives_click","locale_name":"de",)"
              R"("context":"","ui_version":"2.0"})"
              "\n"
              R"(g_screen_action{"placement":"gamescreen","screen_name":"gamescreen","action":"restore_stock_click",)"
              R"("locale_name":"de","ui_version":"2.0","restore_price":50})"
              "\n");
    codes.clear();
    EXPECT_EQ(Get<AnalyticsPropertiesProvider>().GetAvailableCodesForChange(), "{[]}");
}

TEST_F(SendersTest, EventsOfCountedLevelsHaveTheExpectedParameters) {
    Saves::CoreUserDataService coreUserData(storage);
    Levels::LevelCounterService counter(storage, coreUserData, preferences, errors);
    container.Instance(counter);
    const LevelCountAnalytics analytics(container);
    Wait(counter.InitializeAsync());
    EXPECT_EQ(EventsSentBy([&] {
                  counter.StartLevel("main");
                  counter.LevelInterrupted(7, "fail", "no_moves");
                  counter.StartLevel("main");
                  counter.CompleteLevel(5, "win");
              }),
              R"(g_start_level{"level_type":"standard","level_status":"new","level_id":1,"level_num":1,)"
              R"("level_attempt_num":0,"placement":"main"})"
              "\n"
              R"(g_finish_level{"level_type":"standard","level_status":"new","level_id":1,"level_num":1,)"
              R"("level_attempt_num":0,"placement":"game","sec_count":7,"result":"fail","locale_name":"en",)"
              R"("reason":"no_moves"})"
              "\n"
              R"(g_start_level{"level_type":"standard","level_status":"old","level_id":1,"level_num":1,)"
              R"("level_attempt_num":1,"placement":"main"})"
              "\n"
              R"(g_finish_level{"level_type":"standard","level_status":"old","level_id":1,"level_num":1,)"
              R"("level_attempt_num":1,"placement":"game","sec_count":5,"result":"win","locale_name":"en"})"
              "\n");
}

TEST_F(SendersTest, EventsOfLevelsHaveTheExpectedParameters) {
    auto& levels = Get<LevelAnalytics>();
    const std::string common =
        R"({"level_type":"standard","level_order":5,"balance_id":9,"placement":"restart","difficulty":"Hard1",)"
        R"("coins_amount":150,"hint_amount":2,"joker_amount":1,"ads_removed":false,"locale_name":"de",)"
        R"("hammer_card_balance":3,"magnet_card_balance":0,"hammer_card_active":true,"magnet_card_active":false,)";
    const std::string counted =
        R"("hint_used":1,"undo_used":0,"joker_used":0,"add_moves_used":0,"streak_actions_success":0,)"
        R"("streak_actions_fail":0,"streak_tiers_completed":0,"keys_collected":0,"lockers_unlocked":0,)";
    const std::string difficulty =
        R"("dynamic_difficulty_applied":true,"dynamic_difficulty_penalty":2,"dynamic_win_rate":62.5)";
    level.SetStarterBoosterSelection(true, false);
    level.Count(&Levels::Progress::LevelProgressData::hintUsed);
    levels.SetCurrentPlacement(LevelAnalyticsPlacement::Restart);
    const LevelAnalyticsPayload payload{.levelId = 9,
                                        .movesAmount = 40,
                                        .categoriesCount = 6,
                                        .difficulty = "Hard1",
                                        .levelRewardMultiplier = 1.5f,
                                        .isDynamicDifficultyApplied = true,
                                        .dynamicDifficultyPenalty = 2,
                                        .dynamicWinrate = 62.5f};

    StartLevelAnalyticsPayload start{payload};
    start.levelHash = "abc";
    start.payerStatus = "Payer";
    EXPECT_EQ(EventsSentBy([&] { levels.SendStartLevelEvent(start); }),
              "g_start_level" + common +
                  R"("hash":"abc","moves_amount":40,"categories_amount":6,"cards_amount":0,"payer_status":"Payer",)"
                  R"("lockers_amount":0,"keys_amount":0,"lockers_apply_failed":false,"paid_restore_enabled":false,)"
                  R"("gold_cards_amount":0,"level_reward_multiplier":1.5,)" +
                  difficulty + "}\n");

    ContinueLevelAnalyticsPayload left{payload};
    left.time = 61;
    left.orderedCategoryAmount = 0;
    EXPECT_EQ(EventsSentBy([&] { levels.SendFinishExitEvent(left); }),
              "g_exit_level" + common + counted +
                  R"("moves_amount":40,"categories_amount":6,"sec_count":61,"moves_used":0,"paid_restore_enabled":false,)"
                  R"("restore_stock_used":0,"puzzle_cards_amount":0,"puzzle_cards_collected":0,"gold_cards_amount":0,)"
                  R"("gold_cards_collected":0,"level_reward_multiplier":1.5,)" +
                  difficulty + R"(,"ordered_category_amount":0,"ordered_category_collected":0})" + "\n");

    FinishLevelAnalyticsPayload won{{payload}};
    won.payerStatus = "NonPayer";
    won.paywallAttempt = 1;
    const std::string finish =
        "g_finish_level" + common + counted +
        R"("moves_amount":40,"categories_amount":6,"result":"win","sec_count":0,"moves_used":0,"cards_amount":0,)"
        R"("payer_status":"NonPayer","add_moves_amount":0,"gold_cards_amount":0,"gold_cards_collected":0,)"
        R"("visual_feedback_shows":0,"paid_restore_enabled":false,"restore_stock_used":0,"paywall_attempt":1,)"
        R"("puzzle_cards_amount":0,"puzzle_cards_collected":0,"level_reward_multiplier":1.5,)" +
        difficulty + "}\n";
    EXPECT_EQ(EventsSentBy([&] { levels.SendFinishLevelEvent(won); }), finish + "Firebase ua_finish_level_1{}\n");
    EXPECT_EQ(EventsSentBy([&] { levels.SendFinishLevelEvent(won); }), finish) << "ua_finish_level_1 is sent only once";
    EXPECT_EQ(EventsSentBy([&] {
                  levels.SendSimulationLevelResultEvent({9, 3, "Best", 42, true});
                  levels.SendLevelSkip({9, 12, "abc"});
              }),
              R"(simulation_level_result{"balance_id":9,"simulation_attempts":3,"strategy_type":"Best","random_seed":42,)"
              R"("stable_moves":true})"
              "\n"
              R"(level_skipped{"balance_id":9,"level_order":12,"hash":"abc"})"
              "\n");
}

TEST_F(SendersTest, ContributorsAddValuesToEventsButReplaceNone) {
    struct Adds : IScreenAnalyticsContributor {
        void Contribute(EventParams& event, const GameplayScreenAnalyticsEventContext&) override {
            event.Add("screen_name", "mine").Add("lives_amount", 3);
        }
    } adds;
    struct Fails : IScreenAnalyticsContributor {
        void Contribute(EventParams&, const GameplayScreenAnalyticsEventContext&) override {
            throw std::runtime_error("broken");
        }
    } fails;
    container.Instance(fails).As<IScreenAnalyticsContributor>();
    container.Instance(adds).As<IScreenAnalyticsContributor>();
    const std::string event = EventsSentBy([&] { Get<GameplayScreenAnalytics>().SendPopupShowEvent({"main", "shop"}); });
    EXPECT_NE(event.find(R"("screen_name":"shop")"), std::string::npos);
    EXPECT_NE(event.find(R"("lives_amount":3)"), std::string::npos);
}

TEST_F(SendersTest, OtherEventsHaveTheExpectedParameters) {
    remote.data.abTests = {{12, "a"}, {40, ""}};
    account.UpdateAccount(Velmora::User::UserInfo{.userId = 8});
    const auto loading = [this] {
        auto& screen = Get<LoadingScreenAnalytics>();
        screen.SetLoadingScreenAnalyticsPlacement("game");
        screen.SendLoadingScreenShowEvent(LoadingScreenPlacementKeys::Purchase);
        screen.SendLoadingScreenShowEvent();
    };
    const auto items = [this] {
        ItemsAnalyticsService items(container);
        items.TrackItemCollected({.source = "level_win",
                                  .itemName = "coins",
                                  .placement = "win",
                                  .itemsLeft = 9,
                                  .itemsCollected = 4,
                                  .levelId = "7",
                                  .forPreviousLevel = true});
        items.TrackItemUsed({.source = "x",
                             .reason = "booster_hint",
                             .placement = "in_game",
                             .itemName = "hint",
                             .itemsLeft = 1,
                             .itemsUsed = 1,
                             .levelId = "7"});
    };
    const auto tutorials = [this] {
        auto& tutorials = Get<TutorialAnalytics>();
        tutorials.SendTutorialStepEvent({.step = 2, .seconds = 5});
        tutorials.SendTutorialStepEvent({.placement = TutorialPlacement::HammerCardLocker});
        tutorials.SendTutorialStepEvent(
            {.placement = TutorialPlacement::LavaQuest, .tutorialType = "lava_quest", .levelOrder = 5});
    };
    const auto revive = [this] {
        auto& revive = Get<Revive::ReviveOfferAnalytics>();
        const Revive::ReviveOfferAnalyticPayload offer{.placementName = "in_game",
                                                       .offerType = Revive::ReviveOfferType::InAppCoins,
                                                       .cardsLeftCount = 6,
                                                       .movesAmount = 5,
                                                       .coinsOfferAmount = 900,
                                                       .userSegment = "payer"};
        revive.SendPopupClickEvent(offer);
    };
    const struct {
        std::function<void()> tell;
        const char* expected;
    } cases[] = {
        {[this] { Get<GamePlayLoginAnalytics>().SendAppOpenEvent(); }, "app_open{}\n"},
        {[this] { Get<GamePlayLoginAnalytics>().SendAppLoginEvent(); },
         R"(app_login{"locale_name":"de","user_id":8,"environment":"production","coins_amount":150,"hint_amount":2,)"
         R"("ads_removed":false,"ab_test_id":"12,40,","segmentTitle":"a,,"})"
         "\n"},
        {loading, R"(g_screen_show{"placement":"purchase","screen_name":"loading","level_order":5,"ui_version":"1.0"})"
                  "\n"
                  R"(g_screen_show{"placement":"game","screen_name":"loading","level_order":5,"ui_version":"1.0"})"
                  "\n"},
        {items, R"(g_item_collected{"item_name":"coins","item_source":"level_win","content_id":"","item_amount":9,)"
                R"("item_diff":4,"level_order":4,"balance_id":"7"})"
                "\n"
                R"(g_item_used{"item_name":"hint","item_amount":1,"item_diff":1,"reason":"booster_hint",)"
                R"("placement":"in_game","level_order":5,"balance_id":"7"})"
                "\n"},
        {tutorials, R"(g_tutorial_step{"placement":"Install","step_order":2,"sec_count":5})"
                    "\n"
                    R"(g_tutorial_step{"placement":"hammer_card","step_order":1,"sec_count":0})"
                    "\n"
                    R"(g_tutorial_step{"placement":"LavaQuest","step_order":1,"sec_count":0,"level_order":5,)"
                    R"("tutorial_type":"lava_quest"})"
                    "\n"},
        {[this] { Get<TechAnalytics>().SendAssetDownloadEvent({true, "en.assetbundle", 10, 9, 120, ""}); },
         R"(asset_download_result{"is_successful":true,"asset_key":"en.assetbundle","content_length":10,"asset_size":9,)"
         R"("download_time":120,"error_type":""})"
         "\n"},
        {[this] { Get<ContactUsAnalytics>().SendAnalytics("m1"); },
         R"(t_support_send{"level_order":5,"balance_id":"77","mail_id":"m1","coins_amount":150,"hint_amount":2,)"
         R"("ads_removed":false})"
         "\n"},
        {revive, R"(g_popup_click{"placement":"in_game","screen_name":"moves_offer_coins","action":"add_moves",)"
                 R"("level_type":"standard","level_order":5,"ui_version":"1.0","cards_left_amount":6,"action_type":"iap",)"
                 R"("context":"{\"add_moves_amount\":5,\"offer_coins_amount\":900,\"user_segment\":\"payer\"}"})"
                 "\n"}};
    for (const auto& [tell, expected] : cases) EXPECT_EQ(EventsSentBy(tell), expected);
}

TEST_F(SendersTest, SavedEventsOfTheConsentScreenAreSentOnce) {
    auto& idfa = Get<IdfaAnalytics>();
    preferences.Save(IdfaAnalytics::IdfaEventsKey,
                     R"({"Events":[{"Name":"show"},{"Name":"?"},{"Name":"action","Action":"allow"}]})");
    const std::string both = EventsSentBy([&] { idfa.SendKeptEvents(); });
    EXPECT_TRUE(both.starts_with(R"(g_popup_show{"placement":"install","screen_name":"att_consent")"));
    EXPECT_NE(both.find(R"(g_popup_click{"placement":"install","screen_name":"att_consent","action":"allow")"),
              std::string::npos);
    EXPECT_EQ(EventsSentBy([&] { idfa.SendKeptEvents(); }), "");
    preferences.Save(IdfaAnalytics::IdfaEventsKey, "nonsense");
    idfa.SendKeptEvents();
    EXPECT_EQ(preferences.Load<std::string>(IdfaAnalytics::IdfaEventsKey), "");
}

TEST_F(SendersTest, EachPurchaseIsReportedOnce) {
    configs.storePricesConfig.prices = {{"com.velmoragames.quillbrook.pack1", 4.99, 3.99}};
    configs.shopConfig.shopBlocks.coinPacks = {{.id = "pack1", .amount = 500, .tag = "best"}};
    const Purchases::StoreProduct product{"com.velmoragames.quillbrook.pack1", "EUR", {490, 2}};
    auto& shop = Get<ShopAnalytics::IShopAnalyticsService>();
    const auto buy = [&] {
        shop.TrackIapPurchased(product, "shop", "t1");
        shop.TrackAfPurchase(product, "t1");
        shop.TrackFbPurchase(product, "t1");
    };
    const std::string properties =
        R"({"placement":"shop","level_order":5,"section_name":"coins","content_name":"pack1",)"
        R"("content_id":"com.velmoragames.quillbrook.pack1","content":"Amount: 500, Tag: best, ID: pack1",)"
        R"("store_currency":"USD","store_revenue":4.99,"af_currency":"EUR","af_revenue":"4.90")";
    const std::string purchase =
        R"(af_purchase{"af_currency":"EUR","af_revenue":"4.9","af_quantity":1,)"
        R"("content_id":"com.velmoragames.quillbrook.pack1","store_transaction_id":"t1","payment_processor":"google_play",)"
        R"("processor_transaction_id":"t1","verification_status":"not_checked"})"
        "\n";
    EXPECT_EQ(EventsSentBy(buy),
              "iap_buy_complete" + properties +
                  R"(,"store_transaction_id":"t1","payment_processor":"google_play","processor_transaction_id":"t1"})" +
                  "\n" + purchase + "Appsflyer " + purchase +
                  R"(Facebook fb_mobile_purchase{"fb_num_items":1,"fb_currency":"EUR","fb_content_type":"product",)"
                  R"("fb_content_id":"com.velmoragames.quillbrook.pack1","value":4.90})"
                  "\n");
    EXPECT_EQ(EventsSentBy(buy), "");
    isOnline = false;
    EXPECT_EQ(EventsSentBy([&] { shop.TrackIapPurchasedFailed(product, "shop", "declined"); }),
              "iap_buy_fail" + properties + R"(,"fail_log":"NoInternet","payment_processor":"google_play"})" + "\n");
    const std::string web = EventsSentBy([&] {
        Get<ShopAnalytics::IAppChargePurchaseAnalytics>().TrackPurchaseCompleted("pack1", "appcharge_web", "w1", "o1", "USD",
                                                                                 3.99f);
    });
    EXPECT_NE(web.find(R"("store_revenue":3.99,"af_currency":"USD","af_revenue":"3.99")"), std::string::npos) << web;
    EXPECT_NE(web.find(R"("sub_event":"af_web_revenue")"), std::string::npos);
}

TEST_F(SendersTest, APurchaseReportedInTheBackgroundIsNotReportedAgain) {
    auto& purchases = Get<ShopAnalytics::PurchaseEventDeduplicator>();
    purchases.Initialize();
    windowEvent.Fire(Engine::Drawing::FocusEvent{false});
    EXPECT_TRUE(purchases.TryRegister("iap_buy_complete", "1"));
    EXPECT_FALSE(purchases.TryRegister("iap_buy_complete", "1"));
    EXPECT_EQ(preferences.Load<std::string>(ShopAnalytics::PurchaseEventDeduplicator::ReportedTransactionsKey), "");
    windowEvent.Fire(Engine::Drawing::FocusEvent{true});
    EXPECT_FALSE(purchases.TryRegister("iap_buy_complete", "1"));
    for (int i = 2; i <= 129; ++i) EXPECT_TRUE(purchases.TryRegister("iap_buy_complete", std::to_string(i)));
    EXPECT_TRUE(purchases.TryRegister("iap_buy_complete", "1")) << "only the latest 128 events are remembered";
    EXPECT_TRUE(purchases.TryRegister("x", "") && purchases.TryRegister("x", ""));
}

TEST_F(SendersTest, FailedAdsAreReportedOnlyAsConfigured) {
    auto& ads = Get<Ads::AdsAnalytics>();
    const Ads::AdAnalyticsData failure{Ads::AdType::Interstitial, "win", "5", "77", "cooldown", "loading"};
    configs.techAnalytics = {};
    EXPECT_EQ(EventsSentBy([&] { ads.SendShowAdsFailedEvent(failure); }), "");
    configs.techAnalytics.isInterstitialFailedEnabled = true;
    EXPECT_EQ(EventsSentBy([&] { ads.SendShowAdsFailedEvent(failure); }),
              R"(ad_interstitial_failed{"placement":"win","level_order":"5","balance_id":"77","fail_reason":"cooldown",)"
              R"("fail_details":"loading"})"
              "\n");
    configs.techAnalytics.disabledInterstitialFailReasons = {"cooldown"};
    EXPECT_EQ(EventsSentBy([&] { ads.SendShowAdsFailedEvent(failure); }), "");
}

TEST_F(SendersTest, ChangedAdSettingsAreReported) {
    using Configuration::ConfigUpdateResult;
    configs.featureFlags = {};
    configs.adsConfig.interStart = 3;
    configs.adsConfig.interCooldown = 60;
    configs.adsConfig.interWelcomeCooldown = 30;
    configs.adsConfig.interRewardedCooldown = 90;
    configs.adsBreakConfigs.timeOutSec = 120;
    configs.adsBreakConfigs.adsLevelDifficulties = {{-1, 9}, {0, 1}, {2, 2}};
    configs.softCurrencyConfig.rewardLimitEnable = configs.softCurrencyConfig.rewardBoosterLimitEnable = true;
    configs.softCurrencyConfig.rewardLimitAmount = 5;
    configs.softCurrencyConfig.rewardBoosterLimitAmount = 3;
    configs.livesConfig.adsLimitEnable = configs.starterBoosterConfig.rewardStartBoosterLimitEnable = false;
    EXPECT_EQ(Get<Ads::AdSettingsSnapshotResolver>().Resolve().ToFingerprint(),
              "3|60|30|90|120|easy:1,hard1:2|revive:5,booster:3|");

    auto& handler = Get<Ads::AdSettingsConfigUpdateHandler>();
    handler.OnConfigUpdated(ConfigUpdateResult::Success);
    handler.OnConfigUpdated(ConfigUpdateResult::Success);
    EXPECT_EQ(EventsSentBy([&] { handler.FlushPendingAfterBoot(); }),
              R"(ad_settings_update{"update_reason":"init","adaptive_ads_enabled":false,"level_order":5,)"
              R"("inter_start_level":3,"inter_cooldown":60,"inter_welcome_cooldown":30,"inter_rewarded_cooldown":90,)"
              R"("ingame_inter_cooldown":120,"ingame_inter_limits":"{\"easy\":1,\"hard1\":2}",)"
              R"("rv_limits":"{\"revive\":5,\"booster\":3}"})"
              "\n");
    EXPECT_EQ(EventsSentBy([&] { handler.OnConfigUpdated(ConfigUpdateResult::Success); }), "");
    configs.adsConfig.interStart = 4;
    EXPECT_EQ(EventsSentBy([&] { handler.OnConfigUpdated(ConfigUpdateResult::Error); }), "");
    EXPECT_TRUE(EventsSentBy([&] {
                    handler.OnLevelStarted();
                }).starts_with(R"(ad_settings_update{"update_reason":"level_bucket_change")"));
    EXPECT_EQ(EventsSentBy([&] { handler.OnLevelStarted(); }), "");
    configs.adsConfig.interStart = 5;
    EXPECT_TRUE(EventsSentBy([&] {
                    handler.OnConfigUpdated(ConfigUpdateResult::Success);
                }).starts_with(R"(ad_settings_update{"update_reason":"config_update")"));
}

}
}
