#pragma once

#include <algorithm>

#include "Game/Core/Worlds/LogicWorld.h"

namespace Game::Board {

// Whether a locker was put on the card, open by now or not.
inline bool IsLockerCard(const Core::LogicWorld& world, Core::CardHandle cardID) {
    return std::ranges::find(world.lockerEntities, cardID, &Core::LockerEntity::cardID) != world.lockerEntities.end();
}

}
