#pragma once

#include <vector>

#include "Game/Core/Worlds/LogicWorld.h"

namespace Game::Board {

// The cards that come along when a card is picked up, the lowest first: the whole run of its category, wherever it was
// touched. From the waste and next to a joker it comes alone.
std::vector<Core::CardHandle> FindDraggedCards(const Core::LogicWorld& world, Core::CardHandle cardID);

}
