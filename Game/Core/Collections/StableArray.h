#pragma once

#include <algorithm>
#include <cstdint>
#include <functional>
#include <limits>
#include <memory>
#include <span>
#include <stdexcept>
#include <string>
#include <utility>

#include "Game/Core/Diagnostics/Log.h"

namespace Game::Core::inline Collections {

// Identifies an element of a StableArray by its index. Index 0 is the first element, so a default handle does not mean
// "none". Functions that may find nothing return an optional or a pointer.
template <typename T>
struct IndexHandle {
    uint16_t index = 0;

    friend constexpr bool operator==(IndexHandle, IndexHandle) = default;
};

// An array whose records are never removed one by one, so that each handle stays valid until Clear.
//
// The capacity should be large enough for a whole level. If the array has to grow, it logs an error, and references to
// its elements become invalid.
template <typename T>
class StableArray {
public:
    explicit StableArray(int initialCapacity, const Log& log = Log::Terminal())
        : m_log(&log), m_elements(std::make_unique<T[]>(initialCapacity)),
          m_capacity(static_cast<uint16_t>(initialCapacity)) {}

    IndexHandle<T> Add(T element) {
        if (m_length == m_capacity) {
            Grow();
        }
        m_elements[m_length] = std::move(element);
        return {m_length++};
    }

    // Indices from Length to Capacity - 1 hold empty records. Larger indices throw.
    T& operator[](uint16_t index) {
        if (index >= m_capacity) {
            FailIndex(index);
        }
        return m_elements[index];
    }
    const T& operator[](uint16_t index) const { return const_cast<StableArray&>(*this)[index]; }
    T& operator[](IndexHandle<T> handle) { return (*this)[handle.index]; }
    const T& operator[](IndexHandle<T> handle) const { return (*this)[handle.index]; }

    uint16_t Length() const { return m_length; }
    uint16_t Capacity() const { return m_capacity; }

    void Clear() {
        std::fill_n(m_elements.get(), m_length, T{});
        m_length = 0;
    }

    T* begin() { return m_elements.get(); }
    T* end() { return m_elements.get() + m_length; }
    const T* begin() const { return m_elements.get(); }
    const T* end() const { return m_elements.get() + m_length; }

private:
    void Grow() {
        if (m_capacity > std::numeric_limits<uint16_t>::max() / 2) {
            throw std::length_error("StableArray cannot grow beyond 65535 elements");
        }
        const auto capacity = static_cast<uint16_t>(std::max(1, m_capacity * 2));
        auto elements = std::make_unique<T[]>(capacity);
        std::move(begin(), end(), elements.get());
        m_elements = std::move(elements);
        m_capacity = capacity;
        m_log->Error(Format("A size for {0} must be expanded at least to {1}", {"StableArray", std::to_string(capacity)}));
    }

    [[noreturn]] void FailIndex(uint16_t index) const {
        throw std::out_of_range("StableArray index " + std::to_string(index) + " of " + std::to_string(m_capacity));
    }

    const Log* m_log;
    std::unique_ptr<T[]> m_elements;
    uint16_t m_capacity;
    uint16_t m_length = 0;
};

namespace StableArrayCopy {

inline void EnsureFits(uint16_t count, size_t capacity) {
    if (count > capacity) {
        throw std::out_of_range(Format("{0}: count {1} exceeds StableArray capacity {2}.",
                                       {"StableArrayCopy", std::to_string(count), std::to_string(capacity)}));
    }
}

template <typename T>
void CopyTo(const StableArray<T>& source, std::span<T> destination, uint16_t count) {
    EnsureFits(count, std::min<size_t>(source.Capacity(), destination.size()));
    std::copy_n(source.begin(), count, destination.begin());
}

// Does not change the length of `destination`.
template <typename T>
void CopyFrom(std::span<const T> source, StableArray<T>& destination, uint16_t count) {
    EnsureFits(count, std::min<size_t>(destination.Capacity(), source.size()));
    std::copy_n(source.begin(), count, destination.begin());
}

}

}

template <typename T>
struct std::hash<Game::Core::IndexHandle<T>> {
    size_t operator()(Game::Core::IndexHandle<T> handle) const { return size_t{handle.index} << 16; }
};
