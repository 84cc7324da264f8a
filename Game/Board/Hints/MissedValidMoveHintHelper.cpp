/*
 * Answers whether a card could legally be played now, by trying it on each active play stack and
 * home slot. The functions only read the world and leave the actual rules to CardPlacementHelper,
 * so they agree with the rules for real moves.
 */
#include "Game/Board/Hints/MissedValidMoveHintHelper.h"

#include <algorithm>

#include "Game/Core/Rules/CardPlacementHelper.h"

namespace Game::Board::MissedValidMoveHintHelper {

using Core::CardEntity;
using Core::ContainerEntity;
using Core::ContainerHandle;
using Core::ContainerState;
using Core::LogicWorld;
namespace CardPlacementHelper = Core::CardPlacementHelper;

bool CanBePlacedAtStack(const LogicWorld& world, const CardEntity& card) {
    return std::ranges::any_of(world.playStackContainerEntities, [&](ContainerHandle stackID) {
        const ContainerEntity& stack = world.containerEntities[stackID];
        // Skips the card's own stack. The check for an empty stack also protects the call of
        // back() below.
        if (stackID == card.containerID || stack.containerState != ContainerState::Active || stack.IsEmpty()) return false;
        const auto placement =
            CardPlacementHelper::EvaluatePlayStackPlacement(card, world.cardEntities[stack.cardList.back()]);
        return !placement.isTargetJoker && placement.IsRegularPlacement() && placement.IsOrderMatched();
    });
}

bool CanBePlacedAtHome(const LogicWorld& world, const CardEntity& card) {
    const ContainerEntity& waste = world.containerEntities[LogicWorld::WasteID];
    return std::ranges::any_of(world.homeContainerEntities, [&](ContainerHandle homeID) {
        const ContainerEntity& home = world.containerEntities[homeID];
        // The container that the card already lies in does not count as a move.
        return homeID != card.containerID && home.containerState == ContainerState::Active &&
               CardPlacementHelper::EvaluateHomePlacement(card, home, waste, world.cardEntities).IsValidPlacement();
    });
}

bool CanCardBeMoved(const LogicWorld& world, const CardEntity& card) {
    // Without any moves left, no card can be played.
    if (world.gameState.currentSteps == 0) return false;
    // Home slots are tried only for cards that may go there at all, play stacks for every card.
    return (CardPlacementHelper::CanConsiderHomePlacement(card) && CanBePlacedAtHome(world, card)) ||
           CanBePlacedAtStack(world, card);
}

}
