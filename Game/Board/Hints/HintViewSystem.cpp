/*
 * Starts and stops the hint that the player requests. ProcessQueue reads the card events first and
 * the view events second, so a player's action in the same pass also ends a hint that has only
 * just started. ShowHint decides between pointing at the stock and showing a flight of cards to
 * their target.
 */
#include "Game/Board/Hints/HintViewSystem.h"

#include <algorithm>

#include "Game/Services/Interface/Windows/Contracts/IGameWindowView.h"

namespace Game::Board {

using Core::CardEntity;
using Core::CardEvent;
using Core::CardHandle;
using Core::ContainerType;

static constexpr std::string_view DrawFromStock = "MoveHints/DrawFromStock";

void HintViewSystem::ProcessQueue() {
    for (const auto& [event, payload] : m_world.cardSwapEventQueue) {
        const bool isHint = event == CardEvent::OnUseHint;
        // Even a hint request that fails ends the hint that is on.
        if (isHint || event == CardEvent::OnUseUndo || event == CardEvent::OnActivateJokerRequest) m_animation.Stop();
        if (isHint && payload.isActionSuccessful) ShowHint(payload);
    }
    for (const auto& [event, payload] : m_viewWorld.cardViewSwapEventQueue) {
        if (IsPlayersAction(event) && payload.isActionSuccessful) m_animation.Stop();
    }
}

void HintViewSystem::ShowHint(const Core::CardEventData& hint) {
    const Core::ContainerEntity& target = m_world.containerEntities[hint.targetContainerID];
    // Both targets mean that the player should tap the stock: to draw a card, or to turn over the
    // waste.
    if (target.containerType == ContainerType::Stock || target.containerType == ContainerType::Waste) {
        m_animation.ShowStock();
        m_window.SetDescriptionText(DrawFromStock);
        return;
    }
    // No hint is shown if the player has moved the card since the hint was computed, or is dragging it.
    const auto& source = m_world.containerEntities[hint.sourceContainerID].cardList;
    const auto has = [&](const std::vector<CardHandle>& cards) {
        return std::ranges::find(cards, hint.cardID) != cards.end();
    };
    if (!has(source) || has(m_viewWorld.cardsToMove)) return;
    // The size of the list is the index of the next free place: with 3 cards in the target, the
    // flight ends at place 3.
    const int next = static_cast<int>(target.cardList.size());
    m_animation.ShowMove(FindHintedCards(m_world.cardEntities[hint.cardID]),
                         m_table.PositionOf(hint.targetContainerID, next), TutorialHand::No);
}

std::vector<CardHandle> HintViewSystem::FindHintedCards(const CardEntity& card) const {
    const auto& list = m_world.containerEntities[card.containerID].cardList;
    std::vector<CardHandle> hinted{list[card.positionInContainer]};
    // These cards are hinted alone, whatever lies on them.
    if (card.IsMagnet() || card.IsHammer() || card.IsPuzzleCard()) return hinted;
    for (size_t i = card.positionInContainer + size_t{1}; i < list.size(); ++i) {
        const CardEntity& next = m_world.cardEntities[list[i]];
        // Collects the cards above the hinted one up to the first that does not belong to its
        // category. If the hinted card has two such cards on it and then a joker, the result is
        // three cards, with the lowest one first, as ShowMove expects.
        if (next.IsJoker() || next.IsPuzzleCard() || next.categoryCardID != card.categoryCardID) break;
        hinted.push_back(list[i]);
    }
    return hinted;
}

}
