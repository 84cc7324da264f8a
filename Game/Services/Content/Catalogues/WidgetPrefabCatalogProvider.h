#pragma once

#include "Game/Services/Content/Catalogues/CatalogueAsset.h"
#include "Modules/Memory/MemoryContextRoot.h"

namespace Game::Services::Catalogues {

struct FeatureWidgetPrefabEntry {
    std::string featureId;
    std::string prefab;
    RECORD(FeatureWidgetPrefabEntry);
};

// Which template is the way from the main screen to a feature.
struct WidgetPrefabCatalog {
    std::string defaultPrefab;
    std::vector<FeatureWidgetPrefabEntry> byFeatureId;
    RECORD(WidgetPrefabCatalog);

    // That of a feature, or else the one for all others. Of several for one feature the last counts.
    const std::string& GetPrefab(std::string_view featureId) const;
};

enum class AlternativeIcon : bool { No, Yes };

class WidgetPrefabCatalogProvider {
public:
    WidgetPrefabCatalogProvider(Velmora::Assets::AssetsLoaderService& assets,
                                const Velmora::Memory::MemoryContextRoot& root);

    // Null if the feature has none or it cannot be loaded. Without a catalogue it is an error.
    Engine::Task<const Velmora::Assets::ObjectTemplate*> LoadPrefabAssetAsync(std::string featureId, bool useNewUi,
                                                                              Velmora::Memory::MemoryContext memory,
                                                                              Engine::CancellationToken token = {});

    // The address of a feature's template, empty if there is none.
    Engine::Task<std::string> GetPrefabGuidAsync(std::string featureId, bool useNewUi, AlternativeIcon alternative,
                                                 Engine::CancellationToken token = {});

    // The name under which the catalogue has the other widget of a feature.
    static std::string GetAlternativeFeatureId(const std::string& featureId) { return featureId + "_alternative"; }

private:
    Engine::Task<const WidgetPrefabCatalog*> Catalog(bool useNewUi, Engine::CancellationToken token);

    Velmora::Assets::AssetsLoaderService& m_assets;
    Velmora::Memory::MemoryContextSource m_memory;
    CatalogueAsset<WidgetPrefabCatalog> m_classic;
    CatalogueAsset<WidgetPrefabCatalog> m_newUi;
};

}
