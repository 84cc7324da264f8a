#include "Game/Board/Moves/DraggedCards.h"

#include "Game/Core/Rules/ContainerCardStateHelper.h"

namespace Game::Board {

using Core::CardEntity;
using Core::CardHandle;

std::vector<CardHandle> FindDraggedCards(const Core::LogicWorld& world, CardHandle cardID) {
    const CardEntity& card = world.cardEntities[cardID];
    if (card.containerType == Core::ContainerType::Waste) return {cardID};

    const auto& list = world.containerEntities[card.containerID].cardList;
    const auto cardAt = [&](size_t position) -> const CardEntity& { return world.cardEntities[list[position]]; };
    size_t lowest = card.positionInContainer;
    for (; lowest > 0; --lowest) {
        const CardEntity& below = cardAt(lowest - 1);
        const bool comesAlong = below.HasFlag(Core::CardState::Available) && below.categoryCardID == card.categoryCardID &&
                                !Core::ContainerCardStateHelper::ShouldBreakPuzzleChain(below, cardAt(lowest));
        if (!comesAlong) break;
    }
    std::vector<CardHandle> dragged;
    for (size_t i = lowest; i < list.size(); ++i) {
        const CardEntity* previous = dragged.empty() ? nullptr : &cardAt(i - 1);
        if (!Core::ContainerCardStateHelper::CanJoinDraggedStack(cardAt(i), card.categoryCardID, previous)) break;
        dragged.push_back(list[i]);
    }
    return dragged;
}

}
