#pragma once

#include "Engine/Math/Color.h"

#include <functional>
#include <string_view>
#include <vector>

namespace Engine::Drawing {

class Font;
struct Sprite;

// A copy of the letters behind them: moved down and sharp it is a lip, blurred it is a soft shadow. Its measures are for
// letters of the style's size and shrink with them.
struct TextShadow {
    Vector2 offset;
    float blur = 0;
    Color color{0, 0, 0, 0.3f};

    bool operator==(const TextShadow&) const = default;
};

enum class HorizontalAlign { Left, Center, Right };
enum class VerticalAlign { Top, Middle, Bottom };

// Finds the picture for "<sprite=NAME>" in a text, or nothing.
using SpriteFinder = std::function<const Sprite*(std::string_view name)>;

// What a text looks like. Sizes are in the units of the area that it is put into.
struct TextStyle {
    Font* font = nullptr;
    float size = 40;
    // When this is smaller than `size`, a text that doesn't fit its area shrinks as far as this.
    float smallestSize = 0;
    Color color;
    std::vector<TextShadow> shadows;
    HorizontalAlign horizontal = HorizontalAlign::Center;
    VerticalAlign vertical = VerticalAlign::Middle;
    // Whether lines end at the edge of the area, or only where the text says so.
    bool wraps = true;
    // Distance of lines as a part of the size; 0 takes the font's own.
    float lineHeight = 0;
    // Additional space between letters as a part of the size.
    float letterSpacing = 0;
    // Whether tags have a meaning. Off for what players write.
    bool hasTags = true;
    const SpriteFinder* sprites = nullptr;

    bool operator==(const TextStyle&) const = default;
};

}
