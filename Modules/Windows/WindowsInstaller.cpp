#include "Modules/Windows/WindowsInstaller.h"

#include "Modules/Windows/WindowsService.h"

namespace Velmora::Windows {

using Engine::Container;
using Logging::IGlobalLogger;

void InstallWindows(Container& container) {
    container.Get<Engine::ComponentTypes>().Add<RootWindowsBehaviour>("RootWindowsBehaviour");
    Register<WindowsRegistrationStorage>(container);
    Register<NavigationDispatcher>(container);
    container.Single<NativeBackButtonProvider>(
        [](Container& c) { return std::make_unique<NativeBackButtonProvider>(c.Get<IGlobalLogger>()); });
    Register<WindowsService, Engine::Activity>(container);
    container.Single<StateWindows>([](Container& c) {
        return std::make_unique<StateWindows>(c.Get<WindowsService>(), c.Get<IGlobalLogger>(),
                                              c.Get<Engine::Frame>().Errors());
    });
}

}
