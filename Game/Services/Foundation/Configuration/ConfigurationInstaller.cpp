#include "Game/Services/Foundation/Configuration/ConfigurationInstaller.h"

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
        GameplayRemoteConfigs& sections = configuration->data.configs;
        sections = ReadShippedConfiguration();
        // Before the backend's values are laid over those that are shipped.
        for (const FeatureSection* section : c.All<FeatureSection>()) section->addTo(sections.others, section->name);
        return configuration;
    });
    container.Single<GameplayRemoteConfigs>([](Container& c) {
        return std::shared_ptr<GameplayRemoteConfigs>(std::shared_ptr<void>(), &c.Get<RemoteConfiguration>().data.configs);
    });
    RegisterSections(container);
    Velmora::InstallSegmentation<RemoteConfiguration>(container, dataFolder);

    container
        .Single<FirstRunSessionGate>(
            [](Container& c) { return std::make_unique<FirstRunSessionGate>(c.Get<Storage::PlayerPrefsStorage>()); })
        .As<Deletion::IDeletionDataListener>();
    container.Single<EcpmProvider>([](Container& c) {
        return std::make_unique<EcpmProvider>(c.Get<Storage::PlayerPrefsStorage>(), c.Get<ModuleLoggers>().Global());
    });
    container.Single<SegmentationUpdatePolicyRunner>([](Container& c) {
        return std::make_unique<SegmentationUpdatePolicyRunner>(
            c.Get<RemoteSegmentationService>(), c.Get<FirstRunSessionGate>(), c.Get<EcpmProvider>(),
            c.Get<Velmora::Login::LoginStatusDispatcher>(), c.Get<Velmora::User::UserService>(),
            c.Get<Velmora::NetworkQuality::NetworkQualityService>(), c.Get<Engine::Frame>());
    });

    container.Single<ConfigBackgroundUpdateInfoProvider>(
        [](Container&) { return std::make_unique<ConfigBackgroundUpdateInfoProvider>(); });
    container.Single<RemoteSegmentationProvider<RemoteConfiguration>>([](Container& c) {
        return std::make_unique<RemoteSegmentationProvider<RemoteConfiguration>>(
            c.Get<Velmora::Analytics::IInHouseAnalyticsInitializer>(),
            c.Get<RemoteSegmentationServiceOf<RemoteConfiguration>>());
    });
    container.Single<RemoteConfigUpdateSource>([](Container& c) {
        return std::make_unique<RemoteConfigUpdateSource>(c.Get<RemoteSegmentationService>(), c.Get<GameplayRemoteConfigs>(),
                                                          c.All<IRemoteConfigUpdateHandler>(),
                                                          c.Get<ModuleLoggers>().Global());
    });
    container
        .Single<InHouseConfigHashUpdateHandler>([](Container& c) {
            return std::make_unique<InHouseConfigHashUpdateHandler>(
                c.Get<RemoteConfiguration>(), c.Try<Velmora::Analytics::IInHouseAnalyticsInitializer>());
        })
        .As<IRemoteConfigUpdateHandler>();
    container
        .Single<AnalyticsEventFilterUpdateHandler>([](Container& c) {
            return std::make_unique<AnalyticsEventFilterUpdateHandler>(c.Get<AnalyticsEventFilterConfig>(),
                                                                       c.Try<Velmora::Analytics::IAnalyticsEventFilter>());
        })
        .As<IRemoteConfigUpdateHandler>();
    container
        .Single<FeatureFlagService>([](Container& c) {
            return std::make_unique<FeatureFlagService>(c.Get<FeatureFlagsConfig>(), c.Get<ModuleLoggers>().Global());
        })
        .As<IRemoteConfigUpdateHandler>();
}

}
