#pragma once

#include <cstddef>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Engine::Utf8 {

// Stands for what is no character.
constexpr uint32_t Replacement = 0xFFFD;

// The length of the well-formed character at the start of `text`, or 0.
size_t LongCharacterLength(std::string_view text);
inline size_t CharacterLength(std::string_view text) {
    return !text.empty() && static_cast<unsigned char>(text[0]) < 0x80 ? 1 : LongCharacterLength(text);
}

// Adds a character. Half of a pair, as it remains where a text was cut, becomes a replacement: one broken character must
// not make the whole text unreadable.
void Append(std::string& text, uint32_t character);

// The character that two UTF-16 units are together, if they are a pair.
std::optional<uint32_t> FromPair(uint32_t high, uint32_t low);

// The number of UTF-16 units that a well-formed text takes.
size_t Utf16Length(std::string_view text);

}
