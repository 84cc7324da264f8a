#include "Modules/Windows/WindowsInstaller.h"

#include "Modules/Windows/WindowsService.h"

namespace Velmora::Windows {

using Engine::Container;
using Logging::IGlobalLogger;

void InstallWindows(Container& container) {
    container.Get<Engine::ComponentTypes>().Add<RootWindowsBehaviour>("RootWindowsBehaviour");
    Register<WindowsRegistrationStorage>(container);
    Register<NavigationDispatcher>(container);
    Register<NativeBackButtonProvider>(container);
    Register<WindowsService, Engine::Activity>(container);
    Register<StateWindows>(container);
}

}
