#pragma once

#include "Engine/Tasks/Task.h"

namespace Game::Services::Saves {

// Whoever remembers something of the game that was on this device. Told before a new one is written, when the device has none:
// there never was any, or the disk has lost it.
class INewGameListener {
public:
    virtual ~INewGameListener() = default;
    virtual Engine::Task<> OnNewGameAsync() = 0;
};

}
