#pragma once

#include "Game/Board/Table/Tabletop.h"

namespace Game::Board {

// The cards that the player holds. They keep together, close upon one another: on the classic board with the top card at
// the finger, on the new one with the card that was touched.
class Hand {
public:
    // Between two cards in the hand.
    static constexpr float CardDistance = 0.2f;

    Hand(const Core::LogicWorld& logicWorld, ViewWorld& viewWorld, Tabletop& table, Look look)
        : m_world(logicWorld), m_viewWorld(viewWorld), m_table(table), m_look(look) {}

    void PickUp(Core::CardHandle cardID);
    void MoveTo(Engine::Vector2 place);
    // Opens the hand and gives what was in it. The cards stay where they are until they are laid out.
    std::vector<Core::CardHandle> Open();

    bool IsEmpty() const { return m_viewWorld.cardsToMove.empty(); }
    // Whether the finger that has touched this card holds what is in the hand.
    bool Follows(Core::CardHandle touched) const { return !IsEmpty() && m_viewWorld.touchedCard == touched; }
    Core::CardHandle LowestCard() const { return m_viewWorld.cardsToMove.front(); }
    // Where they came from.
    Core::ContainerHandle Source() const { return m_world.cardEntities[LowestCard()].containerID; }

private:
    const Core::LogicWorld& m_world;
    ViewWorld& m_viewWorld;
    Tabletop& m_table;
    Look m_look;
    int m_cardsAboveFinger = 0;
};

}
