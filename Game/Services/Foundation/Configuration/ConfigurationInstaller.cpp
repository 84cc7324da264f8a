#include "Game/Services/Foundation/Configuration/ConfigurationInstaller.h"

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Foundation/Configuration/AnalyticsUpdateHandlers.h"
#include "Game/Services/Foundation/Configuration/FeatureFlagService.h"
#include "Game/Services/Foundation/Configuration/FeatureSection.h"
#include "Game/Services/Foundation/Configuration/RemoteConfiguration.h"
#include "Game/Services/Foundation/Configuration/Sections/Ads.h"
#include "Game/Services/Foundation/Configuration/Sections/Application.h"
#include "Game/Services/Foundation/Configuration/SegmentationUpdatePolicyRunner.h"
#include "Modules/BackendAccess.h"
#include "Modules/Segmentation/ConfigBackgroundUpdateInfoProvider.h"
#include "Modules/Segmentation/RemoteSegmentationProvider.h"

namespace Game::Services::Configuration {

using Engine::Container;
using Velmora::Logging::ModuleLoggers;
using namespace Velmora::Segmentation;

void InstallConfiguration(Container& container, const std::filesystem::path& dataFolder) {
    container.Single<RemoteConfiguration>([](Container& c) {
        auto configuration = std::make_unique<RemoteConfiguration>();
        configuration->data.configs = ReadShippedConfiguration();
        // Must happen before the backend's values are applied. Until this call, a feature's section is only JSON text,
        // and the backend's section would replace it as a whole instead of changing single values.
        AddFeatureSections(c, configuration->data.configs);
        return configuration;
    });
    container.Single<GameplayRemoteConfigs>([](Container& c) {
        return std::shared_ptr<GameplayRemoteConfigs>(std::shared_ptr<void>(), &c.Get<RemoteConfiguration>().data.configs);
    });
    RegisterSections(container);
    Velmora::InstallSegmentation<RemoteConfiguration>(container, dataFolder);

    Register<FirstRunSessionGate, Deletion::IDeletionDataListener>(container);
    Register<EcpmProvider>(container);
    Register<SegmentationUpdatePolicyRunner>(container);

    Register<ConfigBackgroundUpdateInfoProvider>(container);
    container.Single<RemoteSegmentationProvider<RemoteConfiguration>>([](Container& c) {
        return std::make_unique<RemoteSegmentationProvider<RemoteConfiguration>>(
            c.Get<Velmora::Analytics::IInHouseAnalyticsInitializer>(),
            c.Get<RemoteSegmentationServiceOf<RemoteConfiguration>>());
    });
    Register<RemoteConfigUpdateSource>(container);
    Register<InHouseConfigHashUpdateHandler, IRemoteConfigUpdateHandler>(container);
    Register<AnalyticsEventFilterUpdateHandler, IRemoteConfigUpdateHandler>(container);
    Register<FeatureFlagService, IRemoteConfigUpdateHandler>(container);
}

}
