#include <gtest/gtest.h>

#include "Engine/Records/ReadableJson.h"
#include "Engine/Records/RecordJson.h"
#include "Game/Services/Foundation/Configuration/Sections/GameplayRemoteConfigs.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Tests/Modules/Logging/LogRecorder.h"

namespace Game::Services::Configuration {
namespace {

template <class Section>
Section Read(std::string_view json) {
    Section section;
    EXPECT_EQ(Engine::OverwriteFromJson(section, json), std::nullopt) << json;
    return section;
}

TEST(SectionsTest, JsonChangesOnlyTheMembersThatItContains) {
    auto configs = Read<GameplayRemoteConfigs>(R"({
        "shopConfig": {"enable": true, "minLevel": 4, "shopBlocks": {"noAdsEnable": true, "coinPacks": [{"id": "a"}, {"id": "b"}]}},
        "livesConfig": {"maxAmount": 5}})");
    const ShopConfig& shop = configs.shopConfig;
    ASSERT_EQ(Engine::OverwriteFromJson(configs,
                                        R"({"shopConfig": {"enable": false, "shopBlocks": {"coinPacks": [{"amount": 7}]}},
        "paywallConfig": {"payerTypeList": [1, 3]}, "fromTheFuture": {}})"),
              std::nullopt);
    EXPECT_FALSE(shop.enable);
    EXPECT_EQ(shop.minLevel, 4);
    EXPECT_TRUE(shop.shopBlocks.noAdsEnable);
    ASSERT_EQ(shop.shopBlocks.coinPacks.size(), 1u);
    EXPECT_EQ(shop.shopBlocks.coinPacks[0].id, "");
    EXPECT_EQ(configs.livesConfig.maxAmount, 5);
    EXPECT_EQ(configs.livesConfig.restoreAmountByTime, 1);
    EXPECT_EQ(configs.paywallConfig.payerTypeList, (std::vector{PlayerStatusType::Payer, PlayerStatusType::SleepPayer}));
}

TEST(SectionsTest, AConfigurationIsWrittenAndReadWithoutChanges) {
    const auto configs = Read<GameplayRemoteConfigs>(R"({
        "applovinAds": {"_inter_ads_timeout": {"key": "t", "default_value": 3}},
        "noAdsPackContentConfig": {"packId": "p", "contents": [{"rewards": [{"type": "Joker", "amount": 2}],
            "conditions": [{"type": "MinLevel", "level": 3}]}]},
        "metaRegionBalanceConfigTable": {"configs": [{"objects": [{"steps": [{"requires": [{"objectId": "house", "step": 1}]}]}]}]},
        "mainWidgetsConfig": {"leftOverflow": 1}, "inGameStreakConfig": {"streakStages": [{"streakAmount": 3, "coins": 2}]}})");
    EXPECT_EQ(configs.noAdsPackContentConfig.contents[0].rewards[0].type, Rewards::RewardType::Joker);
    const std::string written = Engine::ToJson(configs);
    EXPECT_TRUE(
        written.starts_with(R"({"applovinAds":{"_inter_ads_timeout":{"key":"t","default_value":3},"_ad_minimum_level")"));
    EXPECT_TRUE(written.find(R"("requires":[{"objectId":"house","step":1}])") != std::string::npos);
    EXPECT_EQ(Engine::ToJson(Read<GameplayRemoteConfigs>(written)), written);
}

TEST(SectionsTest, LevelMapsAreFoundByLanguageCode) {
    const auto configs = Read<GameplayRemoteConfigs>(
        R"({"levelMapFileNamesEn": {"basic": "English"}, "levelMapFileNamesDe": {"basic": "Deutsch"}})");
    const std::pair<const char*, const char*> locales[] = {
        {"de", "Deutsch"}, {"DE", "Deutsch"}, {"en", "English"}, {"pt-BR", "English"},
        {"xx", "English"}, {"", "English"},   {"fr", ""}};
    for (const auto& [locale, name] : locales)
        EXPECT_EQ(configs.GetLevelMapFileNamesForLocale(locale).Basic(), name) << locale;

    const std::pair<const char*, const char*> names[] = {{"Map.json", "Map"},    {"Map.JSON", "Map"}, {"Map", "Map"},
                                                         {"a.json.b.json", "a"}, {".json", ""},       {"  ", ""}};
    for (const auto& [basic, name] : names) EXPECT_EQ(LevelMapFileNames{basic}.Basic(), name) << basic;
}

