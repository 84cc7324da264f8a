#include <gtest/gtest.h>

#include "Engine/Assets/BundleFile.h"
#include "Engine/Files/Files.h"
#include "Game/Services/Foundation/Configuration/RemoteConfiguration.h"
#include "Modules/AssetService/AssetServiceClient.h"

namespace Game::Services::Catalogues {
namespace {

struct AssetList {
    std::vector<Velmora::AssetService::AssetMetadata> assets;
    RECORD(AssetList);
};
RECORD_MEMBERS(AssetList, "AssetList", assets)

TEST(ShippedBundlesTest, EachFeatureOfTheConfigurationHasItsBundle) {
    const std::filesystem::path folder = "build/default/server/quillbrook/v2";
    const auto list = Engine::FromJson<AssetList>(Engine::Files::Read(folder / "assets.json").value_or(""));
    ASSERT_TRUE(list);
    std::set<std::string> offered;
    for (const auto& asset : list->assets) {
        offered.insert(asset.key);
        const std::string bytes = Engine::Files::Read(folder / asset.path).value_or("");
        std::string problem;
        EXPECT_TRUE(Engine::Assets::BundleFile::Read(std::as_bytes(std::span(bytes)), problem)) << asset.key << problem;
    }
    const auto configuration = Configuration::ReadShippedConfiguration();
    for (const auto& asset : configuration.dynamicAssetsConfig.assets) {
        EXPECT_TRUE(offered.contains(asset.assetServiceKey)) << asset.assetServiceKey;
    }
    for (const auto& asset : configuration.puzzleEventConfig.dynamicAssetConfig) {
        EXPECT_TRUE(offered.contains(asset.assetKey)) << asset.assetKey;
    }
    EXPECT_TRUE(offered.contains(configuration.testDynamicFeatureConfig.sceneAssetKey));
}

}
}
