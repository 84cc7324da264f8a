#include "Game/Board/Moves/Hand.h"

#include "Game/Board/Moves/DraggedCards.h"

namespace Game::Board {

// Between two cards in the hand.
static constexpr float CardDistance = 0.2f;

void Hand::PickUp(Core::CardHandle cardID) {
    m_viewWorld.cardsToMove = FindDraggedCards(m_world, cardID);
    if (IsEmpty()) return;
    for (const Core::CardHandle held : m_viewWorld.cardsToMove) m_viewWorld.cardViewEntities[held.index].isLaid = false;
    MoveTo(m_table.CardOf(cardID).Owner().WorldPosition());
    m_table.CardOf(m_viewWorld.cardsToMove.back()).SetBadge(static_cast<int>(m_viewWorld.cardsToMove.size()));
}

void Hand::MoveTo(Engine::Vector2 place) {
    float above = CardDistance * static_cast<float>(m_viewWorld.cardsToMove.size());
    for (const Core::CardHandle held : m_viewWorld.cardsToMove) {
        above -= CardDistance;
        m_table.CardOf(held).HoldAt(place + Engine::Vector2{0, above});
    }
}

std::vector<Core::CardHandle> Hand::Open() {
    auto held = std::exchange(m_viewWorld.cardsToMove, {});
    for (const Core::CardHandle cardID : held) {
        m_table.CardOf(cardID).SetBadge(0);
        m_table.CardOf(cardID).LetGo();
    }
    return held;
}

}