TEST(SectionsTest, OnlyACompleteUrlIsUsedForDownloads) {
    Velmora::Logging::LogRecorder logger;
    EXPECT_EQ((ContentDownloadConfig{.baseUrl = "https://content.example/quillbrook/"}.GetDownloadBaseUrl(logger)),
              "https://content.example/quillbrook/");
    EXPECT_TRUE(logger.lines.empty());
    for (const char* none : {"", "   ", "cdn/levels", "https://", "://x"}) {
        EXPECT_EQ(ContentDownloadConfig{.baseUrl = none}.GetDownloadBaseUrl(logger), std::nullopt) << none;
    }
    EXPECT_EQ(logger.lines,
              (std::vector<std::string>{"Error: BaseUrl is empty!", "Error: BaseUrl is empty!",
                                        "Error: Invalid BaseUrl format: cdn/levels",
                                        "Error: Invalid BaseUrl format: https://", "Error: Invalid BaseUrl format: ://x"}));
}

TEST(SectionsTest, TheSearchOrderOfTheMagnetIsReadOnce) {
    auto boosters =
        Read<StarterBoosterConfig>(R"({"boosters": [{"id": "magnet"}, {"id": "Magnet", "magnetCardSearchPriority": [
        {"type": "C", "priority": 3}, {"type": "A", "priority": 1}, {"type": "", "priority": 0}, {"type": "B", "priority": 2}]}]})");
    EXPECT_EQ(boosters.GetBoosterItemConfig("Magnet"), &boosters.boosters[1]);
    EXPECT_EQ(boosters.GetBoosterItemConfig("Hammer"), nullptr);
    const std::vector<std::string> order{"A", "B", "C"};
    EXPECT_EQ(boosters.MagnetCardSearchPriority(), order);
    Engine::OverwriteFromJson(boosters, R"({"boosters": [{"id": "Magnet", "magnetCardSearchPriority": [{"type": "D"}]}]})");
    EXPECT_EQ(boosters.MagnetCardSearchPriority(), order);
}

TEST(SectionsTest, FailuresOfInterstitialsAreReportedUnlessTheirReasonIsDisabled) {
    TechAnalyticsConfig analytics;
    EXPECT_TRUE(analytics.IsInterstitialFailReasonEnabled("cooldown"));
    analytics.disabledInterstitialFailReasons = {"cooldown"};
    EXPECT_FALSE(analytics.IsInterstitialFailReasonEnabled("cooldown"));
    EXPECT_TRUE(analytics.IsInterstitialFailReasonEnabled("Cooldown"));
    EXPECT_TRUE(analytics.IsInterstitialFailReasonEnabled(""));
    // The first list that is not empty is used until the game is restarted.
    analytics.disabledInterstitialFailReasons = {"no_fill"};
    EXPECT_FALSE(analytics.IsInterstitialFailReasonEnabled("cooldown"));
    EXPECT_TRUE(analytics.IsInterstitialFailReasonEnabled("no_fill"));
}

TEST(SectionsTest, ARangeOfLevelsIncludesItsFirstAndLastLevel) {
    for (const auto& [range, level, isIn] : {std::tuple(LevelBucketRange{10, 0}, 9, false),
                                             {{10, 0}, 10, true},
                                             {{10, 0}, 999, true},
                                             {{10, 20}, 20, true},
                                             {{10, 20}, 21, false}}) {
        EXPECT_EQ(range.Contains(level), isIn) << range.maxLevel << " " << level;
    }
}

TEST(SectionsTest, APackOfTheShopIsFoundByAPartOfItsId) {
    const auto shop = Read<ShopConfig>(R"({"shopBlocks": {"replacementPacks": [{"id": "big_pack_a"}, {"id": "big_pack_b"}],
        "coinPacks": [{"id": "RewardedCoinPack"}, {"id": "free_rewardedcoinpack_2"}]}})");
    EXPECT_EQ(shop.GetReplacedPack("big_pack"), &shop.shopBlocks.replacementPacks[0]);
    EXPECT_EQ(shop.GetReplacedPack("pack_b"), &shop.shopBlocks.replacementPacks[1]);
    for (const char* none : {"", "Big", "small"}) EXPECT_EQ(shop.GetReplacedPack(none), nullptr) << none;
    EXPECT_EQ(shop.shopBlocks.TryGetRewardedPack(), &shop.shopBlocks.coinPacks[1]);
    EXPECT_EQ(ShopBlocks().TryGetRewardedPack(), nullptr);
}

