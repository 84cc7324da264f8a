#include "Game/Services/Content/Catalogues/WidgetPrefabCatalogProvider.h"

#include <algorithm>
#include <ranges>

namespace Game::Services::Catalogues {

using Engine::CancellationToken;
using Engine::Task;
using Velmora::Assets::ObjectTemplate;

static constexpr const char* ClassicAddress = "WidgetPrefabCatalog";
static constexpr const char* NewUiAddress = "WidgetPrefabCatalogNewUi";

RECORD_MEMBERS(FeatureWidgetPrefabEntry, "Game.Services.Catalogues.FeatureWidgetPrefabEntry", featureId, prefab)
RECORD_MEMBERS(WidgetPrefabCatalog, "Game.Services.Catalogues.WidgetPrefabCatalog", defaultPrefab, byFeatureId)

const std::string* WidgetPrefabCatalog::Find(std::string_view featureId) const {
    for (const auto& entry : byFeatureId | std::views::reverse) {
        if (!featureId.empty() && entry.featureId == featureId && !entry.prefab.empty()) return &entry.prefab;
    }
    return nullptr;
}

WidgetPrefabCatalogProvider::WidgetPrefabCatalogProvider(Velmora::Assets::AssetsLoaderService& assets,
                                                         const Velmora::Memory::MemoryContextRoot& root,
                                                         std::vector<FeatureWidgetPrefabEntry*> registered)
    : m_assets(assets), m_memory(root.MemoryContext().CreateChildContextSource()), m_registered(std::move(registered)),
      m_classic(assets, m_memory, ClassicAddress), m_newUi(assets, m_memory, NewUiAddress) {}

Task<const WidgetPrefabCatalog*> WidgetPrefabCatalogProvider::Catalog(bool useNewUi, CancellationToken token) {
    const std::string address = useNewUi ? NewUiAddress : ClassicAddress;
    return (useNewUi ? m_newUi : m_classic).Get("Widget prefab catalog '" + address + "' failed to load.", std::move(token));
}

Task<std::string> WidgetPrefabCatalogProvider::GetPrefabGuidAsync(std::string featureId, bool useNewUi,
                                                                  AlternativeIcon alternative, CancellationToken token) {
    const auto* catalog = co_await Catalog(useNewUi, std::move(token));
    const std::string id = alternative == AlternativeIcon::Yes ? GetAlternativeFeatureId(featureId) : featureId;
    if (const std::string* prefab = catalog->Find(id)) co_return *prefab;
    const auto own = std::ranges::find(m_registered, id, &FeatureWidgetPrefabEntry::featureId);
    co_return own == m_registered.end() ? catalog->defaultPrefab : (*own)->prefab;
}

Task<const ObjectTemplate*> WidgetPrefabCatalogProvider::LoadPrefabAssetAsync(std::string featureId, bool useNewUi,
                                                                              Velmora::Memory::MemoryContext memory,
                                                                              CancellationToken token) {
    const std::string address = co_await GetPrefabGuidAsync(featureId, useNewUi, AlternativeIcon::No, token);
    if (address.empty()) co_return nullptr;
    const auto loaded = co_await m_assets.LoadAssetAsync<ObjectTemplate>(Velmora::Assets::AddressableAssetReference(address),
                                                                         std::move(memory), std::move(token));
    co_return loaded.asset;
}

}
