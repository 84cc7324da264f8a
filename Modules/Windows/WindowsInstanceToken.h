#pragma once

#include <memory>

#include "Engine/Tasks/Task.h"
#include "Modules/Windows/WindowId.h"

namespace Velmora::Windows {

class WindowsService;

// One opening of a window, for whoever is to close it. Copies are the same one. It is empty when nothing was opened.
class WindowsInstanceToken {
public:
    WindowsInstanceToken() = default;
    WindowsInstanceToken(WindowsService& service, WindowRegistrationId id);

    explicit operator bool() const { return m_opening != nullptr; }

    // Closes the window that is open under this id now, once.
    Engine::Task<> CloseAsync();
    bool WasClosed() const;

private:
    struct Opening;
    std::shared_ptr<Opening> m_opening;
};

}
