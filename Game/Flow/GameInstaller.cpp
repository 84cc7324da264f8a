#include "Game/Flow/GameInstaller.h"

#include "Game/Services/Widgets/WidgetsInstaller.h"
#include "Game/Services/Windows/WindowsInstaller.h"
#include "Game/Settings/SettingsInstaller.h"
#include "Game/TopBar/TopBarInstaller.h"

namespace Game::Flow {

void InstallRooms(Engine::Container& container) {
    Services::Windows::InstallWindows(container);
    Services::Widgets::InstallWidgets(container);
    TopBar::InstallTopBar(container);
    Settings::InstallSettings(container);
}

}
