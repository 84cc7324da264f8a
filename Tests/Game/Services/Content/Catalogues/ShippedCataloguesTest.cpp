#include "Engine/Assets/BuiltFolder.h"
#include "Engine/Assets/SpriteStore.h"
#include "Game/Services/Content/Catalogues/CataloguesInstaller.h"
#include "Game/Services/Content/Catalogues/IAPStorageDataProvider.h"
#include "Game/Services/Content/Catalogues/RewardPrefabCatalogProvider.h"
#include "Game/Services/Content/Catalogues/ShopContentItemIconProvider.h"
#include "Game/Services/Content/Catalogues/WidgetPrefabCatalogProvider.h"
#include "Game/Services/Foundation/Configuration/RemoteConfiguration.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Interface/LiveOps/FeatureIds.h"
#include "Tests/Modules/FrameworkTest.h"

namespace Game::Services::Catalogues {
namespace {

using Rewards::RewardType;
using Velmora::Assets::ObjectTemplate;

struct ShippedCataloguesTest : Velmora::FrameworkTest, Configuration::IUiVariantConfig {
    Engine::World world{frame};
    Engine::ComponentTypes types;
    Engine::Templates templates{"Assets/Templates", types};
    Engine::Assets::SpriteStore sprites;
    bool isNewUi = false;

    ShippedCataloguesTest() {
        sprites.OpenAll(Engine::Assets::BuiltFolder / "atlases", frame.Errors());
        container.Instance(world);
        container.Instance(templates);
        container.Instance(sprites).As<Engine::ISpriteSource>();
        container.Instance<ShippedCataloguesTest>(*this).As<Configuration::IUiVariantConfig>();
        InstallCatalogues(container);
    }

    bool UseNewUI() override { return isNewUi; }

    bool HasSprite(const std::string& name) { return !name.empty() && sprites.FindSprite(name); }
};

std::vector<RewardType> AllRewards() {
    std::vector<RewardType> types;
    for (const auto& entry : Engine::ValueTypeOf<RewardType>.names) {
        if (entry.value != 0) types.push_back(static_cast<RewardType>(entry.value));
    }
    return types;
}

TEST_F(ShippedCataloguesTest, EveryRewardHasAPictureAndATemplateForPurchasesInBothUiVariants) {
    for (const bool newUi : {false, true}) {
        isNewUi = newUi;
        RewardPrefabCatalogProvider bought("RewardPrefabCatalog", container.Get<Velmora::Assets::AssetsLoaderService>(),
                                           container.Get<Velmora::Memory::MemoryContextRoot>(), *this, reporter);
        bought.Initialize();
        auto& icons = container.Get<ShopContentItemIconProvider>();
        ASSERT_TRUE(icons.InitializeAsync(newUi).Take());
        for (const RewardType type : AllRewards()) {
            EXPECT_TRUE(HasSprite(icons.GetIcon(type))) << Engine::NameOf(type);
            EXPECT_TRUE(HasSprite(icons.GetTokenIconForFeatureOrDefault("digging_event", type))) << Engine::NameOf(type);
            EXPECT_TRUE(bought.LoadPrefabAssetForFeatureAsync("digging_event", type).Take()) << Engine::NameOf(type);
        }
    }
    isNewUi = true;
    auto& won = container.Get<MainFlow::RewardPrefabCatalogProvider>();
    EXPECT_EQ(won.LoadPrefabAssetAsync(RewardType::Coins).Take()->Address(), "MainScreen/Rewards/Coins");
    EXPECT_EQ(won.LoadPrefabAssetAsync(RewardType::NoAds).Take(), nullptr);
    EXPECT_EQ(Log(), "");
}

TEST_F(ShippedCataloguesTest, EveryPriceHasAProductAndEveryCoinPackAPicture) {
    auto& products = container.Get<IAPStorageDataProvider>();
    EXPECT_EQ(products.GetIdByConfigId("noadspack"), "noadspack");
    products.Initialize().Take();
    const auto configuration = Configuration::ReadShippedConfiguration();
    EXPECT_EQ(products.GetItems().size(), configuration.storePricesConfig.prices.size());
    for (const auto& price : configuration.storePricesConfig.prices) {
        EXPECT_TRUE(products.GetItem(products.GetIdByConfigId(price.id))) << price.id;
    }
    for (const auto& pack : configuration.shopConfig.shopBlocks.coinPacks) {
        EXPECT_TRUE(HasSprite(products.GetCoinsPackSprite(pack.iconId, true))) << pack.id;
    }
    EXPECT_EQ(products.GetIdByConfigId("noadspack"), IAPProductsConstants::NoAdsPackKey);
    EXPECT_FALSE(products.GetItem(IAPProductsConstants::NoAdsPackKey)->IsConsumable());
    EXPECT_TRUE(products.GetItem(IAPProductsConstants::DiggingTokenPackKey)->IsConsumable());
}

TEST_F(ShippedCataloguesTest, EveryWidgetOfTheMainScreenHasATemplate) {
    auto& widgets = container.Get<WidgetPrefabCatalogProvider>();
    const auto memory = container.Get<Velmora::Memory::MemoryContextRoot>().MemoryContext();
    for (const bool newUi : {false, true}) {
        for (const std::string_view feature :
             {LiveOps::FeatureIds::WinStreak, LiveOps::FeatureIds::WeekendRace, LiveOps::FeatureIds::StarterOffer,
              LiveOps::FeatureIds::DecoyOffer, LiveOps::FeatureIds::PiggyBank, LiveOps::FeatureIds::EndlessTreasure,
              LiveOps::FeatureIds::DailyRewards, LiveOps::FeatureIds::PuzzleEvent, LiveOps::FeatureIds::Digging,
              LiveOps::FeatureIds::LavaQuest, LiveOps::FeatureIds::BirthdayOffer}) {
            const auto* widget = widgets.LoadPrefabAssetAsync(std::string(feature), newUi, memory).Take();
            ASSERT_TRUE(widget) << feature;
            EXPECT_NE(widget->Address(), "Common/Widget") << feature;
        }
    }
    EXPECT_EQ(widgets.LoadPrefabAssetAsync("a new feature", true, memory).Take()->Address(), "Common/Widget");
}

TEST(RewardsViewLibraryTest, AFeatureUsesItsFirstTemplateOrElseTheLastGeneralOne) {
    const RewardsViewLibrary library{
        .definitions = {{RewardType::Coins, "old"}, {RewardType::Coins, "new"}, {RewardType::Coins, ""}},
        .featureDefinitions = {
            {"dig", {{RewardType::Coins, ""}, {RewardType::Coins, "first"}, {RewardType::Coins, "second"}}}}};
    EXPECT_EQ(library.Get(RewardType::Coins).prefab, "new");
    EXPECT_EQ(library.TryGetForFeatureOrDefault("dig", RewardType::Coins)->prefab, "first");
    EXPECT_EQ(library.TryGetForFeatureOrDefault("race", RewardType::Coins)->prefab, "new");
    EXPECT_EQ(library.TryGetForFeatureOrDefault("dig", RewardType::Keys), nullptr);
    EXPECT_THROW(library.Get(RewardType::Keys), std::logic_error);
}

}
}
