#pragma once

#include <cstddef>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Engine::Utf8 {

constexpr uint32_t Replacement = 0xFFFD;

size_t LongCharacterLength(std::string_view text);
// The length in bytes of the character at the start of `text`. 0 if `text` is empty or doesn't start with valid UTF-8.
inline size_t CharacterLength(std::string_view text) {
    return !text.empty() && static_cast<unsigned char>(text[0]) < 0x80 ? 1 : LongCharacterLength(text);
}

// Half of a surrogate pair would make the whole text invalid, so U+FFFD is appended instead.
void Append(std::string& text, uint32_t character);

std::optional<uint32_t> FromSurrogatePair(uint32_t high, uint32_t low);

size_t Utf16Length(std::string_view text);

}
