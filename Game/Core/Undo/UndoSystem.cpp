#include "Game/Core/Undo/UndoSystem.h"

namespace Game::Core::inline Undo {

static constexpr int InitialUndoStackCapacity = 8;

UndoSystem::UndoSystem(LogicWorld& logicWorld) : m_world(logicWorld) {}

void UndoSystem::Initialize() { m_world.undo.undoStack.reserve(InitialUndoStackCapacity); }

void UndoSystem::Destroy() {
    DiscardPending();
    ReturnStack();
}

void UndoSystem::ProcessQueue() {
    for (const auto& [event, payload] : m_world.cardSwapEventQueue) {
        switch (event) {
            case CardEvent::OnCardPlaceRequest:
                HandleCardPlaceRequest(payload);
                break;
            case CardEvent::OnCardPlaced:
                HandleCardPlaced(payload);
                break;
            case CardEvent::OnStock:
                RecordStock(payload, UndoType::Stock);
                break;
            case CardEvent::OnRestoreStockRequest:
                RecordStock(payload, UndoType::RestoreStock);
                break;
            case CardEvent::OnUseUndoRequest:
                UseUndo();
                break;
            case CardEvent::OnCategoryCompleted:
                if (!IsSpeculative()) {
                    DiscardPending();
                    ReturnStack();
                }
                break;
            case CardEvent::OnActivateJokerRequest:
                DiscardPending();
                ReturnStack();
                break;
            default:
                break;
        }
    }
}

// Returns whether this world is a simulation that tries out moves which the player has not made.
bool UndoSystem::IsSpeculative() const { return m_world.isSimulation && !m_world.gameState.isSimulationSync; }

// ---- Recording

void UndoSystem::HandleCardPlaceRequest(const CardEventData& event) {
    UndoSnapshot snapshot = CaptureSnapshot(UndoType::Place, event.cardID, event.sourceContainerID, event.targetContainerID);
    if (IsSpeculative()) {
        m_world.undo.undoStack.push_back(std::move(snapshot));
    } else {
        DiscardPending();
        m_world.undo.pendingSnapshot = std::move(snapshot);
    }
}

void UndoSystem::HandleCardPlaced(const CardEventData& event) {
    UndoEntity& undo = m_world.undo;
    const bool hasActivatedCard = event.isActionSuccessful && event.activatedCardType != ActivatedCardType::None;
    if (!IsSpeculative() && undo.pendingSnapshot.HasValue()) {
        if (hasActivatedCard) {
            undo.pendingSnapshot.activatedCardType = event.activatedCardType;
        }
        if (event.isActionSuccessful) {
            CommitSingleStep(std::move(undo.pendingSnapshot));
        } else {
            DiscardPending();
        }
    } else if (hasActivatedCard && !undo.undoStack.empty()) {
        undo.undoStack.back().activatedCardType = event.activatedCardType;
    }
}

void UndoSystem::RecordStock(const CardEventData& event, UndoType undoType) {
    const auto& sourceList = m_world.containerEntities[event.sourceContainerID].cardList;
    if (sourceList.empty() && !IsSpeculative()) {
        return;
    }
    UndoSnapshot snapshot = CaptureSnapshot(undoType, sourceList.empty() ? CardHandle{} : sourceList.back(),
                                            event.sourceContainerID, event.targetContainerID);
    if (IsSpeculative()) {
        m_world.undo.undoStack.push_back(std::move(snapshot));
    } else {
        CommitSingleStep(std::move(snapshot));
    }
}

void UndoSystem::CommitSingleStep(UndoSnapshot snapshot) {
    ReturnStack();
    m_world.undo.undoStack.push_back(std::move(snapshot));
}

UndoSnapshot UndoSystem::CaptureSnapshot(UndoType undoType, CardHandle cardID, ContainerHandle sourceContainerID,
                                         ContainerHandle targetContainerID) {
    UndoSnapshot snapshot{.buffer = m_world.undoSnapshotPool.Rent(),
                          .gameState = m_world.gameState,
                          .cardID = cardID,
                          .sourceContainerID = sourceContainerID,
                          .targetContainerID = targetContainerID,
                          .undoType = undoType};
    UndoSnapshotBuffer& buffer = *snapshot.buffer;
    buffer.cardCount = m_world.cardEntities.Length();
    buffer.containerCount = m_world.containerEntities.Length();
    buffer.keyCount = m_world.keyEntities.Length();
    buffer.lockerCount = m_world.lockerEntities.Length();
    buffer.GrowIfNeeded(buffer.cardCount, buffer.containerCount, buffer.keyCount, buffer.lockerCount, m_world.log);

    StableArrayCopy::CopyTo(m_world.cardEntities, std::span(buffer.cards), buffer.cardCount);

    auto next = buffer.containerCardsFlat.begin();
    for (uint16_t i = 0; i < buffer.containerCount; ++i) {
        buffer.containerOffsets[i] = static_cast<int32_t>(next - buffer.containerCardsFlat.begin());
        next = std::ranges::copy(m_world.containerEntities[i].cardList, next).out;
    }
    buffer.containerOffsets[buffer.containerCount] = static_cast<int32_t>(next - buffer.containerCardsFlat.begin());

    for (uint16_t i = 0; i < buffer.keyCount; ++i) {
        buffer.keyTypes[i] = m_world.keyEntities[i].keyType;
    }
    for (uint16_t i = 0; i < buffer.lockerCount; ++i) {
        buffer.lockerTypes[i] = m_world.lockerEntities[i].lockerType;
        buffer.lockerKeysCollected[i] = m_world.lockerEntities[i].keysCollected;
    }
    return snapshot;
}

// ---- Undoing

void UndoSystem::UseUndo() {
    auto& undoStack = m_world.undo.undoStack;
    if (undoStack.empty()) {
        m_world.cardSwapEventQueue.Add(CardEvent::OnUseUndo);
        return;
    }
    UndoSnapshot snapshot = std::move(undoStack.back());
    undoStack.pop_back();
    RestoreSnapshot(snapshot);
    m_world.cardSwapEventQueue.Add(CardEvent::OnUseUndo, {.cardID = snapshot.cardID,
                                                          .sourceContainerID = snapshot.sourceContainerID,
                                                          .targetContainerID = snapshot.targetContainerID,
                                                          .undoType = snapshot.undoType,
                                                          .activatedCardType = snapshot.activatedCardType,
                                                          .isActionSuccessful = true,
                                                          .isPrimaryMoveAction = true});
    ReturnSnapshot(snapshot);
}

void UndoSystem::RestoreSnapshot(const UndoSnapshot& snapshot) {
    const UndoSnapshotBuffer& buffer = *snapshot.buffer;
    StableArrayCopy::CopyFrom(std::span(buffer.cards), m_world.cardEntities, buffer.cardCount);
    // Cards that were created after the snapshot stay in `cardEntities`, but they are invisible and in no container.
    for (uint16_t i = buffer.cardCount; i < m_world.cardEntities.Length(); ++i) {
        m_world.cardEntities[i].logicalState = CardState::Invisible;
    }

    const auto cards = buffer.containerCardsFlat.begin();
    for (uint16_t i = 0; i < std::min(buffer.containerCount, m_world.containerEntities.Length()); ++i) {
        m_world.containerEntities[i].cardList.assign(cards + buffer.containerOffsets[i],
                                                     cards + buffer.containerOffsets[i + 1]);
    }
    for (uint16_t i = 0; i < buffer.keyCount; ++i) {
        m_world.keyEntities[i].keyType = buffer.keyTypes[i];
    }
    for (uint16_t i = 0; i < buffer.lockerCount; ++i) {
        m_world.lockerEntities[i].lockerType = buffer.lockerTypes[i];
        m_world.lockerEntities[i].keysCollected = buffer.lockerKeysCollected[i];
    }
    RestoreGameState(snapshot);
}

// Refunds the steps that were spent since the snapshot, and keeps steps that were gained.
void UndoSystem::RestoreGameState(const UndoSnapshot& snapshot) {
    const GameStateEntity present = m_world.gameState;
    const GameStateEntity& before = snapshot.gameState;
    const int stepsSpent = std::min(present.movesCount - before.movesCount, std::max<int>(before.currentSteps, 0));

    m_world.gameState = before;
    m_world.gameState.currentSteps = static_cast<int16_t>(present.currentSteps + stepsSpent);
    m_world.gameState.isSimulationSync = present.isSimulationSync;
    m_world.gameState.isLevelFailed = present.isLevelFailed;
}

// ---- Returning buffers to the pool

void UndoSystem::DiscardPending() { ReturnSnapshot(m_world.undo.pendingSnapshot); }

void UndoSystem::ReturnStack() {
    for (UndoSnapshot& snapshot : m_world.undo.undoStack) {
        ReturnSnapshot(snapshot);
    }
    m_world.undo.undoStack.clear();
}

void UndoSystem::ReturnSnapshot(UndoSnapshot& snapshot) { m_world.undoSnapshotPool.Return(std::move(snapshot.buffer)); }

}
