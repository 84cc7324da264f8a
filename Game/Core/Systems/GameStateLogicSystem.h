#pragma once

#include "Game/Core/Context/LogicDataContext.h"
#include "Game/Core/Systems/CoreSystem.h"
#include "Game/Core/Worlds/LogicWorld.h"

namespace Game::Core::inline Systems {

// Decides whether the level is won or lost. The player may win with the last move. So a loss is only decided in the
// pass after the last move, when completed categories have been counted.
class GameStateLogicSystem : public CoreSystem {
public:
    GameStateLogicSystem(LogicWorld& logicWorld, const LogicDataContext& logicContext);

    void Initialize() override;
    void ProcessQueue() override;

private:
    void ProcessCardEvent(CardEvent event, const CardEventData& payload);
    void ProcessGameplayStateEvent(GameplayState event, const GamePlayEventData& payload);

    bool ShouldSpendMoveOnCardPlaced(const CardEventData& event) const;
    bool ShouldSpendMoveOnStock(const CardEventData& event) const;
    bool ShouldSpendMoveOnCard(CardHandle cardID) const;
    void HandleSteps();
    void HandleLose(LoseReason loseReason);
    bool WasLastMoveToHome() const;
    void Lose(LoseReason loseReason, bool lastMoveWasToHome);

    LogicWorld& m_world;
    const LogicDataContext& m_logicContext;
};

}
