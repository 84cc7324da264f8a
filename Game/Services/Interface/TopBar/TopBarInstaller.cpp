#include "Game/Services/Interface/TopBar/TopBarInstaller.h"

#include "Game/Services/Interface/TopBar/CoinsButtonStateService.h"
#include "Game/Services/Interface/TopBar/HoodAccessService.h"
#include "Game/Services/Interface/TopBar/HoodDisplayService.h"

namespace Game::Services::TopBar {

using Engine::Container;

void InstallTopBar(Container& container) {
    container.Single<TopBarSettings>([](Container&) { return std::make_unique<TopBarSettings>(ReadTopBarSettings()); });
    Register<CoinsButtonStateService>(container);
    Register<HoodCounterPresenterFactory>(container);
    Register<HoodService>(container);
    container.Single<HoodAccessService>([](Container& c) {
        return std::make_unique<HoodAccessService>(c.Get<TopBarSettings>().access, c.Get<HoodService>(),
                                                   c.Get<NavigationBar::NavigationBarPresence>(),
                                                   c.Get<Velmora::Logging::IGlobalLogger>());
    });
    Register<HoodDisplayService>(container);
}

}
