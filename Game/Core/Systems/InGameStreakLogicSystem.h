#pragma once

#include "Game/Core/Context/LogicDataContext.h"
#include "Game/Core/Systems/CoreSystem.h"
#include "Game/Core/Worlds/LogicWorld.h"

namespace Game::Core::inline Systems {

// Counts good moves in a row. A good move places a card in a home slot or, if the configuration allows it, on another
// card. When there are enough good moves, the stage is complete and the next one begins. The last stage repeats.
class InGameStreakLogicSystem : public CoreSystem {
public:
    InGameStreakLogicSystem(LogicWorld& logicWorld, const LogicDataContext& logicContext);

    void Initialize() override;
    void ProcessQueue() override;

private:
    void HandleCardPlaced(const CardEventData& event);
    void HandleStock();
    void HandleUndo(const CardEventData& event);

    InGameStreakActionType JudgeMove(const CardEventData& event) const;
    bool IsGoodPlayStackMove(const CardEventData& event) const;

    struct StageChange {
        bool isTierCompleted = false;
        bool isCycled = false;
    };
    StageChange UpdateStreakProgress(int currentStreak);
    int StreakAmountOfStage() const;

    LogicWorld& m_world;
    const LogicDataContext& m_logicContext;
};

}
