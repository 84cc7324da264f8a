#include "Game/Town/TownInstaller.h"

#include "Engine/Application/Application.h"
#include "Engine/Composition/ServiceUser.h"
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
    container
        .Single<RemoteMetaRegionConfigSource>([](Container& c) {
            return std::make_unique<RemoteMetaRegionConfigSource>(
                c.Get<Services::Configuration::MetaRegionCatalogConfig>(),
                c.Get<Services::Configuration::MetaRegionBalanceConfigTable>());
        })
        .As<IMetaRegionConfigSource>();
    container.Single<FrozenRegionBalanceRepository>([](Container& c) {
        return std::make_unique<FrozenRegionBalanceRepository>(c.Get<UserDataService>(), c.Get<IGlobalLogger>());
    });
    container
        .Single<MetaConfigStore>([](Container& c) {
            return std::make_unique<MetaConfigStore>(c.Get<IMetaRegionConfigSource>(),
                                                     c.Get<FrozenRegionBalanceRepository>());
        })
        .As<IMetaBalanceProvider, IMetaRegionAssetConfigsProvider>();
    container
        .Single<MetaRegionBalanceFreezer>([](Container& c) {
            return std::make_unique<MetaRegionBalanceFreezer>(
                c.Get<IMetaBalanceProvider>(), c.Get<IMetaRegionAssetConfigsProvider>(),
                c.Get<FrozenRegionBalanceRepository>(), c.Get<IGlobalLogger>());
        })
        .As<IMetaRegionBalanceFreezer>();
}

static void InstallService(Container& container) {
    Register<MetaStore, IMetaStore>(container);
    Register<MetaService>(container);
    Register<MetaAvailability, IMetaAvailabilityReadonly, IMetaAvailabilityWriter>(container);
    container.Single<MetaServiceEnable>([](Container& c) {
        return std::make_unique<MetaServiceEnable>(c.Get<MetaService>(), c.Get<IMetaAvailabilityWriter>());
    });
    container.Single<MetaServiceDisable>(
        [](Container& c) { return std::make_unique<MetaServiceDisable>(c.Get<IMetaAvailabilityWriter>()); });
    container
        .Single<MetaServiceGate>([](Container& c) {
            return std::make_unique<MetaServiceGate>(c.Get<FeatureFlagService>(),
                                                     Services::Configuration::FeatureFlags::Meta, c.Get<MetaServiceEnable>(),
                                                     c.Get<MetaServiceDisable>());
        })
        .As<IMetaService>();
    container
        .Single<MetaUnlockGate>([](Container& c) {
            return std::make_unique<MetaUnlockGate>(c.Get<UserDataService>(), c.Get<IMetaBalanceProvider>());
        })
        .As<IMetaUnlockGate>();
    container
        .Single<MetaSaveRepository>([](Container& c) {
            return std::make_unique<MetaSaveRepository>(c.Get<UserDataService>(), c.Get<IMetaBalanceProvider>(),
                                                        c.Get<IGlobalLogger>());
        })
        .As<IMetaSaveRepository>();
    container
        .Single<MetaRewardsService>([](Container& c) {
            return std::make_unique<MetaRewardsService>(c.Get<Services::RewardsBuffer::RewardsBufferService>(),
                                                        c.Get<UserDataService>(), c.Get<IGlobalLogger>());
        })
        .As<IMetaRewardsService>();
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
