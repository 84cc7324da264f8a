#pragma once

#include <vector>

#include "Game/Core/Worlds/LogicWorld.h"

namespace Game::Board {

// The cards that the player picks up by touching `cardID`, the lowest first. Neighbouring cards of the same category
// are picked up together, whichever of them is touched, unless they are halves of different puzzle words. Jokers and
// cards of the waste are picked up alone.
std::vector<Core::CardHandle> FindDraggedCards(const Core::LogicWorld& world, Core::CardHandle cardID);

}
