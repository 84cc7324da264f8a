#pragma once

#include "Engine/Tasks/Task.h"

namespace Velmora::Lifecycle {

// Hears when the player turns to something else and comes back. On a phone there may be no further frame after a pause, so
// whatever must not be lost is done before the first wait.
class IApplicationEventsListener {
public:
    virtual ~IApplicationEventsListener() = default;
    virtual Engine::Task<> OnPause(bool isPaused);
    virtual Engine::Task<> OnFocus(bool hasFocus);
};

}
