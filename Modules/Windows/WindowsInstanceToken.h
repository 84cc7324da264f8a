#pragma once

#include <memory>

#include "Engine/Tasks/Task.h"
#include "Modules/Windows/WindowId.h"

namespace Velmora::Windows {

class WindowsService;

// Lets the code that has opened a window close it again. The token is empty if no window was opened.
class WindowsInstanceToken {
public:
    WindowsInstanceToken() = default;
    WindowsInstanceToken(WindowsService& service, WindowRegistrationId id);

    explicit operator bool() const { return m_opening != nullptr; }

    // Closes the window, even if it was closed and opened again since the token was created. Only the first call on the
    // token or one of its copies has an effect.
    Engine::Task<> CloseAsync();
    // Whether CloseAsync was called. False if the window was closed in another way, such as with the back key. True for
    // an empty token.
    bool WasClosed() const;

private:
    struct Opening;
    std::shared_ptr<Opening> m_opening;
};

}
