#pragma once

#include "Game/Services/Content/Catalogues/CatalogueAsset.h"
#include "Modules/Memory/MemoryContextRoot.h"

namespace Game::Services::Catalogues {

// The template of the button that leads from the main screen to a feature. Features register theirs with RegisterWidget; the
// catalogue may name another one.
struct FeatureWidgetPrefabEntry {
    std::string featureId;
    std::string prefab;
    RECORD(FeatureWidgetPrefabEntry);
};

struct WidgetPrefabCatalog {
    std::string defaultPrefab;
    std::vector<FeatureWidgetPrefabEntry> byFeatureId;
    RECORD(WidgetPrefabCatalog);

    // Null if the feature is not listed. Of several entries the last counts.
    const std::string* Find(std::string_view featureId) const;
};

enum class AlternativeIcon : bool { No, Yes };

class WidgetPrefabCatalogProvider {
public:
    WidgetPrefabCatalogProvider(Velmora::Assets::AssetsLoaderService& assets, const Velmora::Memory::MemoryContextRoot& root,
                                std::vector<FeatureWidgetPrefabEntry*> registered);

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
    const std::vector<FeatureWidgetPrefabEntry*> m_registered;
    CatalogueAsset<WidgetPrefabCatalog> m_classic;
    CatalogueAsset<WidgetPrefabCatalog> m_newUi;
};

}
