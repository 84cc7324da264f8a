/*
 * Holds one record in place and marks it as present with a length of 1.
 */
#pragma once

#include <cstdint>
#include <utility>

namespace Game::Core::inline Collections {

// A container for at most one record.
template <typename T>
class Single {
public:
    void Set(T element) {
        m_element = std::move(element);
        m_length = 1;
    }

    // While Length is 0, this gives the default record, and writing to it leaves Length unchanged.
    T& Ref() { return m_element; }
    const T& Ref() const { return m_element; }
    uint16_t Length() const { return m_length; }

    void Clear() {
        m_element = T{};
        m_length = 0;
    }

private:
    T m_element{};
    uint16_t m_length = 0;
};

}
