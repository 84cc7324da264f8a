#include "Modules/Assets/AssetsLoaderService.h"

#include "Engine/Assets/SpriteStore.h"
#include "Modules/Memory/MemoryContextRoot.h"
#include "Tests/Modules/FrameworkTest.h"

namespace Velmora::Assets {
namespace {

struct Price {
    int32_t coins = 0;
    RECORD(Price);
};
RECORD_MEMBERS(Price, "Price", coins)

struct Hat {
    std::string colour;
    RECORD(Hat);
};
RECORD_MEMBERS(Hat, "Hat", colour)

struct AssetsLoaderServiceTest : FrameworkTest {
    Engine::World world{frame};
    Engine::ComponentTypes types;
    Engine::Templates templates{folder / "Templates", types};
    Engine::Assets::SpriteStore sprites;
    AssetsLoaderService assets{
        {templates, sprites}, world, logger, nullptr, {.resources = folder / "Settings", .data = folder / "Data"}};
    Memory::MemoryContext root = container.Get<Memory::MemoryContextRoot>().MemoryContext();

    AssetsLoaderServiceTest() {
        SetPrice(5);
        folder.Write("Settings/Prices.json", R"({"coins": 7})");
        folder.Write("Templates/Room.xml", "<template><object><object name='Chair'/></object></template>");
    }

    void SetPrice(int coins) { folder.Write("Data/Hat.json", "{ // today\n\"coins\": " + std::to_string(coins) + "}"); }

    template <class T>
    const T* Load(AssetReference reference, const Memory::MemoryContext& memory) {
        return assets.LoadAssetAsync<T>(std::move(reference), memory).Take().asset;
    }
};

TEST_F(AssetsLoaderServiceTest, AnAssetIsSharedAndFreedFiveSecondsAfterItsLastMemoryContext) {
    const AddressableAssetReference hat("Hat");
    auto shop = root.CreateChildContextSource();
    auto wardrobe = root.CreateChildContextSource();
    const auto* price = Load<Price>(hat, shop);
    SetPrice(6);
    EXPECT_EQ(Load<Price>(hat, wardrobe), price);
    EXPECT_EQ(price->coins, 5);

    shop.Release();
    Run(6);
    EXPECT_EQ(Load<Price>(hat, wardrobe)->coins, 5);
    wardrobe.Release();
    Run(4);
    EXPECT_EQ(Load<Price>(hat, root.CreateChildContextSource())->coins, 5);
    Run(6);
    EXPECT_EQ(Load<Price>(hat, root)->coins, 6);
}

TEST_F(AssetsLoaderServiceTest, TheNewLookUsesTheFileOfTheClassicLookUnlessItHasItsOwn) {
    // Asset names of the new look end in ".NewUi" or "NewUi".
    EXPECT_EQ(Load<Price>(AddressableAssetReference("Hat.NewUi"), root)->coins, 5);
    folder.Write("Data/HatNewUi.json", R"({"coins": 8})");
    EXPECT_EQ(Load<Price>(AddressableAssetReference("HatNewUi"), root)->coins, 8);
}

TEST_F(AssetsLoaderServiceTest, OnlyResourcesOutliveTheirMemoryContext) {
    auto start = root.CreateChildContextSource();
    const auto* prices = Load<Price>(ResourcesAssetReference("Prices"), start);
    auto* room = assets.LoadSceneAsync(ResourcesAssetReference("Room"), SceneMode::Additive, start).Take().asset;
    auto* visited = assets.LoadSceneAsync(AddressableAssetReference("Room"), SceneMode::Additive, start).Take().asset;
    ASSERT_TRUE(room && visited && room != visited);
    start.Release();
    Run(6);
    EXPECT_EQ(Load<Price>(ResourcesAssetReference("Prices"), root), prices);
    ASSERT_EQ(world.Root().Children().size(), 1u);
    EXPECT_EQ(world.Root().Children()[0].get(), room);

    assets.LoadSceneAsync(AddressableAssetReference("Room"), SceneMode::Single, root).Take();
    Run(0.1);
    ASSERT_EQ(world.Root().Children().size(), 1u);
    EXPECT_NE(world.Root().Children()[0].get(), room);
}

TEST_F(AssetsLoaderServiceTest, FailedLoadsAreLoggedAndLeaveNothingInTheWorld) {
    auto over = root.CreateChildContextSource();
    const Memory::MemoryContext ended = over;
    over.Release();
    EXPECT_EQ(Load<Price>(ResourcesAssetReference("Nothing"), root), nullptr);
    EXPECT_EQ(Load<ObjectTemplate>(AddressableAssetReference("Nowhere"), root), nullptr);
    EXPECT_EQ(Load<Price>(AddressableAssetReference("../Settings/Prices"), root), nullptr);
    EXPECT_NE(Load<Price>(AddressableAssetReference("Hat"), root), nullptr);
    EXPECT_EQ(Load<Hat>(AddressableAssetReference("Hat"), root), nullptr);
    EXPECT_EQ(Load<ObjectTemplate>(AddressableAssetReference("Room"), ended), nullptr);
    EXPECT_FALSE(assets.LoadSceneAsync(AddressableAssetReference("Room"), SceneMode::Single, ended).Take().IsSuccess());
    Run(0.1);
    EXPECT_TRUE(world.Root().Children().empty());

    const std::string settings = (folder / "Settings/Nothing.json").string();
    const std::string at = "Error: [AssetsLoaderService] Error occurred during loading asset at address ";
    EXPECT_EQ(Log(), "Error: [AssetsLoaderService] Can't load resource Nothing: " + settings + ": there is no such file\n" +
                         at + "Nowhere. there is no template 'Nowhere'\n" +  //
                         at + "../Settings/Prices. '../Settings/Prices' is not a valid asset name\n" +
                         "Error: [AssetsLoaderService] Asset at address Hat is not a Hat\n" + at +
                         "Room. MemoryContextSource was already released\n" + at +
                         "Room: MemoryContextSource was already released\n");
}

TEST_F(AssetsLoaderServiceTest, ALoadReportsItsProgressUnlessItIsCancelled) {
    std::vector<float> told;
    const Progress progress = [&](float part) { told.push_back(part); };
    assets.LoadAssetAsync<Price>(AddressableAssetReference("Hat"), root, {}, progress).Take();
    Engine::CancellationSource nobody;
    nobody.Cancel();
    const auto load = assets.LoadAssetAsync<Price>(AddressableAssetReference("Hat"), root, nobody.Token(), progress);
    EXPECT_EQ(load.Status(), Engine::TaskStatus::Cancelled);
    EXPECT_EQ(told, (std::vector<float>{0, 1}));
}

}
}
