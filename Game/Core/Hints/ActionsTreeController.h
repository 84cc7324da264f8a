#pragma once

#include <cstdint>
#include <vector>

#include "Game/Core/Collections/TreeArray.h"
#include "Game/Core/Context/LogicDataContext.h"
#include "Game/Core/Entities/MoveData.h"
#include "Game/Core/Simulation/PossibleMovesSystem.h"
#include "Game/Core/Simulation/SimulationWorld.h"
#include "Game/Core/Systems/CoreSystem.h"
#include "Game/Core/Worlds/LogicWorld.h"

namespace Game::Core::inline Hints {

// Keeps a simulated copy of the level to find out whether any move is left and which move is best.
class ActionsTreeController {
public:
    ActionsTreeController(const LogicDataContext& logicContext, LogicWorld& realLogicWorld);
    ~ActionsTreeController();

    // Call after the systems of the real level have been initialised.
    void Initialize();

    // Call this each time after the systems of the real level have processed their events. Repeats the player's actions
    // in the copy, answers hint requests, and notifies the real level when no move is left.
    void UpdateMainGameEvents();

    const std::vector<MoveData>& PossibleMoves() const { return m_simulationWorld.moveDataList; }

    // The moves that were compared for the last hint, with their scores. They are the children of the only root.
    const TreeArray<MoveData>& MoveTree() const { return m_moveTree; }
    const LogicWorld& Copy() const { return m_logicWorld; }

private:
    using Node = TreeArray<MoveData>::Index;
    using NodeSequence = TreeArray<MoveData>::ReadOnlyNodeSequence;

    void RepeatEvent(CardEvent event, const CardEventData& payload);
    void NoMovesLeftCheck();
    void CatchUp();

    void DoHint();
    int HintScoreOf(const MoveData& move) const;

    void BuildTree();
    int ExploreAll(NodeSequence moves);
    int Explore(Node node);
    int ExplorePosition(Node node);
    NodeSequence AddPossibleMoves(Node node);
    void UndoLastMove();

    void ProcessAllEvents();
    bool BeginPass();
    void RunSystems();

    LogicWorld& m_realLogicWorld;
    LogicWorld m_logicWorld;
    SimulationWorld m_simulationWorld;
    SystemList m_simulationSystems;
    PossibleMovesSystem m_possibleMoves;
    TreeArray<MoveData> m_moveTree;
    std::vector<MoveData> m_movePool;

    struct ExploredPosition {
        uint64_t hash = 0;
        int score = 0;
    };
    std::vector<ExploredPosition> m_exploredPositions;
};

}
