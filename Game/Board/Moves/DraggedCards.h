#pragma once

#include <vector>

#include "Game/Core/Worlds/LogicWorld.h"

namespace Game::Board {

// The cards that the player picks up by touching `cardID`, the lowest first: the whole run of the same category,
// whichever of its cards is touched. Jokers and cards of the waste are picked up alone.
std::vector<Core::CardHandle> FindDraggedCards(const Core::LogicWorld& world, Core::CardHandle cardID);

}
