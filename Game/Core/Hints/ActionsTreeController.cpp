/*
 * Replays the player's actions in a simulated copy of the level, and uses that copy to detect that
 * no move is left and to choose a hint. Requests from the real level's queue are added to the
 * copy's queue, the copy's systems run until no event remains, and the list of possible moves is
 * then rebuilt. For a hint, a depth-first search plays moves in the same copy, scores what they
 * lead to and undoes them. The results return to the real level as events in its queues.
 */
#include "Game/Core/Hints/ActionsTreeController.h"

#include <algorithm>

#include "Game/Core/Simulation/Moves.h"
#include "Game/Core/Systems/SystemCreator.h"

namespace Game::Core::inline Hints {

// The root has depth 0. Moves are executed at depths 1 to 3, and those at depth 4 are only
// counted.
static constexpr int MaxDepth = 4;
static constexpr int PlaceToPlayStackMul = 2;
static constexpr int PlaceToHomeMul = 4;
static constexpr uint16_t MoveTreeCapacity = 65535;
static constexpr int UndoSnapshotPreAlloc = 5;
static constexpr size_t ExploredPositionsCapacity = 4096;

// Members are initialised in the order of their declaration. The systems and the move finder are
// built from `m_logicWorld` and `m_simulationWorld`, so these two must stay declared before them.
ActionsTreeController::ActionsTreeController(const LogicDataContext& logicContext, LogicWorld& realLogicWorld)
    : m_realLogicWorld(realLogicWorld), m_logicWorld(logicContext, /* isSimulation */ true, UndoSnapshotPreAlloc),
      m_simulationSystems(SystemCreator::CreateTreeSimulationLogicSystems(m_logicWorld, logicContext)),
      m_possibleMoves(m_logicWorld, m_simulationWorld, logicContext), m_moveTree(MoveTreeCapacity),
      m_exploredPositions(ExploredPositionsCapacity) {}

ActionsTreeController::~ActionsTreeController() {
    for (const auto& system : m_simulationSystems) {
        system->Destroy();
    }
}

void ActionsTreeController::Initialize() {
    for (const auto& system : m_simulationSystems) {
        system->Initialize();
    }
    m_logicWorld.gameState.isSimulationSync = true;
    CatchUp();
}

// ---- Repeating the player's moves

void ActionsTreeController::UpdateMainGameEvents() {
    if (m_realLogicWorld.cardSwapEventQueue.IsEmpty()) {
        return;
    }
    // Hint requests are answered after the loop, so the hint reflects all events of this pass, and
    // several requests give one hint.
    bool isHintWanted = false;
    for (const auto& [event, payload] : m_realLogicWorld.cardSwapEventQueue) {
        RepeatEvent(event, payload);
        isHintWanted |= event == CardEvent::OnUseHintRequest;
    }
    CatchUp();
    if (isHintWanted) {
        DoHint();
    }
}

void ActionsTreeController::RepeatEvent(CardEvent event, const CardEventData& payload) {
    switch (event) {
        case CardEvent::OnCardPlaceRequest:
            if (payload.isPrimaryMoveAction) {
                m_logicWorld.cardSwapEventQueue.Add(event, payload);
            }
            break;
        case CardEvent::OnStock:
        case CardEvent::OnRestoreStockRequest:
        case CardEvent::OnUseUndoRequest:
        case CardEvent::OnActivateJokerRequest:
            m_logicWorld.cardSwapEventQueue.Add(event, payload);
            break;
        case CardEvent::OnCardPlaced:
        case CardEvent::OnJokerActivated:
        case CardEvent::OnCheckNoMovesLeft:
            if (!m_logicWorld.gameState.IsWon()) {
                NoMovesLeftCheck();
            }
            break;
        default:
            break;  // The copy generates the other events itself.
    }
}

void ActionsTreeController::NoMovesLeftCheck() {
    // Requests repeated earlier in the same loop may still wait in the copy's queue. Without this
    // call the list would describe the position before them.
    CatchUp();
    if (PossibleMoves().empty()) {
        m_realLogicWorld.gameplayStateSwapEventQueue.Add(GameplayState::NoMovesLeft);
    }
}

void ActionsTreeController::CatchUp() {
    ProcessAllEvents();
    m_possibleMoves.FindPossibleMoves();
}

void ActionsTreeController::ProcessAllEvents() {
    // Events added by a running system become readable at the next swap, so the loop ends after a
    // pass that adds none.
    while (BeginPass()) {
        RunSystems();
    }
}

bool ActionsTreeController::BeginPass() {
    m_logicWorld.CleanSwapEventQueues();
    return !m_logicWorld.IsEventQueueSwapEmpty();
}

void ActionsTreeController::RunSystems() {
    for (const auto& system : m_simulationSystems) {
        system->ProcessQueue();
    }
}

// ---- Hints

void ActionsTreeController::DoHint() {
    BuildTree();

    const MoveData* best = nullptr;
    // Starts below 0 so that a joker move with score 0 can still win when there is no other. Of
    // equal scores the first wins. Without moves, `best` stays null and the hint names no cards.
    int bestScore = -1;
    const auto moves = m_moveTree[m_moveTree.RootNodes()[0]].subNodes;
    for (uint16_t i = 0; i < moves.amount; ++i) {
        MoveData& move = m_moveTree[moves[i]].data;
        // Replaces the search score, so MoveTree() shows the final hint scores afterwards.
        move.weight = HintScoreOf(move);
        if (move.weight > bestScore) {
            best = &move;
            bestScore = move.weight;
        }
    }
    const CardEventData hint = best ? CardEventData::Move(best->cardID, best->sourceContainerID, best->targetContainerID)
                                    : CardEventData{.isPrimaryMoveAction = true};
    m_realLogicWorld.cardSwapEventQueue.Add(CardEvent::OnUseHint, hint);
}

// With a search score of 40, an ordinary card gets 320 for a home and at most 160 for a play
// stack. Drawing gets 1 whatever the search found, which still beats a joker on a play stack.
int ActionsTreeController::HintScoreOf(const MoveData& move) const {
    const CardEntity& card = m_logicWorld.cardEntities[move.cardID];
    const bool isBooster = card.IsMagnet() || card.IsHammer();
    switch (move.moveType) {
        case MoveType::StockCard:
        case MoveType::RestoreStock:
            return 1;
        case MoveType::PlaceToHome:
            return move.weight * (isBooster ? 4 : 8);
        case MoveType::PlaceToPlayStack:
            break;
    }
    if (card.IsJoker()) {
        return 0;
    }
    if (isBooster) {
        return move.weight * 4;
    }
    const ContainerEntity& source = m_logicWorld.containerEntities[move.sourceContainerID];
    // The list still contains the moved card, so a size of 1 means that nothing lies beneath it.
    const bool uncoversNothing = source.containerType == ContainerType::PlayStack && source.cardList.size() <= 1;
    if (card.IsCategoryCard() || m_logicWorld.containerEntities[move.targetContainerID].IsEmpty() || uncoversNothing) {
        return move.weight;
    }
    return move.weight * 4;
}

// Fills `m_moveTree` with the moves that are possible now. The score of each one includes the moves that can follow it.
// Those later moves do not stay in the tree.
void ActionsTreeController::BuildTree() {
    m_moveTree.Clear();
    std::ranges::fill(m_exploredPositions, ExploredPosition{});
    // The root stands for the present position. Its move stays empty and is never executed.
    const MoveData present;
    const Node root = m_moveTree.AddRootNodes({&present, 1})[0];

    // The search undoes all its moves, so only the list of possible moves has to be restored afterwards. During the
    // search, isSimulationSync must be false: otherwise only the last move can be undone, as in the real level.
    const std::vector<MoveData> possibleMoves = PossibleMoves();
    m_logicWorld.gameState.isSimulationSync = false;
    ExploreAll(AddPossibleMoves(root));
    m_logicWorld.gameState.isSimulationSync = true;
    m_simulationWorld.moveDataList = possibleMoves;
}

int ActionsTreeController::ExploreAll(NodeSequence moves) {
    int score = 0;
    for (uint16_t i = 0; i < moves.amount; ++i) {
        // Scores are added up, not compared, so having many good moves counts for more than having
        // one.
        score += Explore(moves[i]);
        m_moveTree.ClearAfterSequence(moves);
    }
    return score;
}

static int GetMultiplier(const MoveData& move) {
    switch (move.moveType) {
        case MoveType::PlaceToPlayStack:
            return PlaceToPlayStackMul;
        case MoveType::PlaceToHome:
            return PlaceToHomeMul;
        case MoveType::StockCard:
        case MoveType::RestoreStock:
            break;
    }
    return 1;
}

// Returns whether `depth` is the last depth at which the search makes moves. The moves that could follow are only
// counted.
static bool IsDeepest(int depth) { return depth + 1 == MaxDepth; }

// Plays one move, scores it and takes it back. A move to a home at depth 3 starts with 4 << 1 = 8,
// and 5 possible follow-ups add 5 * 4, which makes 28.
int ActionsTreeController::Explore(Node node) {
    const int depth = m_moveTree[node].depth;
    const int multiplier = GetMultiplier(m_moveTree[node].data);
    ExecuteMove(m_logicWorld, m_moveTree[node].data);
    ProcessAllEvents();

    const int next = ExplorePosition(node);
    // Earlier moves count more.
    const int score = (multiplier << (MaxDepth - depth)) + (IsDeepest(depth) ? next * multiplier : next);
    UndoLastMove();
    m_moveTree[node].data.weight = score;
    return score;
}

static uint64_t HashOf(const LogicWorld& world) {
    uint64_t hash = 0;
    const auto add = [&hash](uint64_t value) {
        hash = (hash ^ value) * 0x9E3779B97F4A7C15;
        // Multiplication carries differences only towards higher bits. This fold brings them back
        // to the low bits, which select the cache slot.
        hash ^= hash >> 32;
    };
    for (const CardEntity& card : world.cardEntities) {
        add(uint64_t{card.containerID.index} << 32 | uint64_t{card.positionInContainer} << 16 |
            static_cast<uint64_t>(card.logicalState));
    }
    for (const KeyEntity& key : world.keyEntities) {
        add(static_cast<uint64_t>(key.keyType));
    }
    return hash;
}

// Returns the total score of the moves that can follow, or their number at the last depth. Different orders of moves
// often lead to the same position, so the results are cached.
int ActionsTreeController::ExplorePosition(Node node) {
    const int depth = m_moveTree[node].depth;
    // The depth is part of the key because the same position gets a different score when fewer
    // moves remain to be searched.
    const uint64_t hash = HashOf(m_logicWorld) + static_cast<uint64_t>(depth);
    ExploredPosition& known = m_exploredPositions[hash % ExploredPositionsCapacity];
    if (known.hash != hash) {
        m_possibleMoves.FindPossibleMoves();
        const NodeSequence moves = AddPossibleMoves(node);
        // ExploreAll runs before the assignment, so nested positions may use this slot meanwhile.
        // The reference stays valid because the vector is never resized.
        known = {hash, IsDeepest(depth) ? moves.amount : ExploreAll(moves)};
    }
    return known.score;
}

ActionsTreeController::NodeSequence ActionsTreeController::AddPossibleMoves(Node node) {
    MoveFilter filter(m_logicWorld);
    m_movePool.clear();
    for (const MoveData& move : PossibleMoves()) {
        // Restoring the stock from a waste of one card is useless: the same card would be drawn again.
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
    // The swap makes the request readable. A single pass follows, unlike in ProcessAllEvents.
    BeginPass();
    RunSystems();
    // The events of the undo are not needed.
    m_logicWorld.ClearEventQueues();
}

}
