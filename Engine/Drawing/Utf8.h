#pragma once

#include <string_view>

namespace Engine::Drawing {

// Removes the first character from `text` and returns it. `text` must not be empty. Each byte that isn't valid UTF-8 is
// returned as U+FFFD.
inline char32_t NextCharacter(std::string_view& text) {
    const auto byte = [&](std::size_t i) { return static_cast<unsigned char>(text[i]); };
    const unsigned char first = byte(0);
    const std::size_t length = first < 0x80 ? 1 : first >> 5 == 6 ? 2 : first >> 4 == 14 ? 3 : first >> 3 == 30 ? 4 : 0;
    constexpr char32_t smallest[] = {0, 0, 0x80, 0x800, 0x10000};
    char32_t character = length > 1 ? first & (0x7F >> length) : first;
    bool isValid = length > 0 && length <= text.size();
    for (std::size_t i = 1; isValid && i < length; ++i) {
        isValid = byte(i) >> 6 == 2;
        character = character << 6 | (byte(i) & 0x3F);
    }
    isValid = isValid && character >= smallest[length] && character < 0x110000 && character >> 11 != 0x1B;
    text.remove_prefix(isValid ? length : 1);
    return isValid ? character : U'\uFFFD';
}

}
