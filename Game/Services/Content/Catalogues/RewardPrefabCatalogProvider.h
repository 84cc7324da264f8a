#pragma once

#include <optional>

#include "Engine/Tasks/TaskScope.h"
#include "Game/Services/Content/Catalogues/CatalogueAsset.h"
#include "Game/Services/Content/Catalogues/RewardsViewLibrary.h"
#include "Game/Services/Foundation/Configuration/IUiVariantConfig.h"
#include "Modules/Memory/MemoryContextRoot.h"

namespace Game::Services::Catalogues {

class RewardPrefabCatalogProvider {
public:
    // `name` is the address of the classic UI's catalogue. The new UI uses the same name followed by ".NewUi".
    RewardPrefabCatalogProvider(std::string name, Velmora::Assets::AssetsLoaderService& assets,
                                const Velmora::Memory::MemoryContextRoot& root, Configuration::IUiVariantConfig& variant,
                                const Engine::ErrorReporter& errors);

    // Starts to load the catalogue in advance. Without this call, it is loaded together with the first template.
    void Initialize();

    // Returns null if the reward has no template or the template cannot be loaded. Throws if the catalogue cannot be
    // loaded.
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

// Templates for rewards that appear in a window, for example after a purchase.
namespace IapFeedback {
struct RewardPrefabCatalogProvider : Catalogues::RewardPrefabCatalogProvider {
    using Catalogues::RewardPrefabCatalogProvider::RewardPrefabCatalogProvider;
};
}

// Templates for rewards that the player has won, which fly to their places on the main screen.
namespace MainFlow {
struct RewardPrefabCatalogProvider : Catalogues::RewardPrefabCatalogProvider {
    using Catalogues::RewardPrefabCatalogProvider::RewardPrefabCatalogProvider;
};
}

}
