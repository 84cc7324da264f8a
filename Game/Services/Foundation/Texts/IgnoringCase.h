#pragma once

#include <algorithm>
#include <charconv>
#include <optional>
#include <string_view>

#include "Engine/Records/Record.h"

// Comparisons that ignore the case of the letters A to Z, for ids and names.
namespace Game::Services::Texts {

constexpr char ToSmall(char letter) {
    return letter >= 'A' && letter <= 'Z' ? static_cast<char>(letter + ('a' - 'A')) : letter;
}

constexpr bool EqualIgnoringCase(std::string_view a, std::string_view b) {
    return std::ranges::equal(a, b, {}, ToSmall, ToSmall);
}

// The enum value with this name or number. Returns nullopt if there is none.
template <class Enum>
std::optional<Enum> ParseIgnoringCase(std::string_view text) {
    int64_t number = 0;
    const bool isNumber = std::from_chars(text.data(), text.data() + text.size(), number).ptr == text.data() + text.size();
    for (const Engine::EnumName& entry : NamesOf(static_cast<Enum*>(nullptr))) {
        if (EqualIgnoringCase(entry.name, text) || (isNumber && !text.empty() && entry.value == number)) {
            return static_cast<Enum>(entry.value);
        }
    }
    return std::nullopt;
}

}
