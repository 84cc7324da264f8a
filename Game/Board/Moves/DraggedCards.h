#pragma once

#include <vector>

#include "Game/Core/Worlds/LogicWorld.h"

namespace Game::Board {

// Returns the cards that the player picks up by touching `cardID`. The first one lies under the others. The cards under
// and on the touched card come along, up to the first card of another category or half of another puzzle word. Jokers
// and cards of the waste are picked up alone.
std::vector<Core::CardHandle> FindDraggedCards(const Core::LogicWorld& world, Core::CardHandle cardID);

}
