#pragma once

#include <algorithm>
#include <charconv>
#include <optional>
#include <string_view>

#include "Engine/Records/Record.h"

// Ids and names that count as the same whether their English letters are small or capital.
namespace Game::Services::Texts {

constexpr char ToSmall(char letter) {
    return letter >= 'A' && letter <= 'Z' ? static_cast<char>(letter + ('a' - 'A')) : letter;
}

constexpr bool EqualIgnoringCase(std::string_view a, std::string_view b) {
    return std::ranges::equal(a, b, {}, ToSmall, ToSmall);
}

// The value of that name or number, if the enumeration has one.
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
