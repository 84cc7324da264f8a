#pragma once

#include "Game/Board/Table/Tabletop.h"

namespace Game::Board {

// The cards that the player holds. They keep together, close upon one another, with the top card at the finger.
class Hand {
public:
    Hand(const Core::LogicWorld& logicWorld, ViewWorld& viewWorld, Tabletop& table)
        : m_world(logicWorld), m_viewWorld(viewWorld), m_table(table) {}

    void PickUp(Core::CardHandle cardID);
    void MoveTo(Engine::Vector2 place);
    // Opens the hand and gives what was in it. The cards stay where they are until they are laid out.
    std::vector<Core::CardHandle> Open();

    bool IsEmpty() const { return m_viewWorld.cardsToMove.empty(); }
    Core::CardHandle LowestCard() const { return m_viewWorld.cardsToMove.front(); }
    // Where they came from.
    Core::ContainerHandle Source() const { return m_world.cardEntities[LowestCard()].containerID; }

private:
    const Core::LogicWorld& m_world;
    ViewWorld& m_viewWorld;
    Tabletop& m_table;
};

}
