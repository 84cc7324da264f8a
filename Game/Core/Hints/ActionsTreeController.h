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

// Plays along beside a level, in a copy of it, and knows what the level itself cannot know: whether any move is left,
// and which one is best. For a hint it tries out in the copy what every move leads to, four moves deep.
class ActionsTreeController {
public:
    ActionsTreeController(const LogicDataContext& logicContext, LogicWorld& realLogicWorld);
    ~ActionsTreeController();

    // To be called after the systems of the real level have been initialised.
    void Initialize();

    // Repeats in the copy what the player has done in this pass. Answers a request for a hint, and tells the real level
    // when no move is left.
    void UpdateMainGameEvents();

    // What can be done in the present position.
    const std::vector<MoveData>& PossibleMoves() const { return m_simulationWorld.moveDataList; }

    // What the last hint was chosen from.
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

    void Settle();
    bool BeginPass();
    void RunSystems();

    LogicWorld& m_realLogicWorld;
    LogicWorld m_logicWorld;
    SimulationWorld m_simulationWorld;
    SystemList m_simulationSystems;
    PossibleMovesSystem m_possibleMoves;
    TreeArray<MoveData> m_moveTree;
    std::vector<MoveData> m_movePool;

    // What is known of the positions that were looked at last.
    struct ExploredPosition {
        uint64_t hash = 0;
        int score = 0;
    };
    std::vector<ExploredPosition> m_exploredPositions;
};

}
