#pragma once

#include "Engine/Drawing/TextStyle.h"

#include <optional>
#include <string>

namespace Engine::Drawing {

// A span ends where the next one starts.
struct TextSpan {
    std::size_t start = 0;
    std::optional<Color> color;
    float scale = 1;
    // If not null, the span is a single character, and this picture is drawn instead of it.
    const Sprite* sprite = nullptr;
};

struct MarkedText {
    std::u32string characters;
    // There is always at least one span. The first one starts at 0.
    std::vector<TextSpan> spans;
};

// Tags are <br>, <color=#RRGGBB> and </color>, <size=48>, <size=110%> and </size>, <sprite=NAME>. Their names are
// case-insensitive. Anything else in angle brackets stays in the text.
MarkedText ReadMarkup(std::string_view text, const TextStyle& style);

}
