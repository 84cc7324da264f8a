#include "Game/Board/Table/BoardView.h"

namespace Game::Board {

RECORD_MEMBERS(BoardView, "BoardView", camera, ground, upperLeft, upperRight, homeSlots, playStacks, stock)

static std::vector<Slot*> AddRow(Engine::Templates& templates, const char* address, Look look, Engine::Object& row,
                                 int count) {
    std::vector<Slot*> slots;
    for (int i = 0; i < count; ++i) {
        auto& object = templates.Create(address, row, {{"look", NameOf(look)}});
        object.SetPosition(Engine::Vector2{static_cast<float>(i) * BoardView::SlotDistance, 0});
        slots.push_back(object.Get<Slot>());
    }
    return slots;
}

void BoardView::AddSlots(Engine::Templates& templates, Look look, int homeCount, int stackCount) {
    m_homeSlots = AddRow(templates, "Board/HomeSlot", look, *homeSlots, homeCount);
    m_playStacks = AddRow(templates, "Board/PlayStack", look, *playStacks, stackCount);
}

}
