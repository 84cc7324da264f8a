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

// Told how far something is, from 0 to 1.
using Progress = std::function<void(float)>;

// Loads what features keep on the server. A bundle has a record, "catalog.json", and pictures and templates that are there for
// everybody as long as the variant is loaded: a picture under its name, the template "Tile.xml" under the address
// "feature-variant-tile", a scene in the same way.
class FeatureAssetClient {
public:
    FeatureAssetClient(const FeatureAssetCatalog& catalog, AssetService::AssetServiceClient& assetService,
                       BundleStore& bundles, Engine::Templates& templates, Engine::Assets::SpriteStore& sprites,
                       const Engine::ErrorReporter& errors);

    // The record of a variant, which is downloaded if it has to be. All who ask get the same one, and it stays until the last
    // memory context has ended. Every failure is a std::exception.
    Engine::Task<const void*> LoadVariantAsync(FeatureType feature, std::string variantName, Memory::MemoryContext memory,
                                               Engine::CancellationToken token = {}, Progress progress = {});
    // Brings a variant to the device, and loads nothing.
    Engine::Task<> DownloadAsync(FeatureType feature, std::string variantName, Engine::CancellationToken token = {},
                                 Progress progress = {});

private:
    struct Variant {
        std::shared_ptr<void> asset;
        std::vector<Engine::DisposableAction> parts;
    };

    Engine::Task<AssetService::AssetMetadata> FindBundle(AssetAddress variant, Engine::CancellationToken token);
    Engine::Task<std::shared_ptr<Variant>> Load(FeatureType feature, AssetAddress address);
    // Tells how much of the variant's bundle has arrived, whoever is downloading it.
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
