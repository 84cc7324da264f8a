#pragma once

#include "Engine/Drawing/TextStyle.h"

#include <optional>
#include <string>

namespace Engine::Drawing {

// A part of a text with its own look. It ends where the next span starts.
struct TextSpan {
    std::size_t start = 0;
    std::optional<Color> color;
    // Font size relative to `TextStyle::size`.
    float scale = 1;
    // Picture that replaces the span's only character, or null.
    const Sprite* sprite = nullptr;
};

struct MarkedText {
    std::u32string characters;
    // There is always at least one span. The first one starts at 0.
    std::vector<TextSpan> spans;
};

// Removes the tags from a text and returns their effects as spans. Tags are <br>, <color=#RRGGBB> and </color>,
// <size=48>, <size=110%> and </size>, <sprite=NAME>. Their names are case-insensitive. Anything else in angle brackets
// stays in the text.
MarkedText ReadMarkup(std::string_view text, const TextStyle& style);

}
