#include "Game/Town/TownInstaller.h"

#include "Engine/Application/Application.h"
#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Foundation/Configuration/FeatureFlagService.h"
#include "Game/Services/Foundation/Configuration/FeatureSection.h"
#include "Game/Services/Foundation/Configuration/Sections/Meta.h"
#include "Game/Town/MetaFlowRequests.h"
#include "Game/Town/MetaGates.h"
#include "Game/Town/MetaSaves.h"
#include "Game/Town/MetaStore.h"
#include "Game/Town/Region/MetaRootFlowController.h"
#include "Modules/Windows/WindowsBuilder.h"

namespace Game::Town {

using Engine::Container;
using Engine::Register;
using Services::Configuration::FeatureFlagService;
using Services::Saves::UserDataService;
using Velmora::Logging::IGlobalLogger;

static void InstallRegions(Container& container) {
    Register<RemoteMetaRegionConfigSource, IMetaRegionConfigSource>(container);
    Register<FrozenRegionBalanceRepository>(container);
    Register<MetaConfigStore>(container);
    Register<MetaRegionBalanceFreezer>(container);
    Services::Configuration::RegisterSection<StarExchangeConfig>(container, "metaStarExchangeConfig");
}

static void InstallService(Container& container) {
    Register<MetaStore, IMetaStore>(container);
    Register<MetaAvailability>(container);
    // The feature flag is read only once.
    container.Single<IMetaService>([](Container& c) -> std::unique_ptr<IMetaService> {
        const bool isEnabled = c.Get<FeatureFlagService>().IsEnabled(Services::Configuration::FeatureFlags::Meta);
        if (isEnabled) return std::make_unique<MetaService>(c);
        return std::make_unique<MetaServiceDisable>(c.Get<MetaAvailability>());
    });
    Register<MetaUnlockGate>(container);
    Register<MetaSaveRepository>(container);
    Register<MetaRewardsService>(container);
}

static void InstallScreen(Container& container) {
    container.Transient<MetaRootFlowController>([](Container& c) { return std::make_unique<MetaRootFlowController>(c); });
    container.Transient<RegionController>([](Container& c) { return std::make_unique<RegionController>(c); });
    Velmora::Windows::WindowsBuilder(container)
        .RegisterControllerPresenter<RegionHudController, RegionScreenView>()
        .WithReference("Town/MetaRegionScreenView", Velmora::Windows::Looks::Both);
}

void InstallTownRules(Container& container) {
    InstallRegions(container);
    InstallService(container);
    Register<MetaFlowRequests>(container);
}

void InstallTown(Container& container) {
    InstallTownRules(container);
    InstallScreen(container);
}

void AddTownTypes(Engine::Application& application) {
    application.types.Add<RegionObject>("RegionObject");
    application.types.Add<MetaSceneRoot>("MetaSceneRoot",
                                         [&tweens = application.tweens] { return std::make_unique<MetaSceneRoot>(tweens); });
}

}
