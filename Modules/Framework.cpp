#include "Modules/Framework.h"

#include "Engine/Composition/ServiceUser.h"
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
    Register<Memory::MemoryContextRoot>(container);
    container.Single<Assets::AssetsLoaderService>([](Container& c) {
        return std::make_unique<Assets::AssetsLoaderService>(
            Assets::AssetSources{c.Get<Engine::Templates>(), c.Get<Engine::ISpriteSource>()}, c.Get<Engine::World>(),
            c.Get<IGlobalLogger>(), c.Try<FeatureAssets::FeatureAssetClient>(),
            Assets::AssetsLoaderService::Folders{.resources = "Assets/Settings", .data = "Assets/Data"});
    });
    Register<Layers::LayerCommunicatorService>(container);
    Register<States::StatesService, States::IStatesService, Engine::Activity>(container);
    Register<Boot::BackgroundLoadingProvider>(container);
    container.Single<Boot::BootstrapService>([bootstrap](Container& c) {
        return std::make_unique<Boot::BootstrapService>(c.All<Boot::IPreBootStep>(), c.All<Boot::IBootStep>(),
                                                        c.All<Boot::IPostBootStep>(), bootstrap, c.Get<Engine::Frame>(),
                                                        c.Get<IGlobalLogger>());
    });
    Register<Controllers::ControllerRunner>(container);
    Register<Lifecycle::ApplicationEventsInvoker>(container);
    Register<Sessions::SessionService>(container);
    container.Single<SceneControllers::ControllerService>([](Container& c) {
        return std::make_unique<SceneControllers::ControllerService>(c, c.Get<Assets::AssetsLoaderService>(),
                                                                     c.Get<Engine::World>().Root(), c.Get<IGlobalLogger>());
    });
}

}
