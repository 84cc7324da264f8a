#pragma once

#include "Game/Core/Worlds/LogicWorld.h"

// Rules for missed moves: whether a card of the waste could be played.
namespace Game::Board::MissedValidMoveHintHelper {

// Empty stacks and jokers do not count, because they accept any card.
bool CanBePlacedAtStack(const Core::LogicWorld& world, const Core::CardEntity& card);
bool CanBePlacedAtHome(const Core::LogicWorld& world, const Core::CardEntity& card);
bool CanCardBeMoved(const Core::LogicWorld& world, const Core::CardEntity& card);

}
