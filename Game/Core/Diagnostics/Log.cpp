/*
 * Supplies the default log sink and fills the numbered placeholders of messages.
 */
#include "Game/Core/Diagnostics/Log.h"

#include <cstdio>

namespace Game::Core::inline Diagnostics {

const Log& Log::Terminal() {
    static const Log terminal([](LogLevel level, std::string_view text) {
        if (level >= LogLevel::Error) {
            std::fprintf(stderr, "%.*s\n", static_cast<int>(text.size()), text.data());
        }
    });
    return terminal;
}

std::string Format(std::string_view text, std::initializer_list<std::string> values) {
    std::string result;
    for (size_t i = 0; i < text.size(); ++i) {
        // A placeholder has one character between its braces. With two values, "{2}" gives 2,
        // which is not below 2, so it is copied unchanged.
        const size_t number = i + 2 < text.size() && text[i] == '{' && text[i + 2] == '}' ? size_t(text[i + 1] - '0') : 10;
        if (number < values.size()) {
            result += values.begin()[number];
            i += 2;
        } else {
            result += text[i];
        }
    }
    return result;
}

}
