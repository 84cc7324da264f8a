/*
 * Turns a chosen move into an event for the rules, and thins out moves to empty places.
 * ExecuteMove only adds to the queue and does not touch the cards itself.
 */
#include "Game/Core/Simulation/Moves.h"

namespace Game::Core::inline Simulation {

void ExecuteMove(LogicWorld& logicWorld, const MoveData& move) {
    const auto request = [&](CardEvent event) {
        logicWorld.cardSwapEventQueue.Add(event,
                                          CardEventData::Move(move.cardID, move.sourceContainerID, move.targetContainerID));
    };
    switch (move.moveType) {
        case MoveType::PlaceToPlayStack:
        case MoveType::PlaceToHome:
            request(CardEvent::OnCardPlaceRequest);
            break;
        case MoveType::StockCard:
            request(CardEvent::OnStock);
            break;
        case MoveType::RestoreStock:
            request(CardEvent::OnRestoreStockRequest);
            break;
    }
}

bool MoveFilter::IsMoveValid(const MoveData& move) {
    const ContainerEntity& target = m_world.containerEntities[move.targetContainerID];
    if (!target.IsEmpty()) {
        return true;
    }
    const bool isPlayStack = target.containerType == ContainerType::PlayStack;
    if (!isPlayStack && target.containerType != ContainerType::Home) {
        return true;
    }
    // The bottom card would only leave one stack empty to fill another.
    if (isPlayStack && m_world.cardEntities[move.cardID].positionInContainer == 0) {
        return false;
    }
    // Stacks and home slots are remembered separately, so a card can keep one move of each kind.
    // If card 7 could go to two empty stacks, the first move stores 7 and the second is rejected.
    uint16_t& found = isPlayStack ? m_foundEmptyPlayStackCardIdx : m_foundEmptyHomeCardIdx;
    if (found == move.cardID.index) {
        return false;
    }
    found = move.cardID.index;
    return true;
}

}
