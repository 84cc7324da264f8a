#pragma once

#include <cstdint>
#include <stdexcept>
#include <utility>
#include <vector>

namespace Game::Core::inline Collections {

// Container with a fixed capacity whose records are stored without gaps. A handle stays valid while its record exists.
// After that it is recognised as stale, even if a new record uses the same slot.
template <typename T>
class Hive {
public:
    // A default-constructed handle is never valid.
    struct IndexHandle {
        uint16_t index = 0;
        uint16_t generation = 0;

        friend constexpr bool operator==(IndexHandle, IndexHandle) = default;
    };

    explicit Hive(int capacity) : m_denseElements(capacity), m_reverseTable(capacity), m_sparseTable(capacity) {
        m_freeSparseElements.reserve(capacity);
    }

    bool IsFull() const { return m_denseElementsCount == m_denseElements.size(); }

    IndexHandle Add(T element) {
        if (IsFull()) {
            throw std::length_error("the hive is full");
        }
        const uint16_t dense = m_denseElementsCount++;
        const uint16_t slot = TakeSlot();
        m_denseElements[dense] = std::move(element);
        m_reverseTable[dense] = slot;
        m_sparseTable[slot].denseIndex = dense;
        return {slot, m_sparseTable[slot].generation};
    }

    void Remove(IndexHandle handle) {
        const uint16_t dense = DenseIndexOf(handle);
        BumpGeneration(m_sparseTable[handle.index]);
        m_freeSparseElements.push_back(handle.index);

        const uint16_t last = --m_denseElementsCount;
        if (dense != last) {
            m_denseElements[dense] = std::move(m_denseElements[last]);
            m_reverseTable[dense] = m_reverseTable[last];
            m_sparseTable[m_reverseTable[dense]].denseIndex = dense;
        }
        m_denseElements[last] = T{};
    }

    // Throws if the handle is stale. The reference is valid until a record is removed.
    T& operator[](IndexHandle handle) { return m_denseElements[DenseIndexOf(handle)]; }
    const T& operator[](IndexHandle handle) const { return m_denseElements[DenseIndexOf(handle)]; }

    bool IsValid(IndexHandle handle) const {
        return handle.index < m_sparseElementsCount && m_sparseTable[handle.index].generation == handle.generation;
    }

    // To visit all records, call ToIndexHandle with each index below Length(). Removing a record moves the last record
    // to its index.
    uint16_t Length() const { return m_denseElementsCount; }
    IndexHandle ToIndexHandle(uint16_t denseIndex) const {
        const uint16_t slot = m_reverseTable.at(denseIndex);
        return {slot, m_sparseTable[slot].generation};
    }

    void Clear() {
        for (uint16_t i = 0; i < m_denseElementsCount; ++i) {
            BumpGeneration(m_sparseTable[m_reverseTable[i]]);
            m_denseElements[i] = T{};
        }
        m_denseElementsCount = 0;
        m_sparseElementsCount = 0;
        m_freeSparseElements.clear();
    }

private:
    struct Slot {
        uint16_t denseIndex = 0;
        uint16_t generation = 1;
    };

    static void BumpGeneration(Slot& slot) { slot.generation = slot.generation == 65535 ? 1 : slot.generation + 1; }

    uint16_t TakeSlot() {
        if (m_freeSparseElements.empty()) {
            return m_sparseElementsCount++;
        }
        const uint16_t slot = m_freeSparseElements.back();
        m_freeSparseElements.pop_back();
        return slot;
    }

    uint16_t DenseIndexOf(IndexHandle handle) const {
        const Slot& slot = m_sparseTable.at(handle.index);
        if (slot.generation != handle.generation) {
            throw std::out_of_range("the handle is stale");
        }
        return slot.denseIndex;
    }

    std::vector<T> m_denseElements;
    std::vector<uint16_t> m_reverseTable;  // the slot of each record
    std::vector<Slot> m_sparseTable;       // the record of each slot
    std::vector<uint16_t> m_freeSparseElements;
    uint16_t m_denseElementsCount = 0;
    uint16_t m_sparseElementsCount = 0;  // number of slots used so far
};

}
