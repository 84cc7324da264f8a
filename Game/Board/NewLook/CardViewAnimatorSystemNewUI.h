#pragma once

#include "Game/Board/Table/Tabletop.h"
#include "Game/Core/Context/LogicDataContext.h"
#include "Game/Core/Systems/CoreSystem.h"

namespace Game::Board::NewLook {

// Deals the cards of the new board.
class CardViewAnimatorSystemNewUI : public Core::CoreSystem {
public:
    CardViewAnimatorSystemNewUI(const Core::LogicWorld& logicWorld, Tabletop& table, const Core::LogicDataContext& context)
        : m_world(logicWorld), m_table(table), m_context(context) {}

    void Initialize() override;

private:
    void DealStacks();
    void DealStock();
    void DealWaste();
    void DealHomeSlots();

    const Core::LogicWorld& m_world;
    Tabletop& m_table;
    const Core::LogicDataContext& m_context;
};

}
