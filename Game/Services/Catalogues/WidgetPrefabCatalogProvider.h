#pragma once

#include "Game/Services/Catalogues/CatalogueAsset.h"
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

// The features that have one.
namespace WidgetsConstants {
inline constexpr const char* WinStreak = "win_streak";
inline constexpr const char* WeekendRace = "weekend_race";
inline constexpr const char* StarterOffer = "starter_offer";
inline constexpr const char* DecoyOffer = "decoy_offer";
inline constexpr const char* PiggyBank = "piggy_bank";
inline constexpr const char* EndlessTreasure = "treasure_event";
inline constexpr const char* DailyRewards = "daily_rewards";
inline constexpr const char* PuzzleEvent = "puzzle_event";
inline constexpr const char* Digging = "digging_event";
inline constexpr const char* LavaQuest = "lava_quest";
inline constexpr const char* BirthdayOffer = "bd_offer";
}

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
