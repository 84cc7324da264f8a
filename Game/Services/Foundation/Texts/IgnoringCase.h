#pragma once

#include <algorithm>
#include <charconv>
#include <optional>
#include <string_view>

#include "Engine/Records/Record.h"

namespace Game::Services::Texts {

constexpr char ToSmall(char letter) {
    return letter >= 'A' && letter <= 'Z' ? static_cast<char>(letter + ('a' - 'A')) : letter;
}

constexpr bool EqualIgnoringCase(std::string_view a, std::string_view b) {
    return std::ranges::equal(a, b, {}, ToSmall, ToSmall);
}

// The enum value with this name or number.
template <class Enum>
std::optional<Enum> ParseIgnoringCase(std::string_view text) {
    int64_t number = 0;
    const char* end = text.data() + text.size();
    const auto read = std::from_chars(text.data(), end, number);
    const bool isNumber = read.ec == std::errc() && read.ptr == end;
    for (const Engine::EnumName& entry : NamesOf(static_cast<Enum*>(nullptr))) {
        if (EqualIgnoringCase(entry.name, text) || (isNumber && entry.value == number)) {
            return static_cast<Enum>(entry.value);
        }
    }
    return std::nullopt;
}

}
