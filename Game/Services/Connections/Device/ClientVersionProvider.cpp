#include "Game/Services/Connections/Device/ClientVersionProvider.h"

#include <charconv>

namespace Game::Services::Device {

// Parses two to four numbers that are separated by dots. The fourth number is ignored.
static std::optional<ClientVersion> ParseNumbers(std::string_view text) {
    int32_t numbers[4] = {};
    const char* at = text.data();
    const char* const end = text.data() + text.size();
    for (int count = 0; count < 4; ++count) {
        if (at == end || *at == '-') return std::nullopt;
        const auto read = std::from_chars(at, end, numbers[count]);
        if (read.ec != std::errc()) return std::nullopt;
        if (read.ptr == end)
            return count > 0 ? std::optional(ClientVersion{numbers[0], numbers[1], numbers[2]}) : std::nullopt;
        if (*read.ptr != '.') return std::nullopt;
        at = read.ptr + 1;
    }
    return std::nullopt;
}

std::optional<ClientVersion> ClientVersionProvider::TryParseVersion(std::string_view raw) const {
    if (raw.empty()) return std::nullopt;
    const std::string_view version = raw.substr(0, raw.find_first_of("-+ ", 1));
    const auto parsed = ParseNumbers(version);
    if (!parsed) m_logger.Warning("{0} TryParseVersion Failed - raw '{1}'", "[ClientVersion]", version);
    return parsed;
}

}
