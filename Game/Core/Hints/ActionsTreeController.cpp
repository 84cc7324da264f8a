#include "Game/Core/Hints/ActionsTreeController.h"

#include "Game/Core/Simulation/Moves.h"
#include "Game/Core/Systems/SystemCreator.h"

namespace Game::Core::inline Hints {

static constexpr int MaxDepth = 4;
static constexpr int PlaceToPlayStackMul = 2;
static constexpr int PlaceToHomeMul = 4;
static constexpr uint16_t MoveTreeCapacity = 65535;
static constexpr int UndoSnapshotPreAlloc = 5;

ActionsTreeController::ActionsTreeController(const LogicDataContext& logicContext, LogicWorld& realLogicWorld)
    : m_realLogicWorld(realLogicWorld),
      m_logicWorld(logicContext, /* isSimulation */ true, UndoSnapshotPreAlloc),
      m_simulationSystems(
          SystemCreator::CreateTreeSimulationLogicSystems(m_logicWorld, m_simulationWorld, logicContext)),
      m_moveTree(MoveTreeCapacity) {}

ActionsTreeController::~ActionsTreeController() {
    for (const auto& system : m_simulationSystems) {
        system->Destroy();
    }
}

void ActionsTreeController::Initialize() {
    for (const auto& system : m_simulationSystems) {
        system->Initialize();
    }
    Settle();
}

// ---- Playing along

void ActionsTreeController::UpdateMainGameEvents() {
    if (m_realLogicWorld.cardSwapEventQueue.IsEmpty()) {
        return;
    }
    bool isHintWanted = false;
    for (const auto& [event, payload] : m_realLogicWorld.cardSwapEventQueue) {
        const PassResult result = RepeatEvent(event, payload);
        if (result == PassResult::Ended) {
            return;
        }
        isHintWanted |= result == PassResult::HintWanted;
    }
    // For a hint the copy makes moves of its own, and must be able to take all of them back.
    m_logicWorld.gameState.isSimulationSync = !isHintWanted;
    if (isHintWanted) {
        DoHint();
    } else {
        Settle();
    }
}

ActionsTreeController::PassResult ActionsTreeController::RepeatEvent(CardEvent event, const CardEventData& payload) {
    switch (event) {
        case CardEvent::OnCardPlaceRequest:
            if (payload.isPrimaryMoveAction) {
                m_logicWorld.cardSwapEventQueue.Add(event, payload);
            }
            return PassResult::GoOn;
        case CardEvent::OnStock:
        case CardEvent::OnRestoreStockRequest:
        case CardEvent::OnUseUndoRequest:
        case CardEvent::OnActivateJokerRequest:
            m_logicWorld.cardSwapEventQueue.Add(event, payload);
            return PassResult::GoOn;
        case CardEvent::OnUseHintRequest:
            m_logicWorld.cardSwapEventQueue.Add(event, payload);
            return PassResult::HintWanted;
        case CardEvent::OnCardPlaced:
        case CardEvent::OnCheckNoMovesLeft:
            if (!m_logicWorld.gameState.IsWon()) {
                NoMovesLeftCheck();
            }
            return PassResult::GoOn;
        default:
            // The copy has come to the same result by itself.
            return PassResult::Ended;
    }
}

void ActionsTreeController::NoMovesLeftCheck() {
    Settle();
    if (PossibleMoves().empty()) {
        m_realLogicWorld.gameplayStateSwapEventQueue.Add(GameplayState::NoMovesLeft);
    }
}

// Lets the copy run until nothing more happens in it.
void ActionsTreeController::Settle() {
    do {
        ProcessGameTick();
    } while (!m_logicWorld.IsEventQueueSwapEmpty());
    m_simulationWorld.simulationSwapEventQueue.Clear();
}

void ActionsTreeController::ProcessGameTick() {
    for (const auto& system : m_simulationSystems) {
        system->ProcessQueue();
    }
    m_logicWorld.CleanSwapEventQueues();
}

// ---- Hints

void ActionsTreeController::DoHint() {
    BuildTree();

    const MoveData* best = nullptr;
    int bestScore = -1;
    const auto moves = m_moveTree[m_moveTree.RootNodes()[0]].subNodes;
    for (uint16_t i = 0; i < moves.amount; ++i) {
        MoveData& move = m_moveTree[moves[i]].data;
        move.weight = HintScoreOf(move);
        if (move.weight > bestScore) {
            best = &move;
            bestScore = move.weight;
        }
    }
    const CardEventData hint = best
                                   ? CardEventData::Move(best->cardID, best->sourceContainerID, best->targetContainerID)
                                   : CardEventData{.isPrimaryMoveAction = true};
    m_logicWorld.cardSwapEventQueue.Add(CardEvent::OnUseHint, hint);
    m_realLogicWorld.cardSwapEventQueue.Add(CardEvent::OnUseHint, hint);
}

int ActionsTreeController::HintScoreOf(const MoveData& move) const {
    const CardEntity& card = m_logicWorld.cardEntities[move.cardID];
    const bool isBooster = card.IsMagnet() || card.IsHammer();
    switch (move.moveType) {
        case MoveType::StockCard:
        case MoveType::RestoreStock: return 1;
        case MoveType::PlaceToHome: return move.weight * (isBooster ? 4 : 8);
        case MoveType::PlaceToPlayStack: break;
    }
    if (card.IsJoker()) {
        return 0;
    }
    if (isBooster) {
        return move.weight * 4;
    }
    const ContainerEntity& source = m_logicWorld.containerEntities[move.sourceContainerID];
    const bool uncoversNothing = source.containerType == ContainerType::PlayStack && source.cardList.size() <= 1;
    if (card.IsCategoryCard() || m_logicWorld.containerEntities[move.targetContainerID].IsEmpty() || uncoversNothing) {
        return move.weight;
    }
    return move.weight * 4;
}

// Gives every move that is possible now the score of what it leads to.
void ActionsTreeController::BuildTree() {
    Settle();
    m_moveTree.Clear();
    const MoveData present{.isDirty = true};
    const Node root = m_moveTree.AddRootNodes({&present, 1})[0];

    // The copy ends where it began, and so does its list of moves. In between it is wanted only after a move, not after
    // one has been taken back.
    const std::vector<MoveData> possibleMoves = PossibleMoves();
    const auto moves = AddPossibleMoves(root);
    for (uint16_t i = 0; i < moves.amount; ++i) {
        m_moveTree[moves[i]].data.weight = Explore(moves[i]);
        m_moveTree.ClearAfterSequence(moves);
    }
    m_simulationWorld.moveDataList = possibleMoves;
}

static int GetMultiplier(const MoveData& move) {
    switch (move.moveType) {
        case MoveType::PlaceToPlayStack: return PlaceToPlayStackMul;
        case MoveType::PlaceToHome: return PlaceToHomeMul;
        case MoveType::StockCard:
        case MoveType::RestoreStock: break;
    }
    return 1;
}

// Makes the move of the node, looks at all that can follow, and takes it back.
int ActionsTreeController::Explore(Node node) {
    const int depth = m_moveTree[node].depth;
    const MoveData move = m_moveTree[node].data;
    m_moveTree[node].data.isDirty = false;
    ExecuteMove(m_logicWorld, move);
    Settle();

    // The sooner, the better.
    int score = GetMultiplier(move) << (MaxDepth - depth);
    const auto nextMoves = AddPossibleMoves(node);
    if (depth + 1 == MaxDepth) {
        score += nextMoves.amount * GetMultiplier(move);
    } else {
        for (uint16_t i = 0; i < nextMoves.amount; ++i) {
            score += Explore(nextMoves[i]);
            m_moveTree.ClearAfterSequence(nextMoves);
        }
    }
    UndoLastMove();
    return score;
}

TreeArray<MoveData>::ReadOnlyNodeSequence ActionsTreeController::AddPossibleMoves(Node node) {
    MoveFilter filter(m_logicWorld);
    m_movePool.clear();
    for (const MoveData& move : PossibleMoves()) {
        // To turn over a waste of one card changes nothing.
        const bool isIdleRestore = move.moveType == MoveType::RestoreStock &&
                                   m_logicWorld.containerEntities[move.sourceContainerID].cardList.size() == 1;
        if (!isIdleRestore && filter.IsMoveValid(move)) {
            m_movePool.push_back(move);
        }
    }
    return m_moveTree.AddSubNodes(node, m_movePool);
}

void ActionsTreeController::UndoLastMove() {
    m_logicWorld.cardSwapEventQueue.Add(CardEvent::OnUseUndoRequest);
    m_simulationWorld.isMoveListWanted = false;
    Settle();
    m_simulationWorld.isMoveListWanted = true;
}

}
