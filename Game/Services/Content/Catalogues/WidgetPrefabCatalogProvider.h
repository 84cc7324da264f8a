#pragma once

#include "Game/Services/Content/Catalogues/CatalogueAsset.h"
#include "Modules/Memory/MemoryContextRoot.h"

namespace Game::Services::Catalogues {

// The template of a feature's button on the main screen. Features register their templates with RegisterWidget. An
// entry in the WidgetPrefabCatalog takes precedence.
struct FeatureWidgetPrefabEntry {
    std::string featureId;
    std::string prefab;
    RECORD(FeatureWidgetPrefabEntry);
};

struct WidgetPrefabCatalog {
    std::string defaultPrefab;
    std::vector<FeatureWidgetPrefabEntry> byFeatureId;
    RECORD(WidgetPrefabCatalog);

    const std::string* Find(std::string_view featureId) const;
};

enum class AlternativeIcon : bool { No, Yes };

class WidgetPrefabCatalogProvider {
public:
    WidgetPrefabCatalogProvider(Velmora::Assets::AssetsLoaderService& assets, const Velmora::Memory::MemoryContextRoot& root,
                                std::vector<FeatureWidgetPrefabEntry*> registered);

    // Loads the feature's template, or the default template if the feature has none. Returns null if the template
    // cannot be loaded. Throws if the catalogue cannot be loaded.
    Engine::Task<const Velmora::Assets::ObjectTemplate*> LoadPrefabAssetAsync(std::string featureId, bool useNewUi,
                                                                              Velmora::Memory::MemoryContext memory,
                                                                              Engine::CancellationToken token = {});

    // Returns the address of the feature's template, or that of the default template if the feature has none. With
    // AlternativeIcon::Yes, looks for the template with the feature's alternative icon instead of the usual template.
    Engine::Task<std::string> GetPrefabGuidAsync(std::string featureId, bool useNewUi, AlternativeIcon alternative,
                                                 Engine::CancellationToken token = {});

    // The key of the template with the feature's alternative icon.
    static std::string GetAlternativeFeatureId(const std::string& featureId) { return featureId + "_alternative"; }

private:
    Engine::Task<const WidgetPrefabCatalog*> Catalog(bool useNewUi, Engine::CancellationToken token);

    Velmora::Assets::AssetsLoaderService& m_assets;
    Velmora::Memory::MemoryContextSource m_memory;
    const std::vector<FeatureWidgetPrefabEntry*> m_registered;
    CatalogueAsset<WidgetPrefabCatalog> m_classic;
    CatalogueAsset<WidgetPrefabCatalog> m_newUi;
};

}
