#pragma once

#include <algorithm>

#include "Game/Core/Worlds/LogicWorld.h"

namespace Game::Board {

// Remains true after the locker has been opened.
inline bool IsLockerCard(const Core::LogicWorld& world, Core::CardHandle cardID) {
    return std::ranges::find(world.lockerEntities, cardID, &Core::LockerEntity::cardID) != world.lockerEntities.end();
}

}
