#pragma once

#include "Engine/Drawing/TextStyle.h"

#include <optional>
#include <string>

namespace Engine::Drawing {

// A part of a text with a look of its own, up to where the next one begins.
struct TextSpan {
    std::size_t start = 0;
    std::optional<Color> color;
    // Of the size of the whole text.
    float scale = 1;
    // A picture that takes the place of the span's only character.
    const Sprite* sprite = nullptr;
};

struct MarkedText {
    std::u32string characters;
    // At least one; the first starts at 0.
    std::vector<TextSpan> spans;
};

// Takes the tags out of a text: <br>, <color=#RRGGBB> and </color>, <size=48>, <size=110%> and </size>, <sprite=NAME>.
// Their names may be written large or small. Anything else in angle brackets is text.
MarkedText ReadMarkup(std::string_view text, const TextStyle& style);

}
