#pragma once

#include <vector>

#include "Game/Core/Worlds/LogicWorld.h"

namespace Game::Board {

// Returns the cards that the player picks up by touching `cardID`. The first one lies under the others. Neighbouring
// cards of the same category come along, but not halves of another puzzle word. Jokers and cards of the waste are
// picked up alone.
std::vector<Core::CardHandle> FindDraggedCards(const Core::LogicWorld& world, Core::CardHandle cardID);

}
