#pragma once

#include <cstddef>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Engine::Utf8 {

// U+FFFD, which replaces invalid characters.
constexpr uint32_t Replacement = 0xFFFD;

// Called by `CharacterLength` for characters that aren't ASCII.
size_t LongCharacterLength(std::string_view text);
// The length in bytes of the character at the start of `text`. 0 if `text` is empty or doesn't start with valid UTF-8.
inline size_t CharacterLength(std::string_view text) {
    return !text.empty() && static_cast<unsigned char>(text[0]) < 0x80 ? 1 : LongCharacterLength(text);
}

// Appends a character. Half of a surrogate pair would make the whole text invalid, so U+FFFD is appended instead. Such
// a half remains when a UTF-16 text is cut in the middle of a pair.
void Append(std::string& text, uint32_t character);

// The character of a UTF-16 surrogate pair. Returns nothing if the two units are not a pair.
std::optional<uint32_t> FromSurrogatePair(uint32_t high, uint32_t low);

// The length of a valid text in UTF-16 units.
size_t Utf16Length(std::string_view text);

}
