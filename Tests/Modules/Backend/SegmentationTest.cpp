/*
 * Checks how a configuration travels from the server through RemoteSegmentationService into the
 * Config that the game reads, and from there into a compressed cache for the next start. Configure
 * changes what the server delivers, Game is a Phone with the segmentation installed and
 * initialized, and Values shows what is in effect. Since each new Game uses the same folder,
 * creating another one is a restart. The default values of Lives play the part of the
 * configuration shipped with the game.
 */
#include <gtest/gtest.h>

#include "Engine/Compression/Gzip.h"
#include "Engine/Files/Files.h"
#include "Modules/Segmentation/RemoteSegmentationProvider.h"
#include "Tests/Modules/Backend/Phone.h"

namespace Velmora::Segmentation {
namespace {

struct Lives {
    // The tests recognize the source of a value by its number: 5 is the shipped one, 7 comes from
    // the configured server, 9 from a simulated answer and 3 from an old cache.
    int32_t maximum = 5;
    int32_t minutes = 30;
    RECORD(Lives);
};
RECORD_MEMBERS(Lives, "Tests.Lives", maximum, minutes)

struct Sections {
    Lives lives;
    Lives other;
    RECORD(Sections);
};
RECORD_MEMBERS(Sections, "Tests.Sections", lives, other)

using Config = RemoteData<Sections>;

struct SegmentationTest : testing::Test {
    struct Game : Phone {
        explicit Game(TestBackend& testBackend) : Phone(testBackend) {
            // The services write into this object, so Values sees an applied configuration without
            // asking them. It is initialized before the body of the constructor runs.
            container->Instance(config);
            InstallSegmentation<Config>(*container, folder);
            // Reads the cache, so a test has to prepare the file before it creates the Game.
            Finish(Service().Initialize());
        }
        RemoteSegmentationService& Service() { return container->Get<RemoteSegmentationService>(); }
        const Sections& Values() { return config.data.configs; }
        bool Fetch() { return Finish(Service().Fetch()); }

        Config config;
    };

    void Configure(std::string_view sections) { Engine::Files::Write(backend.folder / "configuration.json", sections); }

