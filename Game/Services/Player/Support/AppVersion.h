#pragma once

#include <charconv>
#include <cstdint>
#include <optional>
#include <string_view>
#include <vector>

namespace Game::Services::Support {

// A version with two to four numbers. 1.13 is older than 1.13.0.
using AppVersion = std::vector<int32_t>;

inline std::optional<AppVersion> ParseAppVersion(std::string_view text) {
    AppVersion version;
    const char* at = text.data();
    const char* const end = at + text.size();
    for (;; ++at) {
        int32_t number = 0;
        const auto read = std::from_chars(at, end, number);
        if (read.ec != std::errc() || number < 0) return std::nullopt;
        version.push_back(number);
        at = read.ptr;
        if (at == end) break;
        if (*at != '.') return std::nullopt;
    }
    if (version.size() < 2 || version.size() > 4) return std::nullopt;
    return version;
}

}
