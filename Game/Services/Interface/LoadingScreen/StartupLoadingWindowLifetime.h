#pragma once

#include <utility>

#include "Modules/Windows/WindowsInstanceToken.h"

namespace Game::Services::LoadingScreen {

// The loading window during the start of the application. The first screen that replaces it must close it.
class StartupLoadingWindowLifetime {
public:
    void Set(Velmora::Windows::WindowsInstanceToken window) { m_window = std::move(window); }
    bool IsOpen() const { return !m_window.WasClosed(); }

    // Only the first call waits until the window has closed. Later calls end at once.
    Engine::Task<> CloseAsync() { return std::exchange(m_window, {}).CloseAsync(); }

private:
    Velmora::Windows::WindowsInstanceToken m_window;
};

}
