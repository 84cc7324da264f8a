#include "Game/Services/Content/Catalogues/CataloguesInstaller.h"

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Content/Catalogues/IAPStorageDataProvider.h"
#include "Game/Services/Content/Catalogues/RewardPrefabCatalogProvider.h"
#include "Game/Services/Content/Catalogues/ShopContentItemIconProvider.h"
#include "Game/Services/Content/Catalogues/WidgetPrefabCatalogProvider.h"

namespace Game::Services::Catalogues {

using Engine::Container;
using Velmora::Assets::AssetsLoaderService;
using Velmora::Memory::MemoryContextRoot;

template <class Provider>
static void InstallRewards(Container& container, const char* catalogue) {
    container.Single<Provider>([catalogue](Container& c) {
        return std::make_unique<Provider>(catalogue, c.Get<AssetsLoaderService>(), c.Get<MemoryContextRoot>(),
                                          c.Get<Configuration::IUiVariantConfig>(), c.Get<Engine::Frame>().Errors());
    });
}

void InstallCatalogues(Container& container) {
    InstallRewards<IapFeedback::RewardPrefabCatalogProvider>(container, "RewardPrefabCatalog");
    InstallRewards<MainFlow::RewardPrefabCatalogProvider>(container, "MainFlowRewardPrefabCatalog");
    Register<IAPStorageDataProvider>(container);
    Register<ShopContentItemIconProvider>(container);
    Register<WidgetPrefabCatalogProvider>(container);
}

}
