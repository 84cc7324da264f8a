#pragma once

#include <vector>

#include "Game/Core/Collections/StableArray.h"

namespace Game::Core::inline Collections {

// Maps the handles of a StableArray's elements to records of type TValue.
template <typename TKey, typename TValue>
class StableSparseMap {
public:
    StableSparseMap(int keysCapacity, int valuesCapacity, const Log& log = Log::Terminal())
        : m_values(valuesCapacity, log), m_sparse(keysCapacity, Missing) {}

    void Add(IndexHandle<TKey> key, TValue value) {
        if (key.index >= m_sparse.size()) {
            m_sparse.resize(key.index + 1, Missing);
        }
        m_sparse[key.index] = m_values.Add(std::move(value));
    }

    bool Has(IndexHandle<TKey> key) const { return key.index < m_sparse.size() && m_sparse[key.index] != Missing; }

    // The pointer is valid until the next Add.
    TValue* TryGetValue(IndexHandle<TKey> key) { return Has(key) ? &m_values[m_sparse[key.index]] : nullptr; }
    const TValue* TryGetValue(IndexHandle<TKey> key) const { return const_cast<StableSparseMap&>(*this).TryGetValue(key); }

    // All records, in the order in which they were added.
    StableArray<TValue>& Values() { return m_values; }
    const StableArray<TValue>& Values() const { return m_values; }

    void Clear() {
        std::fill(m_sparse.begin(), m_sparse.end(), Missing);
        m_values.Clear();
    }

private:
    static constexpr IndexHandle<TValue> Missing{65535};

    StableArray<TValue> m_values;
    std::vector<IndexHandle<TValue>> m_sparse;
};

}
