#include "Game/Services/Interface/Widgets/WidgetsInstaller.h"

#include "Game/Services/Interface/Widgets/MainWidgetsOrchestrator.h"

namespace Game::Services::Widgets {

void InstallWidgets(Engine::Container& container) {
    Register<WidgetStateWatcher>(container);
    Register<FeatureWidgetTapHandler>(container);
    Register<MainWidgetsOrchestrator>(container);
}

}
