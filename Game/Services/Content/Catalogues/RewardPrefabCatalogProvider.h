#pragma once

#include <optional>

#include "Engine/Tasks/TaskScope.h"
#include "Game/Services/Content/Catalogues/CatalogueAsset.h"
#include "Game/Services/Content/Catalogues/RewardsViewLibrary.h"
#include "Game/Services/Foundation/Configuration/IUiVariantConfig.h"
#include "Modules/Memory/MemoryContextRoot.h"

namespace Game::Services::Catalogues {

// Loads the templates that show rewards, for the look that the game has, and keeps them.
class RewardPrefabCatalogProvider {
public:
    // The new look's catalogue has the same name with ".NewUi" behind it.
    RewardPrefabCatalogProvider(std::string name, Velmora::Assets::AssetsLoaderService& assets,
                                const Velmora::Memory::MemoryContextRoot& root, Configuration::IUiVariantConfig& variant,
                                const Engine::ErrorReporter& errors);

    // Begins to load the catalogue.
    void Initialize();

    // Null if the catalogue has none for the reward, or it cannot be loaded. Without a catalogue it is an error.
    Engine::Task<const Velmora::Assets::ObjectTemplate*> LoadPrefabAssetAsync(Rewards::RewardType type,
                                                                              Engine::CancellationToken token = {});
    Engine::Task<const Velmora::Assets::ObjectTemplate*> LoadPrefabAssetForFeatureAsync(
        std::string featureId, Rewards::RewardType type, Engine::CancellationToken token = {});

private:
    Engine::Task<const RewardsViewLibrary*> Library(Engine::CancellationToken token = {});

    const std::string m_name;
    Velmora::Assets::AssetsLoaderService& m_assets;
    Configuration::IUiVariantConfig& m_variant;
    Velmora::Memory::MemoryContextSource m_memory;
    std::optional<CatalogueAsset<RewardsViewLibrary>> m_library;
    Engine::TaskScope m_loading;
};

// What the player has bought.
namespace IapFeedback {
struct RewardPrefabCatalogProvider : Catalogues::RewardPrefabCatalogProvider {
    using Catalogues::RewardPrefabCatalogProvider::RewardPrefabCatalogProvider;
};
}

// What the player has won, on its way to where it belongs on the main screen.
namespace MainFlow {
struct RewardPrefabCatalogProvider : Catalogues::RewardPrefabCatalogProvider {
    using Catalogues::RewardPrefabCatalogProvider::RewardPrefabCatalogProvider;
};
}

}
