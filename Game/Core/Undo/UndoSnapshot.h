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

// A copy of the cards, containers, keys and lockers of a level. The buffers are reused to save allocations.
struct UndoSnapshotBuffer {
    UndoSnapshotBuffer(int cardCapacity, int containerCapacity, int keyCapacity, int lockerCapacity);

    void GrowIfNeeded(int cards, int containers, int keys, int lockers, const Log& log);

    uint16_t cardCount = 0;
    uint16_t containerCount = 0;
    uint16_t keyCount = 0;
    uint16_t lockerCount = 0;
    std::vector<CardEntity> cards;
    std::vector<CardHandle> containerCardsFlat;  // the cards of all containers, one container after another
    std::vector<int32_t> containerOffsets;       // index of each container's first card, then the total
    std::vector<LockerType> keyTypes;
    std::vector<LockerType> lockerTypes;
    std::vector<uint16_t> lockerKeysCollected;
};

struct UndoSnapshot {
    std::unique_ptr<UndoSnapshotBuffer> buffer;  // null: no snapshot
    GameStateEntity gameState;
    CardHandle cardID;
    ContainerHandle sourceContainerID;
    ContainerHandle targetContainerID;
    UndoType undoType = UndoType::Empty;
    ActivatedCardType activatedCardType = ActivatedCardType::None;

    bool HasValue() const { return buffer != nullptr; }
};

struct UndoEntity {
    std::vector<UndoSnapshot> undoStack;
    UndoSnapshot pendingSnapshot;  // of a requested move that may still be refused
};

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
