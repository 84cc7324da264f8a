#include "Modules/FeatureAssets/FeatureAssetClient.h"

#include "Engine/Records/RecordJson.h"

namespace Velmora::FeatureAssets {

using AssetService::AssetMetadata;
using Engine::CancellationToken;
using Engine::Task;

static constexpr const char* CatalogFile = "catalog.json";
static constexpr std::string_view TemplateExtension = ".xml";

RECORD_MEMBERS(SceneReference, "Velmora.FeatureAssets.SceneReference", sceneName)

FeatureAssetClient::FeatureAssetClient(const FeatureAssetCatalog& catalog, AssetService::AssetServiceClient& assetService,
                                       BundleStore& bundles, Engine::Templates& templates,
                                       Engine::Assets::SpriteStore& sprites, const Engine::ErrorReporter& errors)
    : m_catalog(catalog), m_assetService(assetService), m_bundles(bundles), m_templates(templates), m_sprites(sprites),
      m_loads(errors) {}

Task<AssetMetadata> FeatureAssetClient::FindBundle(AssetAddress variant, CancellationToken token) {
    const auto key = m_catalog.FindKey(variant);
    if (!key) {
        throw FeatureAssetException(
            variant, "No key found for feature \"" + variant.FeatureName() + "\" with variant \"" + variant.VariantName() +
                         "\" in catalog. Register asset-service key in \"IFeatureAssetCatalog\" before load assets. Or use "
                         "\"DynamicAssetsConfig\" for automatic registration");
    }
    const auto metadata = co_await m_assetService.GetAsync(*key, token);
    token.ThrowIfCancelled();
    if (metadata.IsSuccess()) co_return *metadata.value;
    throw FeatureAssetException(variant, "Failed to get asset metadata from Asset Service. Key " + *key + ": " +
                                             std::string(Engine::NameOf(metadata.errorCode)));
}

Engine::Subscription FeatureAssetClient::Follow(const AssetAddress& variant, Progress progress) {
    if (!progress) return {};
    return m_bundles.downloadProgressed.Subscribe(
        [key = m_catalog.FindKey(variant), progress = std::move(progress)](const std::string& arriving, float part) {
            if (key == arriving) progress(part);
        });
}

Task<> FeatureAssetClient::DownloadAsync(FeatureType feature, std::string variantName, CancellationToken token,
                                         Progress progress) {
    const AssetAddress address(feature.name, variantName);
    const auto following = Follow(address, std::move(progress));
    co_await m_bundles.Download(co_await FindBundle(address, token), token);
}

Task<const void*> FeatureAssetClient::LoadVariantAsync(FeatureType feature, std::string variantName,
                                                       Memory::MemoryContext memory, CancellationToken token,
                                                       Progress progress) {
    const AssetAddress address(feature.name, variantName);
    const auto following = Follow(address, std::move(progress));
    auto variant = m_loaded[address].lock();
    if (!variant) {
        variant = co_await m_loads.StartOrJoin(address, [&] { return Load(feature, address); }, std::move(token));
    }
    memory.AttachDependency(variant);
    co_return variant->asset.get();
}

// Gives each SceneReference in a record the name of its member, because the bundle contains the scene under that name.
static void NameScenes(const Engine::RecordType& type, void* record) {
    for (const auto& member : type.members) {
        if (member.type->record && &member.type->record() == &SceneReference::Describe()) {
            static_cast<SceneReference*>(member.In(record))->sceneName = member.name;
        }
    }
}

Task<std::shared_ptr<FeatureAssetClient::Variant>> FeatureAssetClient::Load(FeatureType feature, AssetAddress address) {
    auto bundle = co_await m_bundles.Open(co_await FindBundle(address, {}));
    auto variant = std::make_shared<Variant>();
    variant->asset = feature.make();
    variant->parts.push_back(m_sprites.AddTemporarily(std::move(bundle.pictures)));
    for (const auto& [name, text] : bundle.texts) {
        if (!name.ends_with(TemplateExtension)) continue;
        const std::string field = name.substr(0, name.size() - TemplateExtension.size());
        variant->parts.push_back(m_templates.AddTemporarily(address.ToAsset(field).ToString(), text));
    }
    if (const auto catalog = bundle.texts.find(CatalogFile); catalog != bundle.texts.end()) {
        const auto fault = Engine::OverwriteFromJson(feature.record(), variant->asset.get(), catalog->second);
        if (fault) throw FeatureAssetException(address, address.ToString() + ": " + *fault);
    }
    NameScenes(feature.record(), variant->asset.get());
    m_loaded[address] = variant;
    co_return variant;
}

}
