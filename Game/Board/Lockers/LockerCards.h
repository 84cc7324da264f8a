#pragma once

#include <algorithm>

#include "Game/Core/Worlds/LogicWorld.h"

namespace Game::Board {

// Whether the level puts a locker on this card. Also true after the locker has been opened.
inline bool IsLockerCard(const Core::LogicWorld& world, Core::CardHandle cardID) {
    return std::ranges::find(world.lockerEntities, cardID, &Core::LockerEntity::cardID) != world.lockerEntities.end();
}

}
