#include "Engine/Crypto/Hash.h"
#include "Modules/Assets/AssetsLoaderService.h"
#include "Modules/FeatureAssets/FeatureAssetsInstaller.h"
#include "Modules/Memory/MemoryContextRoot.h"
#include "Tests/Engine/Web/CannedServer.h"
#include "Tests/Modules/Backend/Phone.h"
#include "Tests/Modules/Logging/LogRecorder.h"

namespace Velmora::FeatureAssets {
namespace {

using namespace AssetService;
using Assets::AddressableAssetReference;
using Assets::FeatureAssetReference;
using Assets::FeatureVariantReference;

struct Dig {
    static constexpr std::string_view FeatureName = "DiggingDynamicAsset";
    std::string motto;
    std::string tile;
    RECORD(Dig);
};
RECORD_MEMBERS(Dig, "Dig", motto, tile)

struct Region {
    SceneReference scene;
    RECORD(Region);
};
RECORD_MEMBERS(Region, "Region", scene)

struct AssetList {
    std::vector<AssetMetadata> assets;
    RECORD(AssetList);
};
RECORD_MEMBERS(AssetList, "AssetList", assets)

struct FeatureBackend : TestBackend {
    std::string Offer(const std::string& key, const Engine::Assets::BundleFile& bundle) {
        const auto file = bundle.Write();
        std::string bytes(reinterpret_cast<const char*>(file.data()), file.size());
        std::erase_if(list.assets, [&](const AssetMetadata& asset) { return asset.key == key; });
        list.assets.push_back({.hash = Engine::Crypto::Sha256(bytes),
                               .key = key,
                               .path = "/" + key + ".bundle",
                               .sizeBytes = std::ssize(bytes),
                               .version = 1});
        folder.Write("content/quillbrook/v2/" + key + ".bundle", bytes);
        folder.Write("content/quillbrook/v2/assets.json", Engine::ToJson(list));
        return bytes;
    }
    std::string OfferDig(const std::string& motto) {
        Engine::Assets::BundleFile bundle;
        bundle.texts = {{"catalog.json", R"({"motto": ")" + motto + R"(", "tile": "diggingdynamicasset-beach-tile"})"},
                        {"Tile.xml", "<template><object name='Sand'/></template>"}};
        bundle.texts["Sand.txt"] = std::string(1 << 20, '.');  // long enough for several progress reports
        bundle.pictures.pages.emplace_back(8, 8);
        bundle.pictures.entries.push_back({{.name = "beach-crab", .source = {0, 0, 4, 4}}, 0});
        return Offer("digging_beach", bundle);
    }
    int Downloads() const { return server.CallsTo("content/quillbrook/v2/digging_beach.bundle"); }

    AssetList list;
};

// A second Game is the same game after a restart.
struct Game : Phone {
    explicit Game(FeatureBackend& server) : Game(server, server.server.Url() + "/content/") {}
    Game(FeatureBackend& server, const std::string& files) : Phone(server) {
        SignIn();
        service.Initialize(files);
        catalog.Register<Dig>("Beach", "digging_beach");
    }

    template <class T, class Reference>
    const T* Load(const Reference& reference) {
        return Finish(assets.LoadAssetAsync<T>(reference, memory->MemoryContext())).asset;
    }
    std::string Motto() {
        const auto* dig = Load<Dig>(FeatureVariantReference<Dig>("beach"));
        RememberAnswers();
        return dig ? dig->motto : "-";
    }

    // Waits until the backend's answers are saved on the disk. The cache saves new ones once a second.
    void RememberAnswers() {
        const double end = backend.live.frame.Time() + 1.1;
        backend.live.RunUntil([&] { return backend.live.frame.Time() > end; });
        worker.Finish();
    }

