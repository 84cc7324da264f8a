#pragma once

#include "Game/Board/Table/Tabletop.h"
#include "Game/Core/Context/LogicDataContext.h"
#include "Game/Core/Systems/CoreSystem.h"

namespace Game::Board::Classic {

// Deals the cards from the stock when a level begins.
class CardViewAnimatorSystem : public Core::CoreSystem {
public:
    CardViewAnimatorSystem(const Core::LogicWorld& logicWorld, Tabletop& table, const Core::LogicDataContext& context)
        : m_world(logicWorld), m_table(table), m_context(context) {}

    void Initialize() override;

private:
    void Deal(Core::CardHandle cardID, int wave);

    const Core::LogicWorld& m_world;
    Tabletop& m_table;
    const Core::LogicDataContext& m_context;
};

}
