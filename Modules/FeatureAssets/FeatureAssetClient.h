#pragma once

#include "Engine/Assets/SpriteStore.h"
#include "Engine/Objects/Templates.h"
#include "Modules/FeatureAssets/BundleStore.h"
#include "Modules/FeatureAssets/FeatureAssetCatalog.h"
#include "Modules/Memory/MemoryContext.h"

namespace Velmora::FeatureAssets {

class FeatureAssetException : public std::runtime_error {
public:
    FeatureAssetException(AssetAddress address, const std::string& message)
        : std::runtime_error(message), variant(std::move(address)) {}

    AssetAddress variant;
};

// Called with the progress, from 0 to 1.
using Progress = std::function<void(float)>;

// Each variant of a feature is one bundle, which contains a record ("catalog.json"), pictures and templates. The
// pictures and templates can be used everywhere while the variant is loaded: a picture by its name, and the template or
// scene "Tile.xml" by the address "feature-variant-tile".
class FeatureAssetClient {
public:
    FeatureAssetClient(const FeatureAssetCatalog& catalog, AssetService::AssetServiceClient& assetService,
                       BundleStore& bundles, Engine::Templates& templates, Engine::Assets::SpriteStore& sprites,
                       const Engine::ErrorReporter& errors);

    // Returns the record of a variant and downloads it first if necessary. All callers share one record. It is freed
    // some seconds after the memory contexts of all callers have ended. Throws a std::exception on failure.
    Engine::Task<const void*> LoadVariantAsync(FeatureType feature, std::string variantName, Memory::MemoryContext memory,
                                               Engine::CancellationToken token = {}, Progress progress = {});
    Engine::Task<> DownloadAsync(FeatureType feature, std::string variantName, Engine::CancellationToken token = {},
                                 Progress progress = {});

private:
    struct Variant {
        std::shared_ptr<void> asset;
        std::vector<Engine::DisposableAction> parts;
    };

    Engine::Task<AssetService::AssetMetadata> FindBundle(AssetAddress variant, Engine::CancellationToken token);
    Engine::Task<std::shared_ptr<Variant>> Load(FeatureType feature, AssetAddress address);
    Engine::Subscription Follow(const AssetAddress& variant, Progress progress);

    const FeatureAssetCatalog& m_catalog;
    AssetService::AssetServiceClient& m_assetService;
    BundleStore& m_bundles;
    Engine::Templates& m_templates;
    Engine::Assets::SpriteStore& m_sprites;

    std::map<AssetAddress, std::weak_ptr<Variant>> m_loaded;
    Engine::SharedTasks<AssetAddress, std::shared_ptr<Variant>> m_loads;
};

}
