#include "Engine/Math/Color.h"

#include <charconv>
#include <cstdio>

namespace Engine::Math {

std::optional<Color> Color::Parse(std::string_view text) {
    if (text.starts_with('#')) text.remove_prefix(1);
    std::uint32_t value = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value, 16);
    if (error != std::errc{} || end != text.data() + text.size()) return std::nullopt;
    const auto digit = [&](int place) { return static_cast<float>(value >> 4 * place & 0xF) / 15; };
    switch (text.size()) {
        case 3:
            return Color{digit(2), digit(1), digit(0), 1};
        case 4:
            return Color{digit(3), digit(2), digit(1), digit(0)};
        case 6:
            return Hex(value);
        case 8:
            return Hex(value >> 8, static_cast<float>(value & 0xFF) / 255);
        default:
            return std::nullopt;
    }
}

std::string Color::ToText() const {
    char text[16];
    std::snprintf(text, sizeof text, "#%02X%02X%02X%02X", Byte(r), Byte(g), Byte(b), Byte(a));
    return text;
}

}
