#pragma once

#include "Game/Board/Table/Tabletop.h"

namespace Game::Board {

// The cards that the player is dragging. In the classic look, the frontmost card moves under the finger, whichever card
// was touched. In the new look, the touched card stays under the finger.
class Hand {
public:
    static constexpr float CardDistance = 0.2f;

    Hand(const Core::LogicWorld& logicWorld, ViewWorld& viewWorld, Tabletop& table, Look look)
        : m_world(logicWorld), m_viewWorld(viewWorld), m_table(table), m_look(look) {}

    void PickUp(Core::CardHandle cardID);
    void MoveTo(Engine::Vector2 place);
    // Empties the hand and returns its cards. They stay where they are until they are laid out.
    std::vector<Core::CardHandle> Open();

    bool IsEmpty() const { return m_viewWorld.cardsToMove.empty(); }
    bool WasPickedUpBy(Core::CardHandle touched) const { return !IsEmpty() && m_viewWorld.touchedCard == touched; }
    Core::CardHandle LowestCard() const { return m_viewWorld.cardsToMove.front(); }
    Core::ContainerHandle Source() const { return m_world.cardEntities[LowestCard()].containerID; }

private:
    const Core::LogicWorld& m_world;
    ViewWorld& m_viewWorld;
    Tabletop& m_table;
    Look m_look;
    int m_cardsAboveFinger = 0;
};

}
