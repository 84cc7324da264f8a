#pragma once

#include <type_traits>

namespace Game::Core::inline Collections {

// Operators for enums whose values are bit flags. To give them to an enum `E`, declare `void IsFlagSet(E);` in its
// namespace.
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

// Returns whether all bits of `flag` are set. If `flag` is 0, returns whether `set` is empty.
template <FlagSet E>
constexpr bool HasFlag(E set, E flag) {
    return flag == E{} ? set == E{} : (set & flag) == flag;
}

}
