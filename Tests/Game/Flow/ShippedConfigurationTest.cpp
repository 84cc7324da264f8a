#include <gtest/gtest.h>

#include <fstream>
#include <set>

#include "Engine/Application/Application.h"
#include "Engine/Application/RegisterParts.h"
#include "Engine/Files/Files.h"
#include "Engine/Json/JsonComments.h"
#include "Engine/Json/JsonReader.h"
#include "Engine/Records/ReadableJson.h"
#include "Game/Flow/GameInstaller.h"
#include "Game/Services/Foundation/Configuration/FeatureFlags.h"
#include "Game/Services/Foundation/Configuration/FeatureSection.h"
#include "Game/Services/Foundation/Configuration/RemoteConfiguration.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"

namespace Game::Services::Configuration {
namespace {

using Engine::JsonToken;
using Engine::ValueKind;
using Rewards::RewardType;
using namespace std::chrono_literals;

// Calls `visit` with every record of the type `Record` in `value`, at any depth.
template <class Record>
void ForEach(const Engine::ValueType& type, const void* value, const std::function<void(const Record&)>& visit) {
    if (type.kind == ValueKind::Record) {
        if (&type.record() == &Engine::DescribeRecord<Record>()) visit(*static_cast<const Record*>(value));
        for (const auto& member : type.record().members) ForEach(*member.type, member.In(value), visit);
    } else if (type.kind == ValueKind::List) {
        for (size_t i = 0; i < type.size(value); ++i) ForEach(*type.element, type.at(const_cast<void*>(value), i), visit);
    }
}

struct ShippedConfigurationTest : testing::Test {
    GameplayRemoteConfigs configs = ReadShippedConfiguration();
    std::set<std::string> sections;

    ShippedConfigurationTest() {
        const Engine::ManualClock clock;
        const Engine::ErrorReporter errors([](const std::exception_ptr&) {});
        Engine::Application application({.window = {.display = Engine::Drawing::Display::None}}, clock, errors);
        Engine::Container rooms;
        Engine::RegisterParts(application, rooms);
        Flow::InstallRooms(rooms);
        AddFeatureSections(rooms, configs);
        for (const auto& section : GameplayRemoteConfigs::Describe().members) sections.emplace(section.name);
        configs.others.ForEach([this](const std::string& name, const auto&, void*) { sections.insert(name); });
    }

    template <class Record>
    void ForEach(const std::function<void(const Record&)>& visit) {
        Configuration::ForEach<Record>(Engine::ValueTypeOf<GameplayRemoteConfigs>, &configs, visit);
        configs.others.ForEach([&](const std::string&, const Engine::RecordType& type, void* section) {
            for (const auto& member : type.members) Configuration::ForEach<Record>(*member.type, member.In(section), visit);
        });
    }
};

template <class Range, class Member>
std::set<std::string> SetOf(const Range& range, Member member) {
    std::set<std::string> values;
    for (const auto& element : range)
        EXPECT_TRUE(values.insert(std::invoke(member, element)).second) << std::invoke(member, element);
    return values;
}

TEST_F(ShippedConfigurationTest, EachSectionExistsOnceAndHasNoMistakes) {
    std::set<std::string> missing = sections;
    for (const auto& file : std::filesystem::directory_iterator("Assets/Settings/Configuration")) {
        const std::string json = Engine::WithoutComments(*Engine::Files::Read(file));
        EXPECT_EQ(Engine::FindMistakes(configs, json), std::vector<std::string>()) << file.path();

        Engine::JsonReader reader(json);
        reader.Next();
        while (reader.Next() == JsonToken::Name) {
            EXPECT_EQ(missing.erase(reader.Text()), 1u) << reader.Text() << " is unknown or also in another file";
            reader.Next();
            reader.Skip();
        }
    }
    // These languages have no levels.
    for (const char* code : {"Fr", "Pt", "It", "Ru", "Ja", "Ko", "Zh", "Nl", "Tr"})
        missing.erase("levelMapFileNames" + std::string(code));
    EXPECT_EQ(missing, std::set<std::string>());
}

TEST_F(ShippedConfigurationTest, EachRewardHasATypeAndAnAmount) {
    int count = 0;
    ForEach<Rewards::GameRewardEntry>([&](const auto& reward) {
        ++count;
        EXPECT_NE(reward.type, RewardType::None);
        EXPECT_GT(reward.amount, 0);
    });
    ForEach<NamedReward>([&](const NamedReward& reward) {
        EXPECT_TRUE(reward.Type().value_or(RewardType::None) != RewardType::None || reward.type == "DiggingToken")
            << reward.type;
        EXPECT_GT(reward.amount, 0);
    });
    ForEach<Conditions::ConfigCondition>(
        [](const auto& condition) { EXPECT_NE(condition.type, Conditions::ConditionType::None); });
    EXPECT_GT(count, 100);
}

// Marks the hours of a week in which an event runs.
struct Week {
    std::array<bool, 7 * 24> hours{};

