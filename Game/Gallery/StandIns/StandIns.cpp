#include "Game/Gallery/StandIns/StandIns.h"

#include "Game/Gallery/StandIns/LevelStandIns.h"
#include "Game/Gallery/StandIns/LosingStandIns.h"
#include "Game/Gallery/StandIns/MainScreenStandIns.h"
#include "Game/Gallery/StandIns/SettingsStandIns.h"
#include "Game/Gallery/StandIns/ShopStandIns.h"
#include "Game/Gallery/StandIns/StorageStandIn.h"
#include "Game/Gallery/StandIns/SupportStandIns.h"
#include "Game/Gallery/StandIns/TopBarStandIns.h"
#include "Game/Gallery/StandIns/WebShopStandIns.h"
#include "Game/Services/Content/Catalogues/CataloguesInstaller.h"
#include "Game/Services/Foundation/Configuration/FeatureFlagService.h"
#include "Game/Services/Foundation/Configuration/RemoteConfiguration.h"
#include "Game/Services/Foundation/Configuration/Sections/Application.h"
#include "Game/Services/Foundation/Saves/SavesInstaller.h"
#include "Game/Services/Foundation/Storage/PlayerPrefsStorage.h"
#include "Game/Services/Interface/LiveOps/LiveOpsInstaller.h"
#include "Platform/Device/Device.h"
#include "Platform/Haptics/Haptics.h"

namespace Game::Gallery::inline StandIns {

using Engine::Container;
using namespace Services::Configuration;

void InstallStandIns(Container& container) {
    Register<Platform::Device>(container);
    Register<Platform::HapticsStandIn, Platform::Haptics>(container);
    Register<Services::Storage::PlayerPrefsStorage>(container);
    container.Single<GameplayRemoteConfigs>(
        [](Container&) { return std::make_unique<GameplayRemoteConfigs>(ReadShippedConfiguration()); });
    RegisterSections(container);
    Register<FeatureFlagService>(container);

    Register<StorageStandIn, Services::Storage::IStorageService>(container);
    Services::Saves::InstallSaves(container);
    Services::Catalogues::InstallCatalogues(container);

    InstallSettingsStandIns(container);
    InstallLevelStandIns(container);
    InstallTopBarStandIns(container);
    InstallLosingStandIns(container);
    InstallSupportStandIns(container);
    InstallMainScreenStandIns(container);
    Services::LiveOps::InstallLiveOps(container);
    InstallShopStandIns(container);
    InstallWebShopStandIns(container);
}

}
