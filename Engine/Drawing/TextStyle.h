#pragma once

#include "Engine/Math/Color.h"

#include <functional>
#include <string_view>
#include <vector>

namespace Engine::Drawing {

class Font;
struct Sprite;

// If the text shrinks to fit its area, `offset` and `blur` shrink with it.
struct TextShadow {
    Vector2 offset;
    float blur = 0;
    Color color{0, 0, 0, 0.3f};

    bool operator==(const TextShadow&) const = default;
};

enum class HorizontalAlign { Left, Center, Right };
enum class VerticalAlign { Top, Middle, Bottom };

// Returns the picture for `<sprite=NAME>` in a text, or null if there is none.
using SpriteFinder = std::function<const Sprite*(std::string_view name)>;

// Sizes are in the units of the area in which the text is laid out.
struct TextStyle {
    Font* font = nullptr;
    float size = 40;
    // A text that is too large for its area shrinks, usually not below this size. 0: the text doesn't shrink.
    float smallestSize = 0;
    Color color;
    std::vector<TextShadow> shadows;
    HorizontalAlign horizontal = HorizontalAlign::Center;
    VerticalAlign vertical = VerticalAlign::Middle;
    bool wraps = true;
    // Distance between lines, as a fraction of the font size. 0 uses the font's own.
    float lineHeight = 0;
    // Additional space between letters, as a fraction of the font size.
    float letterSpacing = 0;
    // Turn this off for text that players write.
    bool hasTags = true;
    const SpriteFinder* sprites = nullptr;

    bool operator==(const TextStyle&) const = default;
};

}
