#include "Engine/Application/Arguments.h"

#include <algorithm>
#include <charconv>

namespace Engine {

bool Arguments::Has(std::string_view option) const { return std::ranges::find(m_words, option) != m_words.end(); }

std::string Arguments::Value(std::string_view option, std::string_view otherwise) const {
    const auto found = std::ranges::find(m_words, option);
    if (found == m_words.end() || found + 1 == m_words.end() || (found + 1)->starts_with("--"))
        return std::string(otherwise);
    return *(found + 1);
}

double Arguments::Number(std::string_view option, double otherwise) const {
    const std::string text = Value(option);
    double number = 0;
    const auto result = std::from_chars(text.data(), text.data() + text.size(), number);
    return result.ec == std::errc{} && result.ptr == text.data() + text.size() && !text.empty() ? number : otherwise;
}

std::filesystem::path Arguments::File(std::string_view option) const {
    const std::string name = Value(option);
    return name.empty() ? std::filesystem::path() : m_folder / name;
}

}
