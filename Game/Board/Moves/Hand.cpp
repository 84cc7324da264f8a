#include "Game/Board/Moves/Hand.h"

#include <algorithm>

#include "Game/Board/Moves/DraggedCards.h"
#include "Game/Board/Table/Travels.h"

namespace Game::Board {

void Hand::PickUp(Core::CardHandle cardID) {
    auto& cards = m_viewWorld.cardsToMove = FindDraggedCards(m_world, cardID);
    // A card cannot be picked up while its last key is still flying to it, because it still looks locked.
    if (std::ranges::any_of(cards, [this](Core::CardHandle held) { return m_table.CardOf(held).KeepsLockVisible(); }))
        cards.clear();
    if (IsEmpty()) return;
    m_viewWorld.touchedCard = cardID;
    for (const Core::CardHandle held : cards) {
        CardViewEntity& view = m_viewWorld.cardViewEntities[held.index];
        view.isLaid = view.isComing = false;
        view.cardView->SetFacade(CardFacade::Fresh, false);
        view.cardView->SetFacade(CardFacade::Held, true);
        // A card that is touched while it flies from the stock to the waste may still be face down.
        view.cardView->TurnTo(view.restingState);
    }
    m_cardsAboveFinger = m_look == Look::New ? static_cast<int>(cards.end() - std::ranges::find(cards, cardID)) - 1 : 0;
    MoveTo(m_table.CardOf(cardID).Owner().WorldPosition());
    m_table.CardOf(cards.back()).SetBadge(static_cast<int>(cards.size()));
}

void Hand::MoveTo(Engine::Vector2 place) {
    int cardsAbove = static_cast<int>(m_viewWorld.cardsToMove.size());
    for (const Core::CardHandle held : m_viewWorld.cardsToMove) {
        --cardsAbove;
        const float higher = CardDistance * static_cast<float>(cardsAbove - m_cardsAboveFinger);
        m_table.CardOf(held).HoldAt(place + Engine::Vector2{0, higher}, TravelIntoHand(cardsAbove, m_look));
    }
}

std::vector<Core::CardHandle> Hand::Open() {
    auto held = std::exchange(m_viewWorld.cardsToMove, {});
    for (const Core::CardHandle cardID : held) {
        m_table.CardOf(cardID).SetBadge(0);
        m_table.CardOf(cardID).SetFacade(CardFacade::Held, false);
        m_table.CardOf(cardID).Release();
    }
    return held;
}

}
