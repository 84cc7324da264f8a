#pragma once

#include <vector>

#include "Game/Core/Worlds/LogicWorld.h"

namespace Game::Board {

// Returns the cards that the player picks up by touching `cardID`, the lowest one first. These are the touched card and
// the movable cards of the same category directly under and on it. Halves of different puzzle words are not picked up
// together. Jokers and cards of the waste are picked up alone.
std::vector<Core::CardHandle> FindDraggedCards(const Core::LogicWorld& world, Core::CardHandle cardID);

}