    TestBackend backend;
    // Must match the folder of a Phone with the default id.
    const std::filesystem::path cache = backend.folder / "phone" / "remote_config_data.config";
};

TEST_F(SegmentationTest, TheFetchedConfigurationIsUsedAtOnceAndAtTheNextStart) {
    {
        // The inner block ends this game before the next one starts in the same folder.
        Game game(backend);
        EXPECT_EQ(game.Values().lives.maximum, 5);
        game.SignIn();
        Configure(R"({"lives":{"maximum":7}})");
        std::vector<ConfigUpdateResult> updates;
        const auto subscription =
            game.Service().ConfigUpdated.Subscribe([&](ConfigUpdateResult result) { updates.push_back(result); });
        EXPECT_TRUE(game.Finish(game.Service().IsUpdateRequired()));
        EXPECT_TRUE(game.Fetch());
        EXPECT_FALSE(game.Finish(game.Service().IsUpdateRequired()));
        EXPECT_EQ(game.Values().lives.maximum, 7);
        // The server sends only maximum; a field that is absent from the answer keeps its shipped
        // value.
        EXPECT_EQ(game.Values().lives.minutes, 30);
        EXPECT_EQ(game.config.data.user.id, game.user.Account()->userId);

        backend.server.SimulateFault({.status = 500});
        EXPECT_FALSE(game.Fetch());
        EXPECT_EQ(updates, (std::vector{ConfigUpdateResult::Success, ConfigUpdateResult::Error}));
    }
    Game again(backend);
    EXPECT_EQ(again.Values().lives.maximum, 7);
    again.Service().Clear();
    // Clear has also removed the cached values, or this start would still show 7.
    EXPECT_EQ(Game(backend).Values().lives.maximum, 5);
}

TEST_F(SegmentationTest, AnalyticsGetsTheHashOfTheCurrentConfiguration) {
    struct Recorder : Analytics::IInHouseAnalyticsInitializer {
        void Initialize(const Analytics::BaseParams&) override {}
        void ConfigureParams(const Analytics::RuntimeParams& params) override { hashes.push_back(params.configHash); }
        std::vector<std::string> hashes;
    } analytics;
    Game game(backend);
    // Set before Initialize, which reports the current hash at once.
    game.config.data.configHash = "shipped";
    RemoteSegmentationProvider<Config> provider(analytics, game.container->Get<RemoteSegmentationServiceOf<Config>>());
    provider.Initialize();
    game.SignIn();
    // The failed fetch must not report a hash, so there are two entries at the end and not three.
    backend.server.SimulateFault({.status = 500});
    EXPECT_FALSE(game.Fetch());
    backend.server.SimulateFault(
        {.status = 200, .body = R"({"data":{"configs":{"lives":{"maximum":9}},"configHash":"new"}})"});
    EXPECT_TRUE(game.Fetch());
    EXPECT_EQ(analytics.hashes, (std::vector<std::string>{"shipped", "new"}));
}

TEST_F(SegmentationTest, TheShippedConfigurationIsUsedUntilOneIsFetched) {
    EXPECT_EQ(Game(backend).Values().lives.maximum, 5);
    // A start without a fetch writes no cache, so a later version of the game can bring its own
    // values.
    EXPECT_FALSE(std::filesystem::exists(cache));
    // Older versions of the game cached the configuration that they were shipped with. It must not replace the one of
    // this version.
    Config former;
    former.data.configs.lives.maximum = 3;
    Engine::Files::Write(cache, Engine::Compression::Gzip(Engine::ToJson(former)));
    EXPECT_EQ(Game(backend).Values().lives.maximum, 5);
}

TEST_F(SegmentationTest, TheGameStartsWithADamagedCache) {
    // One text for each step of reading that can fail: unpacking, parsing, and JSON that breaks
    // off in the middle.
    for (const std::string& damaged :
         {std::string("no gzip"), Engine::Compression::Gzip("no JSON"), Engine::Compression::Gzip(R"({"data":)")}) {
        Engine::Files::Write(cache, damaged);
        Game game(backend);
        EXPECT_EQ(game.Values().lives.maximum, 5);
    }
    // A folder with the name of the cache file makes writing fail, as on a full disk.
    std::filesystem::remove(cache);
    // The inner folder keeps the outer one from being empty, so it cannot simply be deleted or
    // replaced by a file.
    std::filesystem::create_directories(cache / "in the way");
    Game game(backend);
    game.SignIn();
    Configure(R"({"lives":{"maximum":7}})");
    // The fetch counts as a success because the values are in use; only the next start has to do
    // without them.
    EXPECT_TRUE(game.Fetch());
    EXPECT_EQ(game.Values().lives.maximum, 7);
}

TEST_F(SegmentationTest, InvalidAnswersAreNeitherAppliedNorCached) {
    Game game(backend);
    game.SignIn();
    const auto kept = Engine::Files::Read(cache);
    // Blocked updates are held back instead of applied, so both ways have to reject a bad answer.
    for (const bool isBlocked : {false, true}) {
        game.Service().BlockConfigUpdate(isBlocked);
        // The JSON ends too early, after a readable 9. Nothing of it may be used, not even the
        // part before the break.
        backend.server.SimulateFault({.status = 200, .body = R"({"data":{"configs":{"lives":{"maximum":9}}},)"});
        EXPECT_FALSE(game.Fetch());
        EXPECT_EQ(game.Values().lives.maximum, 5);
        EXPECT_EQ(Engine::Files::Read(cache), kept);
        // These are valid JSON but contain no configuration. What Fetch returns is left open; it
        // matters only that the cache is not overwritten.
        for (const char* empty :
             {"{}", R"({"data":null})", R"({"data":{"user":{"id":1}}})", R"({"data":{"configs":null}})"}) {
            backend.server.SimulateFault({.status = 200, .body = empty});
            game.Fetch();
            EXPECT_EQ(Engine::Files::Read(cache), kept) << empty;
        }
    }
}

TEST_F(SegmentationTest, AFetchedConfigurationIsAppliedOnlyAfterUpdatesAreUnblocked) {
    Game game(backend);
    game.SignIn();
    Configure(R"({"lives":{"maximum":7}})");
    game.Service().BlockConfigUpdate(true);
    // True means that the configuration was received, not that it is in effect. It waits until
    // ApplyConfig is called after the block is lifted.
    EXPECT_TRUE(game.Fetch());
    EXPECT_FALSE(game.Service().ApplyConfig());
    EXPECT_EQ(game.Values().lives.maximum, 5);
    game.Service().BlockConfigUpdate(false);
    EXPECT_TRUE(game.Service().ApplyConfig());
    EXPECT_EQ(game.Values().lives.maximum, 7);
}

TEST_F(SegmentationTest, FetchesRunOneAfterAnotherAndCancelledOnesAreNotSent) {
    Game game(backend);
    game.SignIn();
    Engine::CancellationSource source;
    // None of the three is finished yet, so the second and third wait behind the first.
    auto first = game.Service().Fetch();
    auto second = game.Service().Fetch({}, {}, source.Token());
    auto third = game.Service().Fetch();
    // The second is cancelled before its turn. It must neither reach the server nor hold up the
    // third, so two calls are counted.
    source.Cancel();
    EXPECT_TRUE(game.Finish(std::move(first)));
    EXPECT_TRUE(second.Status() == Engine::TaskStatus::Cancelled);
    EXPECT_TRUE(game.Finish(std::move(third)));
    EXPECT_EQ(backend.server.CallsTo("api/configuration"), 2);
}

}
}
