#pragma once

#include "Engine/Tasks/Task.h"

namespace Velmora::Lifecycle {

// Called when the player leaves the application and when they come back. On a phone there may be no further frame after
// a pause, so save before the first co_await. A slow listener can delay the calls to other listeners until it is too
// late. So data that must not be lost has to be saved as soon as it changes.
class IApplicationEventsListener {
public:
    virtual ~IApplicationEventsListener() = default;
    virtual Engine::Task<> OnPause(bool isPaused);
    virtual Engine::Task<> OnFocus(bool hasFocus);
};

}
