#include "Game/OldTown/OldTownInstaller.h"

#include "Engine/Application/Application.h"
#include "Game/OldTown/MetaDisplayService.h"
#include "Game/OldTown/MetaGates.h"
#include "Game/OldTown/Scenes/MetaQuestsButtonView.h"
#include "Game/OldTown/Windows/MetaWindowsInstaller.h"

namespace Game::OldTown {

using Engine::Container;
using Engine::Register;
namespace FeatureFlags = Services::Configuration::FeatureFlags;

static void InstallRules(Container& container) {
    Register<MetaConfigMapsProvider>(container);
    container.Single<MetaReducer>(
        [](Container& c) { return std::make_unique<MetaReducer>(c.Get<MetaConfigMapsProvider>()); });
    Register<MetaConfigValidator>(container);
    Register<RewardsMapProvider>(container);
}

static void InstallService(Container& container) {
    RegisterSwitched<IMetaService, MetaServiceEnable, MetaServiceDisable>(container, FeatureFlags::MetaOld);
    Register<MetaService>(container);
    Register<MetaStore, IMetaStore>(container);
    Register<MetaSaveRepository, IMetaSaveRepository>(container);
    Register<MetaDownloader, IMetaDownloader>(container);
}

static void InstallScenes(Container& container) {
    Register<MetaDisplayService>(container);
    Register<MetaSceneService>(container);
    Register<AdditiveSceneLoader>(container);
}

void InstallOldTownServices(Container& container) {
    InstallRules(container);
    InstallService(container);
    InstallScenes(container);
}

void InstallOldTown(Container& container) {
    InstallOldTownServices(container);
    InstallMetaWindows(container);
}

void AddOldTownTypes(Engine::Application& application) {
    AddMetaWindowsTypes(application);
    application.types.Add<DefaultSceneObjectsOrchestrator>("DefaultSceneObjectsOrchestrator");
    application.types.Add<DefaultSceneObjectView>("DefaultSceneObjectView", application.tweens);
    application.types.Add<DisableOnPlayComponent>("DisableOnPlayComponent");
    application.types.Add<MetaQuestsButtonView>("MetaQuestsButtonView");
    application.types.Add<MetaSceneRoot>("OldTownSceneRoot");
}

}
