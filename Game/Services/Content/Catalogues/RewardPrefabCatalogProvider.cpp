#include "Game/Services/Content/Catalogues/RewardPrefabCatalogProvider.h"

namespace Game::Services::Catalogues {

using Engine::CancellationToken;
using Engine::Task;
using Velmora::Assets::ObjectTemplate;

RewardPrefabCatalogProvider::RewardPrefabCatalogProvider(std::string name, Velmora::Assets::AssetsLoaderService& assets,
                                                         const Velmora::Memory::MemoryContextRoot& root,
                                                         Configuration::IUiVariantConfig& variant,
                                                         const Engine::ErrorReporter& errors)
    : m_name(std::move(name)), m_assets(assets), m_variant(variant),
      m_memory(root.MemoryContext().CreateChildContextSource()), m_loading(errors) {}

void RewardPrefabCatalogProvider::Initialize() {
    m_loading.Run([this]() -> Task<> { co_await Library(); });
}

Task<const RewardsViewLibrary*> RewardPrefabCatalogProvider::Library(CancellationToken token) {
    if (!m_library) m_library.emplace(m_assets, m_memory, m_variant.UseNewUI() ? m_name + ".NewUi" : m_name);
    return m_library->Get("Reward prefab catalog '" + m_name + "' failed to load.", std::move(token));
}

Task<const ObjectTemplate*> RewardPrefabCatalogProvider::LoadPrefabAssetAsync(Rewards::RewardType type,
                                                                              CancellationToken token) {
    return LoadPrefabAssetForFeatureAsync("", type, std::move(token));
}

Task<const ObjectTemplate*> RewardPrefabCatalogProvider::LoadPrefabAssetForFeatureAsync(std::string featureId,
                                                                                        Rewards::RewardType type,
                                                                                        CancellationToken token) {
    const auto* library = co_await Library(token);
    const auto* definition = library->TryGetForFeatureOrDefault(featureId, type);
    if (!definition) co_return nullptr;
    const auto loaded = co_await m_assets.LoadAssetAsync<ObjectTemplate>(
        Velmora::Assets::AddressableAssetReference(definition->prefab), m_memory, std::move(token));
    co_return loaded.asset;
}

}
