#pragma once

#include <type_traits>

namespace Game::Core::inline Collections {

// An enumeration whose values are bits that can be joined says so with a declaration beside it: void IsFlagSet(E);
template <typename E>
concept FlagSet = std::is_enum_v<E> && requires(E e) { IsFlagSet(e); };

template <FlagSet E>
constexpr E operator|(E a, E b) {
    using Bits = std::underlying_type_t<E>;
    return static_cast<E>(static_cast<Bits>(a) | static_cast<Bits>(b));
}

template <FlagSet E>
constexpr E operator&(E a, E b) {
    using Bits = std::underlying_type_t<E>;
    return static_cast<E>(static_cast<Bits>(a) & static_cast<Bits>(b));
}

template <FlagSet E>
constexpr E operator~(E a) {
    using Bits = std::underlying_type_t<E>;
    return static_cast<E>(~static_cast<Bits>(a));
}

template <FlagSet E>
constexpr E& operator|=(E& a, E b) {
    return a = a | b;
}

template <FlagSet E>
constexpr E& operator&=(E& a, E b) {
    return a = a & b;
}

// Whether every bit of `flag` is set. The flag 0 is the empty set: only the empty set has it.
template <FlagSet E>
constexpr bool HasFlag(E set, E flag) {
    return flag == E{} ? set == E{} : (set & flag) == flag;
}

}
