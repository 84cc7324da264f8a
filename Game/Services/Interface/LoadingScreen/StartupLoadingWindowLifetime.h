#pragma once

#include <utility>

#include "Modules/Windows/WindowsInstanceToken.h"

namespace Game::Services::LoadingScreen {

// The window that the player sees while the application starts. Whoever has something else to show first closes it.
class StartupLoadingWindowLifetime {
public:
    void Set(Velmora::Windows::WindowsInstanceToken window) { m_window = std::move(window); }
    bool IsOpen() const { return !m_window.WasClosed(); }

    // Only the first to call waits until it has gone.
    Engine::Task<> CloseAsync() { return std::exchange(m_window, {}).CloseAsync(); }

private:
    Velmora::Windows::WindowsInstanceToken m_window;
};

}
