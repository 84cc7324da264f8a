#pragma once

#include "Game/Core/Worlds/LogicWorld.h"

// Whether the open card of the waste could be played.
namespace Game::Board::MissedValidMoveHintHelper {

// On a card of its category. Empty stacks and jokers take anything, so nobody misses them.
bool CanBePlacedAtStack(const Core::LogicWorld& world, const Core::CardEntity& card);
bool CanBePlacedAtHome(const Core::LogicWorld& world, const Core::CardEntity& card);
bool CanCardBeMoved(const Core::LogicWorld& world, const Core::CardEntity& card);

}