TEST(SectionsTest, AnUnknownPriceModeOfAProductIsLoggedAndReplaced) {
    Velmora::Logging::LogRecorder logger;
    const std::tuple<const char*, AppChargePriceMode> modes[] = {{"", AppChargePriceMode::Bonus},
                                                                 {"priceoverride", AppChargePriceMode::PriceOverride},
                                                                 {"1", AppChargePriceMode::PriceOverride},
                                                                 {"cheaper", AppChargePriceMode::Bonus}};
    for (const auto& [text, mode] : modes)
        EXPECT_EQ((AppChargeProductConfig{.productId = "p", .mode = text}.Mode(logger)), mode) << text;
    EXPECT_EQ(AppChargeProductConfig{.bonusType = "Absolute"}.BonusType(logger), AppChargeBonusType::Absolute);
    EXPECT_EQ(logger.lines,
              std::vector<std::string>{"Error: [AppCharge] Product 'p': unknown mode 'cheaper', falling back to 'Bonus'"});
}

TEST(SectionsTest, AStarterPackIsFoundByItsFullProductId) {
    const auto offer = Read<StarterOfferConfig>(R"({"offerTypes": [{"productId": ""}, {"productId": "Starter_Pack"}]})");
    EXPECT_TRUE(offer.IsStarterPackProduct("com.velmoragames.quillbrook.starter_pack"));
    for (const char* other : {"", "com.velmoragames.quillbrook.starter", "com."})
        EXPECT_FALSE(offer.IsStarterPackProduct(other)) << other;
}

TEST(SectionsTest, AnIncompleteOfferIsInvalid) {
    const std::string valid = R"({"id": "o", "totalShows": 1, "events": [{"eventId": "e",
        "schedule": [{"type": "weekly", "start": {"weekday": "FRI", "time": "9:00"}, "duration": 60}],
        "offerTypes": [{"id": "p", "contents": [{"contentId": "c", "rewards": [{"type": "Coins", "amount": 1}]}]}]}]})";
    EXPECT_TRUE(Read<DecoyOfferConfig>(valid).IsValid());
    for (const auto& [part, broken] : {std::pair(R"("id": "o")", R"("id": "")"),
                                       {R"("totalShows": 1)", R"("totalShows": 0)"},
                                       {"60", "0"},
                                       {"9:00", ""},
                                       {R"("id": "p")", R"("id": "")"},
                                       {R"("amount": 1)", R"("amount": 0)"}}) {
        std::string text = valid;
        text.replace(text.find(part), std::string_view(part).size(), broken);
        EXPECT_FALSE(Read<DecoyOfferConfig>(text).IsValid()) << broken;
    }
    for (const auto& [tag, isValid] :
         {std::pair(DecoyOfferConfig_TagEntry{1, 0}, false), {{1, 5}, true}, {{2, 0}, true}, {{3, 5}, false}}) {
        EXPECT_EQ(tag.IsValid(), isValid) << tag.type;
    }
}

TEST(SectionsTest, AWeekOfRewardsGetsSevenDaysAndMonthlyRewardsAreSorted) {
    const auto daysOf = [](int count) {
        std::string days;
        for (int day = 1; day <= count; ++day) {
            days += (day > 1 ? "," : "") + std::string(R"({"rewards": [{"type": "Coins", "amount": )") +
                    std::to_string(day) + "}]}";
        }
        const auto rewards = Read<DailyRewardsConfig>(R"({"rewardsByWeek": [{"rewardsByDay": [)" + days + "]}]}");
        std::vector<int32_t> amounts;
        for (const RewardPack& pack : rewards.rewardsByWeek[0].rewardsByDay) amounts.push_back(pack.rewards[0].amount);
        return amounts;
    };
    EXPECT_EQ(daysOf(3), (std::vector{1, 2, 3, 3, 3, 3, 3}));
    EXPECT_EQ(daysOf(9), (std::vector{1, 2, 3, 4, 5, 6, 7}));
    EXPECT_EQ(daysOf(0), std::vector<int32_t>());

    const auto gifts =
        Read<DailyRewardsConfig>(R"({"monthlyRewards": [{"daysRequired": 14}, {"daysRequired": 7}, {"daysRequired": 28}]})");
    EXPECT_EQ(gifts.monthlyRewards[0].daysRequired, 7);
    EXPECT_EQ(gifts.monthlyRewards[2].daysRequired, 28);
}

