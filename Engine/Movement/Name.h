#pragma once

#include <cstdint>
#include <string_view>

namespace Engine::Movement {

// The hash of a name, for names that are compared often, such as those of tweens.
struct Name {
    std::uint32_t hash = 0;

    constexpr Name() = default;
    constexpr Name(std::string_view text) : hash(2166136261u) {
        for (const char letter : text) hash = (hash ^ static_cast<std::uint8_t>(letter)) * 16777619u;
    }
    constexpr Name(const char* text) : Name(std::string_view(text)) {}

    constexpr bool operator==(const Name&) const = default;
    constexpr bool IsEmpty() const { return hash == 0; }
};

}
