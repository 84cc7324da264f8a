#pragma once

#include "Engine/Math/Vector2.h"

#include <algorithm>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Engine::Math {

struct Color {
    float r = 1;
    float g = 1;
    float b = 1;
    float a = 1;

    constexpr bool operator==(const Color&) const = default;

    static constexpr Color Hex(std::uint32_t rgb, float alpha = 1) {
        return {static_cast<float>(rgb >> 16 & 0xFF) / 255, static_cast<float>(rgb >> 8 & 0xFF) / 255,
                static_cast<float>(rgb & 0xFF) / 255, alpha};
    }

    // Reads "#RGB", "#RGBA", "#RRGGBB" and "#RRGGBBAA", with or without the "#".
    static std::optional<Color> Parse(std::string_view text);

    // "#RRGGBBAA".
    std::string ToText() const;

    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    constexpr Color Faded(float by) const { return {r, g, b, a * by}; }

    constexpr std::uint32_t Premultiplied() const {
        return Byte(r * a) | Byte(g * a) << 8 | Byte(b * a) << 16 | Byte(a) << 24;
    }

private:
    static constexpr std::uint32_t Byte(float value) {
        return static_cast<std::uint32_t>(std::clamp(value, 0.0f, 1.0f) * 255 + 0.5f);
    }
};

constexpr Color operator*(Color a, Color b) { return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a}; }
constexpr Color Lerp(Color a, Color b, float t) {
    return {Lerp(a.r, b.r, t), Lerp(a.g, b.g, t), Lerp(a.b, b.b, t), Lerp(a.a, b.a, t)};
}

namespace Colors {
inline constexpr Color White{1, 1, 1, 1};
inline constexpr Color Black{0, 0, 0, 1};
inline constexpr Color Clear{1, 1, 1, 0};
}

bool FromText(std::string_view text, Color& value);

}

namespace Engine {
using Math::Color;
namespace Colors = Math::Colors;
}
