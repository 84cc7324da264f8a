#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "Game/Core/Diagnostics/Log.h"
#include "Game/Core/Entities/CardEntity.h"
#include "Game/Core/Entities/GameStateEntity.h"
#include "Game/Core/Entities/LockerEntity.h"
#include "Game/Core/Events/CardEvent.h"

namespace Game::Core::inline Undo {

// The tables of a level, copied flat. Buffers are used again and again, so that a move costs a copy but no memory.
struct UndoSnapshotBuffer {
    UndoSnapshotBuffer(int cardCapacity, int containerCapacity, int keyCapacity, int lockerCapacity);

    // Makes room for tables that have outgrown the level's plan, and says so in the log.
    void GrowIfNeeded(int cards, int containers, int keys, int lockers, const Log& log);

    uint16_t cardCount = 0;
    uint16_t containerCount = 0;
    uint16_t keyCount = 0;
    uint16_t lockerCount = 0;
    std::vector<CardEntity> cards;
    std::vector<CardHandle> containerCardsFlat;  // the cards of all containers, one container after another
    std::vector<int32_t> containerOffsets;       // where those of container i begin; the last entry is their end
    std::vector<LockerType> keyTypes;
    std::vector<LockerType> lockerTypes;
    std::vector<uint16_t> lockerKeysCollected;
};

// How a level stood before a move.
struct UndoSnapshot {
    std::unique_ptr<UndoSnapshotBuffer> buffer;  // none: no snapshot
    GameStateEntity gameState;
    CardHandle cardID;
    ContainerHandle sourceContainerID;
    ContainerHandle targetContainerID;
    UndoType undoType = UndoType::Empty;
    ActivatedCardType activatedCardType = ActivatedCardType::None;

    bool HasValue() const { return buffer != nullptr; }
};

// The moves that can be taken back.
struct UndoEntity {
    std::vector<UndoSnapshot> undoStack;
    UndoSnapshot pendingSnapshot;  // of a placement whose outcome is not known yet
};

// Lends buffers and takes them back.
class UndoSnapshotPool {
public:
    UndoSnapshotPool(int preAlloc, int cardCapacity, int containerCapacity, int keyCapacity, int lockerCapacity);

    std::unique_ptr<UndoSnapshotBuffer> Rent();
    void Return(std::unique_ptr<UndoSnapshotBuffer> buffer);

private:
    std::unique_ptr<UndoSnapshotBuffer> CreateBuffer() const;

    std::vector<std::unique_ptr<UndoSnapshotBuffer>> m_free;
    int m_cardCapacity;
    int m_containerCapacity;
    int m_keyCapacity;
    int m_lockerCapacity;
};

}
