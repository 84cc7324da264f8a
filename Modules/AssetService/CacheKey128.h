#pragma once

#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

namespace Velmora::AssetService {

// By which the cache finds something.
struct CacheKey128 {
    uint64_t first = 0;
    uint64_t second = 0;

    auto operator<=>(const CacheKey128&) const = default;
    bool IsEmpty() const { return first == 0 && second == 0; }

    // The same for the same text, on every device and in every version of the game.
    static CacheKey128 Of(std::string_view text);

    // The part of the cache in which it lies: its lowest byte, "00" to "ff".
    std::string Bucket() const;
    std::string ToString() const;
};

}
