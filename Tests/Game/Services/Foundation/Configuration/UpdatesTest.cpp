/*
 * Checks how changes of the remote configuration reach the game's services. The first tests call
 * OnConfigUpdated by hand with Success or Error and look at the effect on feature flags, the
 * analytics event filter and the configuration hash. The UpdatesTest tests start a whole Game, a
 * simulated phone that talks to a TestBackend, let simulated seconds pass and compare
 * configuration values, announcements and request counts. The backend outlives the Game objects of
 * a test, so a second Game acts as a restart of the app with the data that the first one left
 * behind.
 */
#include <gtest/gtest.h>

#include "Engine/Files/Files.h"
#include "Game/Services/Foundation/Configuration/AnalyticsUpdateHandlers.h"
#include "Game/Services/Foundation/Configuration/ConfigurationInstaller.h"
#include "Game/Services/Foundation/Configuration/FeatureFlagService.h"
#include "Game/Services/Foundation/Configuration/FeatureSection.h"
#include "Game/Services/Foundation/Configuration/RemoteConfiguration.h"
#include "Game/Services/Foundation/Configuration/Sections/Ads.h"
#include "Game/Services/Foundation/Configuration/Sections/Application.h"
#include "Game/Services/Foundation/Configuration/Sections/Economy.h"
#include "Game/Services/Foundation/Configuration/SegmentationUpdatePolicyRunner.h"
#include "Modules/Analytics/AnalyticsService.h"
#include "Tests/Modules/Backend/Phone.h"
#include "Tests/Modules/Logging/LogRecorder.h"

namespace Game::Services::Configuration {
namespace {

using Velmora::Ads::AdElementType;
using Velmora::Analytics::AnalyticsType;

// The service sees a change of config.definitions in its next lookup, without an announced update.
// What a Success adds is the check of the list, which logs its faults.
TEST(FeatureFlagServiceTest, AFeatureIsOnOnlyIfTheConfigurationSaysSo) {
    Velmora::Logging::LogRecorder logger;
    FeatureFlagsConfig config;
    FeatureFlagService flags(config, logger);
    EXPECT_FALSE(flags.IsEnabled(FeatureFlags::LavaQuest));
    EXPECT_EQ(flags.Evaluate(FeatureFlags::LavaQuest).key, "feature.lava_quest");

    // The three entries for "feature.meta" are false, true and true, and the last one counts, so
    // Meta is on. A blank key cannot be switched on, and "Feature.Digging" does not switch on
    // FeatureFlagDigging.
    config.definitions = {{"feature.lava_quest", true}, {"feature.meta", false}, {"Feature.Digging", true}, {" ", true},
                          {"feature.meta", true},       {"feature.meta", true}};
    const std::pair<FeatureFlagKey, bool> cases[] = {{FeatureFlags::LavaQuest, true},
                                                     {FeatureFlags::Meta, true},
                                                     {FeatureFlags::FeatureFlagDigging, false},
                                                     {{" "}, false},
                                                     {{""}, false}};
    for (const auto& [key, isEnabled] : cases) EXPECT_EQ(flags.IsEnabled(key), isEnabled) << key.value;

    flags.OnConfigUpdated(ConfigUpdateResult::Error);
    // Neither the lookups above nor a failed update may log the faults of the list.
    EXPECT_TRUE(logger.lines.empty());
    flags.OnConfigUpdated(ConfigUpdateResult::Success);
    const std::string duplicate =
        "Warning: [FeatureFlagSnapshotProvider] Duplicate feature flag key 'feature.meta'. Last value wins.";
    // The entry at index 3 is reported first, then the repetitions at 4 and 5. Index 1 is the
    // first use of "feature.meta" and gives no warning.
    EXPECT_EQ(logger.lines,
              (std::vector<std::string>{
                  "Warning: [FeatureFlagSnapshotProvider] Feature flag at index 3 was skipped because key is empty.",
                  duplicate, duplicate}));
    logger.lines.clear();
    // A new service reports the same three faults by the end of its first lookup, without waiting
    // for an update.
    FeatureFlagService(config, logger).IsEnabled(FeatureFlags::Meta);
    EXPECT_EQ(logger.lines.size(), 3u);
}

TEST(AnalyticsUpdateHandlersTest, EventsAreNotSentToExcludedServices) {
    Velmora::Analytics::AnalyticsEventFilter filter;
    // Collects, by event, the bits of the services that the event is withheld from. An event
    // without a filter gets no entry, so "e" and "h" have to be absent from the expected map.
    const auto filtered = [&filter] {
        std::map<std::string, int32_t> types;
        for (const char* event : {"a", "b", "c", "d", "e", "f", "g", "h"}) {
            for (const AnalyticsType type : GetIndividualFlags(AnalyticsType::AllPossible)) {
                if (filter.IsFilterSet(event, type)) types[event] |= static_cast<int32_t>(type);
            }
        }
        return types;
    };
    AnalyticsEventFilterConfig config{.excludedEvents = {{{"a", "b"}, {"inhouse", "FIREBASE"}},
                                                         {{"c"}, {"All"}},
                                                         {{"d"}, {}},
                                                         {{"e"}, {"nobody"}},
                                                         {{}, {"InHouse"}},
                                                         {{"f"}, {"Facebook, InHouse"}},
                                                         {{"g"}, {"6"}},
                                                         {{"h"}, {"Facebook, nobody"}}}};
    AnalyticsEventFilterUpdateHandler handler(config, &filter);
    handler.OnConfigUpdated(ConfigUpdateResult::Success);
    // "a" is InHouse plus Firebase, 9, and "f" is Facebook plus InHouse, 12, so InHouse is 8,
    // Firebase 1 and Facebook 4. The name "All" gives 3, but an empty list gives all four bits,
    // 15. The text "6" is taken as the bits 4 and 2. One unknown name voids its whole text: "h"
    // gets nothing instead of 4.
    const std::map<std::string, int32_t> expected{{"a", 9}, {"b", 9}, {"c", 3}, {"d", 15}, {"f", 12}, {"g", 6}};
    EXPECT_EQ(filtered(), expected);
    config.excludedEvents.clear();
    // A failed update keeps the old filter even though the list is now empty. The next Success
    // replaces the filter, which also removes entries that are gone from the list.
    handler.OnConfigUpdated(ConfigUpdateResult::Error);
    EXPECT_EQ(filtered(), expected);
    handler.OnConfigUpdated(ConfigUpdateResult::Success);
    EXPECT_TRUE(filtered().empty());
}

// Of the three updates one reaches the analytics: the first Success comes before a hash is set,
// and the Error is ignored even though there is a hash by then.
TEST(AnalyticsUpdateHandlersTest, InHouseAnalyticsGetsTheHashOfTheConfiguration) {
    struct Analytics : Velmora::Analytics::IInHouseAnalyticsInitializer {
        std::vector<std::string> hashes;
        void Initialize(const Velmora::Analytics::BaseParams&) override {}
        void ConfigureParams(const Velmora::Analytics::RuntimeParams& params) override {
            hashes.push_back(params.configHash);
        }
    } analytics;
    RemoteConfiguration configuration;
    InHouseConfigHashUpdateHandler handler(configuration, &analytics);
    handler.OnConfigUpdated(ConfigUpdateResult::Success);
    configuration.data.configHash = "a1";
    handler.OnConfigUpdated(ConfigUpdateResult::Error);
    handler.OnConfigUpdated(ConfigUpdateResult::Success);
    EXPECT_EQ(analytics.hashes, std::vector<std::string>{"a1"});
}

// The initial values here apply to members that the server's JSON does not mention: with {"prize":
// 20}, minLevel stays 5.
struct TrialConfig {
    int32_t minLevel = 5;
    int32_t prize = 10;
    RECORD(TrialConfig);
};
RECORD_MEMBERS(TrialConfig, "Tests.TrialConfig", minLevel, prize)

struct UpdatesTest : testing::Test {
    // The result is not looked at, so a failed update would be counted as well.
    struct Announcements : IRemoteConfigUpdateHandler {
        int count = 0;
        void OnConfigUpdated(ConfigUpdateResult) override { ++count; }
    };

