#pragma once

#include "Engine/Tasks/Task.h"

namespace Velmora::Lifecycle {

// Called when the player leaves the application and when they come back. On a phone there may be no further frame after
// a pause, so save before the first co_await. The call waits until all listeners have handled the previous event, so it
// may come too late. Data that must not be lost has to be saved as soon as it changes.
class IApplicationEventsListener {
public:
    virtual ~IApplicationEventsListener() = default;
    virtual Engine::Task<> OnPause(bool isPaused);
    virtual Engine::Task<> OnFocus(bool hasFocus);
};

}
