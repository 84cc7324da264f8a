#include "Game/Core/Undo/UndoSnapshot.h"

namespace Game::Core::inline Undo {

UndoSnapshotBuffer::UndoSnapshotBuffer(int cardCapacity, int containerCapacity, int keyCapacity, int lockerCapacity)
    : cards(cardCapacity), containerCardsFlat(cardCapacity), containerOffsets(containerCapacity + 1), keyTypes(keyCapacity),
      lockerTypes(lockerCapacity), lockerKeysCollected(lockerCapacity) {}

static bool IsUndersized(const char* entities, int count, size_t capacity, const Log& log) {
    if (count <= static_cast<int>(capacity)) {
        return false;
    }
    log.Error(
        Format("{0} was undersized for {1}: {2} > {3}. "
               "A StableArray grew past its initial capacity — fix the capacity budget in "
               "CoreGameplayController.GetTotalCardCount.",
               {"UndoSnapshotBuffer", entities, std::to_string(count), std::to_string(capacity)}));
    return true;
}

void UndoSnapshotBuffer::GrowIfNeeded(int cardsNeeded, int containersNeeded, int keysNeeded, int lockersNeeded,
                                      const Log& log) {
    if (IsUndersized("cards", cardsNeeded, cards.size(), log)) {
        cards.resize(cardsNeeded);
        containerCardsFlat.resize(cardsNeeded);
    }
    if (IsUndersized("containers", containersNeeded, containerOffsets.size() - 1, log)) {
        containerOffsets.resize(containersNeeded + 1);
    }
    if (IsUndersized("keys", keysNeeded, keyTypes.size(), log)) {
        keyTypes.resize(keysNeeded);
    }
    if (IsUndersized("lockers", lockersNeeded, lockerTypes.size(), log)) {
        lockerTypes.resize(lockersNeeded);
        lockerKeysCollected.resize(lockersNeeded);
    }
}

UndoSnapshotPool::UndoSnapshotPool(int preAlloc, int cardCapacity, int containerCapacity, int keyCapacity,
                                   int lockerCapacity)
    : m_cardCapacity(cardCapacity), m_containerCapacity(containerCapacity), m_keyCapacity(keyCapacity),
      m_lockerCapacity(lockerCapacity) {
    for (int i = 0; i < preAlloc; ++i) {
        m_free.push_back(CreateBuffer());
    }
}

std::unique_ptr<UndoSnapshotBuffer> UndoSnapshotPool::CreateBuffer() const {
    return std::make_unique<UndoSnapshotBuffer>(m_cardCapacity, m_containerCapacity, m_keyCapacity, m_lockerCapacity);
}

std::unique_ptr<UndoSnapshotBuffer> UndoSnapshotPool::Rent() {
    if (m_free.empty()) {
        return CreateBuffer();
    }
    auto buffer = std::move(m_free.back());
    m_free.pop_back();
    return buffer;
}

void UndoSnapshotPool::Return(std::unique_ptr<UndoSnapshotBuffer> buffer) {
    if (buffer) {
        m_free.push_back(std::move(buffer));
    }
}

}
