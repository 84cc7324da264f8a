#pragma once

#include "Engine/Records/RecordValue.h"

#include <string_view>

// Functions to read the short texts that describe curves, clips, gradients and splines.
namespace Engine::Movement {

inline std::string_view Trim(std::string_view text) {
    const std::size_t begin = text.find_first_not_of(" \t\r\n");
    if (begin == std::string_view::npos) return {};
    return text.substr(begin, text.find_last_not_of(" \t\r\n") - begin + 1);
}

inline std::string_view TakeUntil(std::string_view& text, char separator) {
    const std::size_t end = text.find(separator);
    const std::string_view piece = Trim(text.substr(0, end));
    text = end == std::string_view::npos ? std::string_view{} : Trim(text.substr(end + 1));
    return piece;
}

template <typename T>
bool SetFromWord(std::string_view& text, T& value) {
    return SetFromText(ValueTypeOf<T>, TakeUntil(text, ' '), &value);
}

}