    Engine::World world{backend.live.frame};
    Engine::ComponentTypes types;
    Engine::Templates templates{folder, types};
    Engine::Assets::SpriteStore sprites;
    Engine::Container& features = [this]() -> Engine::Container& {
        container->Instance(templates);
        container->Instance(sprites);
        InstallFeatureAssets(*container, folder);
        return *container;
    }();
    AssetServiceClient& service = features.Get<AssetServiceClient>();
    FeatureAssetCatalog& catalog = features.Get<FeatureAssetCatalog>();
    BundleStore& bundles = features.Get<BundleStore>();
    Logging::LogRecorder log;
    std::optional<Memory::MemoryContextRoot> memory{std::in_place, backend.live.frame};
    Assets::AssetsLoaderService assets{
        {templates, sprites}, world, log, &features.Get<FeatureAssetClient>(), {.resources = folder, .data = folder}};
};

TEST(FeatureAssetsTest, ABundleIsDownloadedOnceAndUnloadedAfterItsUse) {
    FeatureBackend backend;
    backend.OfferDig("deeper");
    {
        Game game(backend);
        const FeatureVariantReference<Dig> dig("Beach");
        std::vector<float> told;
        auto first = game.assets.LoadAssetAsync<Dig>(dig, game.memory->MemoryContext());
        auto second = game.assets.LoadAssetAsync<Dig>(dig, game.memory->MemoryContext(), {},
                                                      [&](float part) { told.push_back(part); });
        const auto* loaded = game.Finish(std::move(first)).asset;
        ASSERT_TRUE(loaded);
        EXPECT_EQ(loaded->motto, "deeper");
        EXPECT_EQ(game.Finish(std::move(second)).asset, loaded);
        EXPECT_EQ(backend.Downloads(), 1);
        EXPECT_TRUE(std::ranges::is_sorted(told));
        EXPECT_TRUE(std::ranges::any_of(told, [](float part) { return part > 0 && part < 1; }));
        EXPECT_EQ(told.back(), 1);

        EXPECT_TRUE(game.sprites.FindSprite("beach-crab"));
        const FeatureAssetReference<Dig> tile("Beach", &Dig::tile);
        EXPECT_EQ(game.Load<Assets::ObjectTemplate>(tile)->Create(game.world.Root()).Name(), "Sand");
        EXPECT_EQ(game.Load<Region>(dig), nullptr);
        EXPECT_TRUE(game.log.Has("Failed to load asset diggingdynamicasset-beach: Feature asset Dig is not of type Region"));
        game.RememberAnswers();
        game.memory.reset();
        EXPECT_FALSE(game.sprites.FindSprite("beach-crab"));
        EXPECT_FALSE(game.templates.Exists("diggingdynamicasset-beach-tile"));
    }
    Game offline(backend);
    offline.device.network = Platform::NetworkReachability::None;
    EXPECT_EQ(offline.Motto(), "deeper");
    EXPECT_EQ(backend.Downloads(), 1);
}

TEST(FeatureAssetsTest, AnAddressRuleCompletesTheAddressesOfBundles) {
    FeatureBackend backend;
    backend.OfferDig("deeper");
    Game game(backend, "PLACE");
    game.bundles.SetAddressRule(
        [&](std::string address) { return address.replace(0, 5, backend.server.Url() + "/content"); });
    EXPECT_EQ(game.Motto(), "deeper");
}

TEST(FeatureAssetsTest, InterruptedDownloadsLeaveNoFiles) {
    FeatureBackend backend;
    const std::string whole = backend.OfferDig("deeper");
    const std::string half = "HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(whole.size()) + "\r\n\r\n" +
                             whole.substr(0, whole.size() / 2);
    Engine::Web::CannedServer plug({half, half, half, half});
    {
        Game game(backend, plug.Url(""));
        std::string report;
        const auto told = game.bundles.downloadFinished.Subscribe(
            [&](const FeatureAssetDownload& download) { report += std::string(Engine::NameOf(download.errorType)) + " "; });
        EXPECT_EQ(game.Motto(), "-");
        EXPECT_EQ(plug.Requests().size(), 4u);
        EXPECT_EQ(report, "Server ");
        for (const auto& entry : std::filesystem::recursive_directory_iterator(game.folder / "Bundles")) {
            EXPECT_TRUE(entry.is_directory()) << entry.path();
        }
    }
    EXPECT_EQ(Game(backend).Motto(), "deeper");
}

TEST(FeatureAssetsTest, ADamagedBundleIsNeverUsed) {
    FeatureBackend backend;
    std::string damaged = backend.OfferDig("deeper");
    damaged[damaged.size() / 2] ^= 1;
    backend.server.SimulateFault({.route = "digging_beach.bundle", .status = 200, .body = damaged});
    Game game(backend);
    EXPECT_EQ(game.Motto(), "-");
    EXPECT_TRUE(game.log.Has("DataCorruption"));
    EXPECT_EQ(game.Motto(), "deeper");
    game.memory.reset();

    for (const auto& entry : std::filesystem::recursive_directory_iterator(game.folder / "Bundles")) {
        if (entry.is_regular_file()) std::ofstream(entry.path(), std::ios::binary) << damaged;
    }
    EXPECT_EQ(Game(backend).Motto(), "deeper");
    EXPECT_EQ(backend.Downloads(), 3);
}

TEST(FeatureAssetsTest, ANewVersionOfABundleReplacesTheOldOne) {
    FeatureBackend backend;
    backend.OfferDig("deeper");
    EXPECT_EQ(Game(backend).Motto(), "deeper");
    backend.OfferDig("wider");
    EXPECT_EQ(Game(backend).Motto(), "deeper");
    // The backend's old answer stays in the cache for thirty days, so the test deletes the cache.
    std::filesystem::remove_all(backend.folder / "phone/asset-service");
    EXPECT_EQ(Game(backend).Motto(), "wider");
    int files = 0;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(backend.folder / "phone/Bundles")) {
        files += entry.is_regular_file();
    }
    EXPECT_EQ(files, 1);
}

TEST(FeatureAssetsTest, ASceneIsDestroyedWithItsMemoryContext) {
    FeatureBackend backend;
    backend.Offer("region_harbour",
                  {.texts = {{"Scene.xml", "<template><object name='Harbour'/></template>"}}, .pictures = {}});
    Game game(backend);
    EXPECT_TRUE(game.catalog.TryRegister<Region>("harbour", "region_harbour"));
    EXPECT_FALSE(game.catalog.TryRegister<Region>("Harbour", "another"));
    const FeatureAssetReference<Region> scene("harbour", &Region::scene);
    game.Finish(game.assets.DownloadAsync(scene));
    const auto loaded =
        game.Finish(game.assets.LoadSceneAsync(scene, Assets::SceneMode::Additive, game.memory->MemoryContext()));
    ASSERT_TRUE(loaded.IsSuccess());
    EXPECT_EQ(loaded.asset->Name(), "Harbour");
    game.memory.reset();
    game.world.FreeDestroyedObjects();
    EXPECT_TRUE(game.world.Root().Children().empty());

    EXPECT_THROW(game.Finish(game.assets.DownloadAsync(FeatureVariantReference<Region>("castle"))), FeatureAssetException);
    EXPECT_THROW(
        game.Finish(game.assets.LoadSceneAsync(FeatureVariantReference<Region>("harbour"), Assets::SceneMode::Additive, {})),
        std::logic_error);
}

TEST(AssetServiceClientTest, RequestsOfTheSameFrameAreSentTogether) {
    FeatureBackend backend;
    backend.OfferDig("deeper");
    Game game(backend);
    const auto ask = [&](const std::string& key, Engine::CancellationToken token = {}) {
        return game.service.GetAsync(key, token);
    };
    Engine::CancellationSource impatient;
    auto first = ask("digging_beach");
    auto second = ask("digging_beach");
    auto third = ask("digging_beach", impatient.Token());
    auto unknown = ask("digging_moon");
    // The requests search the cache before they are sent. The third one is cancelled in between.
    game.worker.Finish();
    game.worker.Finish();
    impatient.Cancel();
    const auto found = game.Finish(std::move(first));
    ASSERT_TRUE(found.IsSuccess());
    EXPECT_EQ(found.source, AssetResponseSource::Server);
    EXPECT_EQ(found.value->path, backend.server.Url() + "/content/quillbrook/v2/digging_beach.bundle");
    EXPECT_EQ(game.Finish(std::move(second)).value->hash, found.value->hash);
    EXPECT_EQ(game.Finish(std::move(third)).errorCode, AssetErrorCode::Canceled);
    EXPECT_EQ(game.Finish(std::move(unknown)).errorCode, AssetErrorCode::NotFound);
    EXPECT_EQ(backend.server.CallsTo("api/assets/v2/get"), 1);

    EXPECT_EQ(game.Finish(ask("digging_beach")).source, AssetResponseSource::Cache);
    backend.server.SimulateFault({.route = "api/assets", .status = 500});
    EXPECT_EQ(game.Finish(ask("digging_moon")).errorCode, AssetErrorCode::NetworkError);
    game.user.UpdateToken({});
    EXPECT_EQ(game.Finish(ask("digging_moon")).errorCode, AssetErrorCode::NotAuthorized);
}

TEST(AssetServiceClientTest, ThePartsOfAnAddressAreJoinedWithOneSlash) {
    const auto build = &AssetServiceClient::BuildPublicAssetUrl;
    EXPECT_EQ(build("https://cdn/", "/a.bundle"), "https://cdn/quillbrook/v2/a.bundle");
    EXPECT_EQ(build("https://cdn", ""), "https://cdn/quillbrook/v2");
    EXPECT_EQ(build(" ", "a.bundle"), "a.bundle");
}

TEST(AssetAddressTest, AnAddressConsistsOfAFeatureAndAVariant) {
    EXPECT_EQ(AssetAddress::Parse("Meta-Winter-Night"), AssetAddress("meta", "winter-night"));
    for (const char* wrong : {"", " ", "Meta", "Meta-", "-Winter"})
        EXPECT_THROW(AssetAddress::Parse(wrong), std::invalid_argument);
}

}
}
