#include "Modules/Framework.h"

#include "Engine/Objects/World.h"
#include "Modules/Assets/AssetsLoaderService.h"
#include "Modules/Boot/BackgroundLoadingProvider.h"
#include "Modules/Controllers/ControllerRunner.h"
#include "Modules/Layers/LayerCommunicatorService.h"
#include "Modules/Memory/MemoryContextRoot.h"
#include "Modules/SceneControllers/ControllerService.h"
#include "Modules/Sessions/SessionService.h"
#include "Modules/States/StatesService.h"

namespace Velmora {

using Engine::Container;
using Logging::IGlobalLogger;

void InstallFramework(Container& container, Boot::BootstrapSettings bootstrap) {
    container.Single<Memory::MemoryContextRoot>(
        [](Container& c) { return std::make_unique<Memory::MemoryContextRoot>(c.Get<Engine::Frame>()); });
    container.Single<Assets::AssetsLoaderService>([](Container& c) {
        return std::make_unique<Assets::AssetsLoaderService>(
            Assets::AssetSources{c.Get<Engine::Templates>(), c.Get<Engine::ISpriteSource>()}, c.Get<Engine::World>(),
            c.Get<IGlobalLogger>(), c.Try<FeatureAssets::FeatureAssetClient>(),
            Assets::AssetsLoaderService::Folders{.resources = "Assets/Settings", .data = "Assets/Data"});
    });
    container.Single<Layers::LayerCommunicatorService>(
        [](Container&) { return std::make_unique<Layers::LayerCommunicatorService>(); });
    container
        .Single<States::StatesService>([](Container& c) {
            return std::make_unique<States::StatesService>(c, c.Get<Memory::MemoryContextRoot>(), c.All<States::StateHook>(),
                                                           c.All<States::IOverrideState>(), c.Get<IGlobalLogger>(),
                                                           c.Get<Engine::Frame>().Errors());
        })
        .As<States::IStatesService, Engine::Activity>();
    container.Single<Boot::BackgroundLoadingProvider>(
        [](Container&) { return std::make_unique<Boot::BackgroundLoadingProvider>(); });
    container.Single<Boot::BootstrapService>([bootstrap](Container& c) {
        return std::make_unique<Boot::BootstrapService>(c.All<Boot::IPreBootStep>(), c.All<Boot::IBootStep>(),
                                                        c.All<Boot::IPostBootStep>(), bootstrap, c.Get<Engine::Frame>(),
                                                        c.Get<IGlobalLogger>());
    });
    container.Single<Controllers::ControllerRunner>(
        [](Container& c) { return std::make_unique<Controllers::ControllerRunner>(c.Get<Engine::Frame>()); });
    container.Single<Lifecycle::ApplicationEventsInvoker>([](Container& c) {
        return std::make_unique<Lifecycle::ApplicationEventsInvoker>(
            c.Get<Engine::Signal<const Engine::Drawing::WindowEvent&>>(), c.Get<IGlobalLogger>(),
            c.Get<Engine::Frame>().Errors());
    });
    container.Single<Sessions::SessionService>([](Container& c) {
        return std::make_unique<Sessions::SessionService>(c.Get<Lifecycle::ApplicationEventsInvoker>(),
                                                          c.Get<Engine::Files::Preferences>(),
                                                          c.Get<Engine::Frame>().Clock());
    });
    container.Single<SceneControllers::ControllerService>([](Container& c) {
        return std::make_unique<SceneControllers::ControllerService>(c, c.Get<Assets::AssetsLoaderService>(),
                                                                     c.Get<Engine::World>().Root(), c.Get<IGlobalLogger>());
    });
}

}
