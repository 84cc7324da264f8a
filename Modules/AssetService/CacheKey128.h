#pragma once

#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

namespace Velmora::AssetService {

struct CacheKey128 {
    uint64_t first = 0;
    uint64_t second = 0;

    auto operator<=>(const CacheKey128&) const = default;
    bool IsEmpty() const { return first == 0 && second == 0; }

    static CacheKey128 Of(std::string_view text);

    // The folder of the cache that holds the entry: the lowest byte of `first`, "00" to "ff".
    std::string Bucket() const;
    std::string ToString() const;
};

}