TEST(SectionsTest, WidgetsAreGroupedByTheirKind) {
    const auto widgets = Read<MainWidgetsConfig>(R"({"widgets": [{"id": "a", "type": "event"}, {"id": "b", "type": "OFFER"},
        {"id": "c", "type": "banner"}, {"id": "d"}, {"id": "e", "type": "Event"}]})");
    const auto idsOf = [&](WidgetKind kind) {
        std::string ids;
        for (const WidgetEntry& widget : widgets.Widgets(kind)) ids += widget.id;
        return ids;
    };
    EXPECT_EQ(idsOf(WidgetKind::Event), "ae");
    EXPECT_EQ(idsOf(WidgetKind::Offer), "b");
    EXPECT_EQ(widgets.maxEventSlots, 5);
}

TEST(SectionsTest, IfAPopupHasTwoPrioritiesTheFirstIsUsed) {
    const PopupsConfig popups{.popupItems = {{"race", 3}, {"race", 9}}};
    EXPECT_EQ(popups.GetPriority("race"), 3);
    EXPECT_EQ(popups.GetPriority("Race"), 0);
}

TEST(SectionsTest, NotificationsAreAllowedOnlyInTheConfiguredHours) {
    using std::chrono::hours, std::chrono::minutes;
    const Engine::LocalTime midnight{std::chrono::local_days(std::chrono::March / 3 / 2026)};
    const LocalNotificationTimeInterval day{9, 21};
    for (const auto& [time, isAllowed, next] : {std::tuple(minutes(8 * 60), false, hours(9)),
                                                {minutes(9 * 60), true, hours(33)},
                                                {minutes(10 * 60), true, hours(33)},
                                                {minutes(20 * 60 + 59), true, hours(33)},
                                                {minutes(21 * 60), false, hours(33)}}) {
        EXPECT_EQ(day.IsWithinAllowed(midnight + time), isAllowed) << time.count();
        EXPECT_TRUE(day.GetNextAllowedStart(midnight + time) == midnight + next) << time.count();
    }
    for (int hour = 0; hour < 24; ++hour)
        EXPECT_FALSE((LocalNotificationTimeInterval{22, 6}.IsWithinAllowed(midnight + hours(hour))));
}

TEST(SectionsTest, InvalidTimesAreReportedWithTheirPath) {
    const auto mistakes = Engine::FindMistakes(GameplayRemoteConfigs::Describe(), R"({
        "raceConfig": {"eventStart": {"weekday": "FRI", "time": "9:00"}, "eventEnd": {"weekday": "MO", "time": "9.00"}},
        "diggingConfig": {"schedule": [{"type": "weekly", "start": {"weekday": "fri"}}, {"type": "daily"}]},
        "decoyOfferConfig": {"events": [{"schedule": [{"type": "monthly", "start": {"weekday": "15"}}]}]}
    })");
    EXPECT_EQ(mistakes, (std::vector<std::string>{R"(raceConfig.eventEnd.weekday cannot be "MO")",
                                                  R"(raceConfig.eventEnd.time cannot be "9.00")",
                                                  R"(diggingConfig.schedule[1].type cannot be "daily")"}));
}

TEST(SectionsTest, TheStartOfTheWinStreakCanBeWrittenInSeveralFormats) {
    const auto startOf = [](const char* text) { return WinStreakConfig{.startDateTime = text}.StartDateTime(); };
    const Engine::LocalTime nine = std::chrono::local_days(std::chrono::January / 5 / 2026) + std::chrono::hours(9);
    EXPECT_TRUE(startOf("2026-01-05 09:00") == nine);
    EXPECT_TRUE(startOf("2026-01-05T09:00") == nine);
    for (const char* text : {"2026-01-05T09:00:00Z", "2026-01-05T09:00:00.000Z", "2026-01-05T09:00Z"}) {
        EXPECT_TRUE(startOf(text) == Engine::ToLocal(Engine::UtcTime(nine.time_since_epoch()))) << text;
    }
    EXPECT_TRUE(startOf("2026-01-05 09:00+02:00") ==
                Engine::ToLocal(Engine::UtcTime(nine.time_since_epoch() - std::chrono::hours(2))));
    EXPECT_TRUE(startOf("2026-01-05") == nine - std::chrono::hours(9));
    for (const char* none : {"", "soon", "2026-01", "2026-01-05 09:00 o'clock"}) {
        EXPECT_TRUE(startOf(none) == Engine::LocalTime(std::chrono::local_days(std::chrono::January / 1 / 1))) << none;
    }
}

}
}