    // The container gets its instances and sections before the first Get, so that the objects
    // created by it find them. Signing in comes last, when the update source and segmentation are
    // ready.
    struct Game : Velmora::Phone {
        explicit Game(Velmora::TestBackend& testBackend) : Phone(testBackend) {
            logging.globalLogger.isLogging = true;
            container->Instance(announcements).As<IRemoteConfigUpdateHandler>();
            container->Single<Storage::PlayerPrefsStorage>(
                [this](Engine::Container&) { return std::make_unique<Storage::PlayerPrefsStorage>(preferences); });
            container->Instance(logins);
            InstallConfiguration(*container, folder);
            RegisterSection<TrialConfig>(*container, "trialConfig");
            // The result is dropped. The call is there so that the update source exists before the
            // sign-in.
            container->Get<RemoteConfigUpdateSource>();
            Finish(container->Get<Velmora::Segmentation::RemoteSegmentationService>().Initialize());
            SignIn();
        }

        Velmora::Login::LoginStatusDispatcher logins;
        Announcements announcements;
        const ShopConfig& Shop() { return container->Get<ShopConfig>(); }
        SegmentationUpdatePolicyRunner& Runner() { return container->Get<SegmentationUpdatePolicyRunner>(); }
        EcpmProvider& Ecpm() { return container->Get<EcpmProvider>(); }
    };

