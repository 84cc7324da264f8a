#pragma once

#include <cstdint>

#include "Game/Core/Collections/SwapEventQueue.h"
#include "Game/Core/Entities/Handles.h"

namespace Game::Core::inline Events {

// The rules send the first two events. The board sends the others while it shows how keys arrive and lockers break.
enum class LockerEvent : uint8_t {
    OnKeyCollected,
    OnHammerKeyCollected,
    OnLockerUpdate,
    OnLockerOpened,
    OnLockerDestroyed,
};

struct LockerEventData {
    LockerHandle lockerID;
    KeyHandle keyID;
    bool isLockerOpened = false;
};

using LockerSwapEventQueue = SwapEventQueue<LockerEvent, LockerEventData>;

}
