#pragma once

#include <limits>
#include <vector>

#include "Engine/Objects/Templates.h"
#include "Engine/Scene/Camera.h"
#include "Engine/Scene/SpriteRenderer.h"
#include "Game/Board/Look.h"
#include "Game/Board/Table/Slot.h"
#include "Game/Board/Table/StockContainer.h"

namespace Game::Board {

// Everything on the table except the cards.
class BoardView : public Engine::Component {
public:
    static constexpr float SlotDistance = 3.25f;

    void AddSlots(Engine::Templates& templates, Look look, int homeSlots, int playStacks);

    Slot& HomeSlot(int index) const { return *m_homeSlots.at(static_cast<size_t>(index)); }
    Slot& PlayStack(int index) const { return *m_playStacks.at(static_cast<size_t>(index)); }

    int HomeSlotCount() const { return static_cast<int>(m_homeSlots.size()); }
    int PlayStackCount() const { return static_cast<int>(m_playStacks.size()); }

    Engine::Reference<Engine::Camera> camera;
    Engine::Reference<Engine::SpriteRenderer> ground;
    // The upper corners of the screen area for the board. Home slots and play stacks are attached to the left corner,
    // the stock to the right one.
    Engine::Reference<Engine::Object> upperLeft;
    Engine::Reference<Engine::Object> upperRight;

    Engine::Reference<Engine::Object> homeSlots;
    Engine::Reference<Engine::Object> playStacks;
    Engine::Reference<StockContainer> stock;

    // Greatest height of a play stack that fits on this screen, in board units.
    float stackRoom = std::numeric_limits<float>::infinity();

    RECORD(BoardView);

private:
    std::vector<Slot*> m_homeSlots;
    std::vector<Slot*> m_playStacks;
};

}
