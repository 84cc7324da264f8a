#pragma once

#include "Game/Core/Context/LogicDataContext.h"
#include "Game/Core/Systems/CoreSystem.h"
#include "Game/Core/Worlds/LogicWorld.h"

namespace Game::Core::inline Systems {

class GoldenCardLogicSystem : public CoreSystem {
public:
    GoldenCardLogicSystem(LogicWorld& logicWorld, const LogicDataContext& logicContext);

    void Initialize() override;
    void ProcessQueue() override;

private:
    void ProcessCardEvent(CardEvent event, const CardEventData& payload);
    void ProcessCardPlaced(const CardEventData& payload);
    void TryActivateGoldenCardBonus(CardHandle cardID);
    void ProcessJustBecameAvailableGoldenCards();
    void DecreaseHealth();

    LogicWorld& m_world;
    const LogicDataContext& m_logicContext;

    // State of the current pass.
    std::vector<CardHandle> m_justBecameAvailableCards;
    bool m_isMoveSpent = false;
};

}