    void Add(const Time::Schedule& schedule) {
        using namespace std::chrono;
        ASSERT_TRUE(schedule.IsValid());
        ASSERT_EQ(schedule.interval, weeks(1));
        ASSERT_LE(schedule.duration, weeks(1));
        const auto monday = floor<days>(schedule.first) - (weekday(floor<days>(schedule.first)) - Monday);
        const auto first = floor<std::chrono::hours>(schedule.first - monday).count();
        for (int hour = 0; hour < schedule.duration / 1h; ++hour) hours[(first + hour) % hours.size()] = true;
    }
};

TEST_F(ShippedConfigurationTest, ACrownEventAndAnotherEventAreAlwaysRunning) {
    Week crowns, digging, puzzle, race, lava, treasure;
    for (const auto& event : configs.cascadeEventsConfig.events) crowns.Add(event.schedule.ToSchedule());
    digging.Add(configs.diggingConfig.ToSchedule());
    puzzle.Add(configs.puzzleEventConfig.schedule.ToSchedule());
    race.Add(configs.raceConfig.ToSchedule());
    for (const auto& event : configs.lavaQuestsConfig.events) lava.Add(event.schedule.ToSchedule());
    for (const auto& schedule : configs.endlessTreasureConfig.schedule) treasure.Add(schedule.ToSchedule());
    for (size_t hour = 0; hour < crowns.hours.size(); ++hour) {
        EXPECT_TRUE(crowns.hours[hour]) << hour;
        const int others =
            digging.hours[hour] + puzzle.hours[hour] + race.hours[hour] + lava.hours[hour] + treasure.hours[hour];
        EXPECT_GE(others, 1) << hour;
        EXPECT_LE(others, 4) << "too many events run in hour " << hour;
        EXPECT_FALSE(digging.hours[hour] && puzzle.hours[hour]) << "a win gives both in hour " << hour;
    }
    const WinStreakConfig& streak = configs.winStreakConfig;
    EXPECT_EQ(std::chrono::weekday(std::chrono::floor<std::chrono::days>(streak.StartDateTime())), std::chrono::Tuesday);
    EXPECT_EQ(streak.RepeatInterval(), std::chrono::weeks(1));
    EXPECT_LT(streak.Duration(), streak.RepeatInterval());
}

// Two offers at a time would open two popups at each start of the game.
TEST_F(ShippedConfigurationTest, TheWeeklyOffersDoNotOverlap) {
    Week piggy, packs;
    for (const auto& schedule : configs.piggyBankConfig.schedule) piggy.Add(schedule.ToSchedule());
    for (const auto& event : configs.decoyOfferConfig.events) {
        for (const auto& schedule : event.schedule) packs.Add(schedule.ToSchedule());
    }
    for (size_t hour = 0; hour < piggy.hours.size(); ++hour) EXPECT_FALSE(piggy.hours[hour] && packs.hours[hour]) << hour;
}

// `FeaturesTest` compares the ids in the configuration with those of the features in the code.
TEST_F(ShippedConfigurationTest, DependenciesWidgetsAndFlagsHaveKnownIds) {
    const auto features = SetOf(configs.liveOpsConfig.liveOpsEntries, &LiveOpsConfigEntry::id);
    for (const auto& entry : configs.liveOpsConfig.liveOpsEntries) {
        for (const std::string& dependency : entry.dependendsOn) EXPECT_TRUE(features.contains(dependency)) << dependency;
    }
    for (const std::string& id : SetOf(configs.mainWidgetsConfig.widgets, &WidgetEntry::id)) {
        EXPECT_TRUE(features.contains(id)) << id;
    }
    for (const WidgetEntry& widget : configs.mainWidgetsConfig.widgets)
        EXPECT_NE(widget.Kind(), WidgetKind::Unknown) << widget.id;

    std::set<std::string> flags;
    for (const auto& flag :
         {FeatureFlags::FeatureFlagTest, FeatureFlags::NewUIFeatureFlag, FeatureFlags::FeatureFlagPuzzleEvent,
          FeatureFlags::CascadeEvents, FeatureFlags::Meta, FeatureFlags::NavigationBar, FeatureFlags::MetaOld,
          FeatureFlags::StarterBooster, FeatureFlags::FeatureFlagDigging, FeatureFlags::LavaQuest,
          FeatureFlags::EndlessTreasure, FeatureFlags::AppCharge, FeatureFlags::AdaptiveAds, FeatureFlags::PayerRvLimit,
          FeatureFlags::BirthdayOffer}) {
        flags.emplace(flag.value);
    }
    EXPECT_EQ(SetOf(configs.featureFlags.definitions, &FeatureFlagDefinition::key), flags);
}

TEST_F(ShippedConfigurationTest, EverythingForSaleHasAPrice) {
    const auto priced = SetOf(configs.storePricesConfig.prices, &StorePrice::id);
    std::set<std::string> sold{"noads",
                               configs.noAdsPackContentConfig.packId,
                               configs.premiumCoinsPackContentConfig.packId,
                               configs.piggyBankConfig.id,
                               configs.revivesMovesOffer.inApStoreKey,
                               configs.diggingConfig.diggingTokenOffer.at(0).id};
    for (const CoinsPack& pack : configs.shopConfig.shopBlocks.coinPacks) {
        if (!pack.IsRewarded()) sold.insert(pack.id);
    }
    for (const SpecialPack& pack : configs.shopConfig.shopBlocks.specialPacks) {
        sold.insert(pack.id);
        EXPECT_TRUE(pack.replacePackId.empty() || configs.shopConfig.GetReplacedPack(pack.replacePackId)) << pack.id;
    }
    for (const auto& offer : configs.starterOfferConfig.offerTypes) sold.insert(offer.productId);
    for (const auto& offer : configs.decoyOfferConfig.events.at(0).offerTypes) sold.insert(offer.id);
    for (const auto& offer : configs.birthdayOfferConfig.editions.at(0).offerTypes) sold.insert(offer.productId);
    for (const auto& step : configs.endlessTreasureConfig.events.at(0).treasureAwards) {
        if (step.type == "paid") sold.insert(step.id);
    }
    for (const auto& product : configs.appChargePaymentConfig.products) sold.insert(product.productId);
    for (const std::string& product : sold) EXPECT_TRUE(priced.contains(product)) << product;
    EXPECT_TRUE(configs.decoyOfferConfig.IsValid());
}

// The price of a reward in coins. 0 if it is not sold for coins.
int WorthOf(RewardType type, int amount) {
    switch (type) {
        case RewardType::Coins:
            return amount;
        case RewardType::Undo:
            return 50 * amount;
        case RewardType::Hint:
            return 100 * amount;
        case RewardType::Magnet:
        case RewardType::Hammer:
            return 250 * amount;
        case RewardType::Joker:
            return 300 * amount;
        default:
            return 0;
    }
}

TEST_F(ShippedConfigurationTest, AnOfferGivesMoreForItsPriceThanTheShop) {
    std::map<std::string, double> prices;
    for (const StorePrice& price : configs.storePricesConfig.prices) prices[price.id] = price.usdPrice;
    std::map<double, double> coinsPerDollar;
    for (const CoinsPack& pack : configs.shopConfig.shopBlocks.coinPacks) {
        if (!pack.IsRewarded()) coinsPerDollar[prices[pack.id]] = pack.amount / prices[pack.id];
    }
    EXPECT_TRUE(std::ranges::is_sorted(coinsPerDollar, {}, [](const auto& pack) { return pack.second; }));

    const auto check = [&](const std::string& product, const auto& rewards) {
        int worth = 0;
        for (const auto& reward : rewards) {
            if constexpr (std::is_same_v<std::decay_t<decltype(reward)>, NamedReward>) {
                worth += WorthOf(*reward.Type(), reward.amount);
            } else {
                worth += WorthOf(reward.type, reward.amount);
            }
        }
        const auto shop = coinsPerDollar.upper_bound(prices[product]);
        const double usual = shop == coinsPerDollar.begin() ? shop->second : std::prev(shop)->second;
        EXPECT_GT(worth / prices[product], usual) << product;
    };
    for (const auto& offer : configs.starterOfferConfig.offerTypes) {
        for (const auto& content : offer.contents) check(offer.productId, content.rewards);
    }
    for (const auto& offer : configs.decoyOfferConfig.events.at(0).offerTypes) check(offer.id, offer.contents.at(0).rewards);
    for (const auto& offer : configs.birthdayOfferConfig.editions.at(0).offerTypes)
        check(offer.productId, offer.contents.at(0).rewards);
    for (const auto& content : configs.premiumCoinsPackContentConfig.contents) check("premiumcoinpack", content.rewards);
    for (const auto& step : configs.endlessTreasureConfig.events.at(0).treasureAwards) {
        if (step.type == "paid") check(step.id, step.rewards);
    }
}

TEST_F(ShippedConfigurationTest, JokersAndMovesHaveConsistentPrices) {
    const SoftCurrencyConfig& prices = configs.softCurrencyConfig;
    EXPECT_EQ(prices.noMovesLeft.price, prices.boosterPrices.boosterWildJoker / configs.boostersConfig.wildJokerPerCoins);
    EXPECT_TRUE(prices.noMovesLeft.countOfMultiplay == 0 || prices.noMovesLeft.coefficient == 1);

    // A single move must cost less in the special offer than at its usual price.
    const RevivesMovesOfferConfig& offer = configs.revivesMovesOffer;
    for (int32_t cards = offer.reviveOfferMinMoves + 1; cards <= 30; ++cards) {
        const float wanted = std::ceil(static_cast<float>(cards) * offer.reviveOfferMovesCoefficient / 5) * 5;
        const float moves = std::min(wanted, static_cast<float>(offer.reviveOfferLimitMoves));
        EXPECT_LT(static_cast<float>(offer.reviveOfferCoinsCost) / moves,
                  static_cast<float>(prices.outOfMoves.price) / static_cast<float>(configs.boostersConfig.amountMovesRevive))
            << cards;
    }
}

TEST_F(ShippedConfigurationTest, EveryRegionCanBeBuiltToTheEnd) {
    const auto& table = configs.metaRegionBalanceConfigTable;
    ASSERT_EQ(table.keys.size(), table.configs.size());
    for (const auto& region : configs.metaRegionCatalogConfig.regions) {
        const auto key = std::ranges::find(table.keys, region.configRef);
        ASSERT_NE(key, table.keys.end()) << region.configRef;
        const MetaRegionBalanceConfig& balance = table.configs[key - table.keys.begin()];
        std::map<std::string, size_t> built;
        int32_t xp = 0;
        for (bool hasBuilt = true; hasBuilt;) {
            hasBuilt = false;
            for (const auto& object : balance.objects) {
                size_t& steps = built[object.objectId];
                if (steps == object.steps.size()) continue;
                const auto& step = object.steps[steps];
                if (!std::ranges::all_of(step.requires_,
                                         [&](const auto& need) { return built[need.objectId] >= size_t(need.step); }))
                    continue;
                ++steps;
                xp += step.rewardXp;
                hasBuilt = true;
            }
        }
        for (const auto& object : balance.objects) EXPECT_EQ(built[object.objectId], object.steps.size()) << object.objectId;
        for (const auto& reward : balance.xpRewards) EXPECT_LE(reward.requiredXp, xp) << region.regionId;
    }
}

struct Builder {
    int winsADay;
    int weeks;
    int leastBuildingDaysAWeek;
};
struct BuilderTest : ShippedConfigurationTest, testing::WithParamInterface<Builder> {};
INSTANTIATE_TEST_SUITE_P(Some, BuilderTest, testing::Values(Builder{3, 4, 3}, Builder{7, 12, 2}));

// Simulates a player who builds as soon as they have enough stars. They get stars only from daily rewards, crowns and
// the XP of their buildings.
TEST_P(BuilderTest, ThePlayerCanBuildSomethingEveryFewDaysForWeeks) {
    const auto [winsADay, weeks, leastBuildingDaysAWeek] = GetParam();
    // Crowns for an average win at the first try.
    constexpr int CrownsForCategories = 11, CrownsForGoldenCards = 17;
    int stars = 0;
    const auto receive = [&](const auto& rewards) {
        for (const auto& reward : rewards) stars += reward.type == RewardType::Stars ? reward.amount : 0;
    };

    const auto& table = configs.metaRegionBalanceConfigTable;
    auto region = table.configs.begin();
    std::map<std::string, size_t> built;
    int32_t xp = 0;
    const auto build = [&] {
        for (const auto& object : region->objects) {
            size_t& steps = built[object.objectId];
            if (steps == object.steps.size() || object.steps[steps].costStars > stars) continue;
            const auto& step = object.steps[steps];
            if (!std::ranges::all_of(step.requires_,
                                     [&](const auto& need) { return built[need.objectId] >= size_t(need.step); }))
                continue;
            ++steps;
            stars -= step.costStars;
            for (const auto& reward : region->xpRewards) {
                if (xp < reward.requiredXp && reward.requiredXp <= xp + step.rewardXp) receive(reward.rewards);
            }
            xp += step.rewardXp;
            return true;
        }
        return false;
    };

    const DailyRewardsConfig& daily = configs.dailyRewardsConfig;
    std::vector<int> daysWithBuilding(weeks);
    const CascadeEventData* event = nullptr;
    int crowns = 0;
    size_t stage = 0;
    for (int day = 0; day < 7 * weeks; ++day) {
        receive(daily.rewardsByWeek[day / 7 % daily.rewardsByWeek.size()].rewardsByDay[day % 7].rewards);
        for (const auto& gift : daily.monthlyRewards) {
            if (gift.daysRequired == day + 1) receive(gift.rewards);
        }
        // Categories give crowns from Monday to Wednesday, golden cards on the other days.
        const bool isForCategories = day % 7 < 3;
        const CascadeEventData& today = configs.cascadeEventsConfig.events.at(isForCategories ? 0 : 1);
        if (std::exchange(event, &today) != &today) crowns = 0, stage = 0;
        crowns += winsADay * (isForCategories ? CrownsForCategories : CrownsForGoldenCards);
        for (; stage < today.stages.size() && crowns >= today.stages[stage].crownsRequired; ++stage) {
            crowns -= today.stages[stage].crownsRequired;
            if (today.stages[stage].reward.Type() == RewardType::Stars) stars += today.stages[stage].reward.amount;
        }

        bool hasBuilt = false;
        while (build()) {
            hasBuilt = true;
            const bool isComplete = std::ranges::all_of(
                region->objects, [&](const auto& object) { return built[object.objectId] == object.steps.size(); });
            if (!isComplete) continue;
            ASSERT_NE(++region, table.configs.end()) << "the town is complete after " << day + 1 << " days";
            built.clear();
            xp = 0;
        }
        daysWithBuilding[day / 7] += hasBuilt;
    }
    for (const int days : daysWithBuilding) EXPECT_GE(days, leastBuildingDaysAWeek);
}

TEST_F(ShippedConfigurationTest, AdBreaksAreConfiguredForEachDifficulty) {
    for (const auto* breaks : {&configs.adsBreakConfigs.adsLevelDifficulties,
                               &configs.adsConfig.adaptiveAds.ingameInterBuckets.at(0).adsLevelDifficulties}) {
        std::set<int32_t> difficulties;
        for (const auto& difficulty : *breaks) difficulties.insert(difficulty.levelDifficulty);
        EXPECT_EQ(difficulties, (std::set<int32_t>{-1, 0, 1, 2, 3, 4}));
    }
}

TEST_F(ShippedConfigurationTest, EachLanguageHasTheConfiguredNumberOfLevels) {
    const std::map<std::string, std::string> folders{{"en", "En"}, {"de", "De"}, {"es", "Es"}};
    for (const CodeData& language : configs.availableLocales.codes) {
        int32_t levels = 0;
        for (const auto& file : std::filesystem::directory_iterator("Assets/Levels/" + folders.at(language.code))) {
            std::ifstream text(file.path());
            for (std::string line; std::getline(text, line);) levels += line.starts_with("Level ");
        }
        EXPECT_EQ(language.levelsCount, levels) << language.code;
    }
}

}
}