    // The seconds are simulated. After each, the test sleeps for a real millisecond, so that the backend can answer.
    void PassSeconds(int seconds) {
        for (; seconds > 0; --seconds) {
            backend.live.frame.Run(1);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }
    // Replaces the whole configuration on the server, so a section that is left out of the text is
    // gone from it.
    void Configure(std::string_view sections) { Engine::Files::Write(backend.folder / "configuration.json", sections); }
    int Checks() { return backend.server.CallsTo("api/configuration-change/check"); }
    int Fetches() { return backend.server.CallsTo("api/configuration"); }

    Velmora::TestBackend backend;
};

TEST_F(UpdatesTest, ANewPlayerGetsTheirConfigurationWithinTheFirstSession) {
    {
        Game game(backend);
        // This reference is taken before the update and shows 99 after it, so a section is changed
        // in place and services may keep such references.
        const ShopConfig& shop = game.Shop();
        game.Finish(game.Runner().FollowSignIns());
        PassSeconds(10);
        Configure(R"({"shopConfig": {"minLevel": 99, "maxLevel": 100}})");
        EXPECT_TRUE(backend.live.RunUntil([&] { return game.announcements.count == 2; }));
        EXPECT_EQ(shop.minLevel, 99);
        const int checks = Checks();
        // Once the player has their configuration, the checks stop: the change to 100 goes
        // unnoticed for the next 60 seconds.
        Configure(R"({"shopConfig": {"minLevel": 100}})");
        PassSeconds(60);
        EXPECT_EQ(Checks(), checks);
    }
    Game second(backend);
    // The value comes from what the first session saved. The server already has 100, but nothing
    // has been fetched or announced in this session, and following the sign-ins below sends no
    // check either.
    EXPECT_EQ(second.Shop().minLevel, 99);
    EXPECT_EQ(second.announcements.count, 0);
    EXPECT_TRUE(backend.folder.Read("phone/Current.log").find("In the new configuration shopConfig.maxLevel is unknown") !=
                std::string::npos);
    const int checks = Checks();
    second.Finish(second.Runner().FollowSignIns());
    PassSeconds(20);
    EXPECT_EQ(Checks(), checks);
}

TEST_F(UpdatesTest, AFeatureCanHaveItsOwnSection) {
    Configure(R"({"trialConfig": {"prize": 20, "maxLevel": 100}})");
    {
        Game game(backend);
        const auto& trial = game.container->Get<TrialConfig>();
        // The server has 20 from the start, but the initial value is in use until the runner has
        // brought the new configuration.
        EXPECT_EQ(trial.prize, 10);
        game.Finish(game.Runner().FollowSignIns());
        EXPECT_TRUE(backend.live.RunUntil([&] { return game.announcements.count > 0; }));
        EXPECT_EQ(trial.prize, 20);
        EXPECT_EQ(trial.minLevel, 5);
    }
    EXPECT_EQ(Game(backend).container->Get<TrialConfig>().prize, 20);
    const std::string log = backend.folder.Read("phone/Current.log");
    EXPECT_NE(log.find("In the new configuration trialConfig.maxLevel is unknown"), std::string::npos);
    // The section itself must be known through RegisterSection. Just its unlisted member maxLevel
    // is reported.
    EXPECT_EQ(log.find("trialConfig is unknown"), std::string::npos);
}

TEST_F(UpdatesTest, TheGameStopsAskingForANewConfigurationAfterAWhile) {
    Game game(backend);
    game.Finish(game.Runner().FollowSignIns());
    PassSeconds(200);
    const int checks = Checks();
    // The wide bounds leave the exact schedule open. What matters is that some checks are sent and
    // that their number no longer grows after 200 seconds.
    EXPECT_GE(checks, 4);
    EXPECT_LE(checks, 21);
    PassSeconds(60);
    EXPECT_EQ(Checks(), checks);
}

TEST_F(UpdatesTest, TheFirstUsableEcpmOfAnInterstitialIsSavedAndANewConfigurationIsFetched) {
    {
        Game game(backend);
        // Creates the runner before the values arrive. FollowSignIns is not called here, so the
        // update has to be caused by the eCPM.
        game.Runner();
        // The last column is the eCPM known after that row. Zero, the network "facebook" and a
        // rewarded ad are passed over. Then 0.8 is saved, and the later 2.0 does not replace it.
        const std::tuple<AdElementType, double, const char*, double> loaded[] = {
            {AdElementType::Interstitial, 0, "A", 0},     {AdElementType::Interstitial, 1.25, "facebook", 0},
            {AdElementType::Rewarded, 9, "A", 0},         {AdElementType::Interstitial, 0.8, "A", 0.8},
            {AdElementType::Interstitial, 2.0, "A", 0.8},
        };
        for (const auto& [type, ecpm, network, known] : loaded) {
            game.Ecpm().HandleEcpmReceived(type, ecpm, network);
            EXPECT_EQ(game.Ecpm().InterEcpm(), known) << ecpm;
        }
        EXPECT_TRUE(backend.live.RunUntil([&] { return game.announcements.count > 0; }));
        // More time passes to show that the one saved value leads to one fetch and no repetition.
        PassSeconds(20);
        EXPECT_EQ(Fetches(), 1);
    }
    // A new Game on the same phone still knows the value, so it was stored and not just held in
    // memory.
    EXPECT_EQ(Game(backend).Ecpm().InterEcpm(), 0.8);
}

}
}
