#include "Game/MainScreen/MainScreenInstaller.h"

#include "Game/MainScreen/MainWindow.h"
#include "Modules/Windows/WindowsBuilder.h"

namespace Game::MainScreen {

void InstallMainScreen(Engine::Container& container) {
    Velmora::Windows::WindowsBuilder(container)
        .RegisterPresenter<MainWindowPresenter, GameMainWindowView>()
        .As(WindowsNames::MainWindow)
        .WithReference("MainScreen/MainWindow");
}

}
