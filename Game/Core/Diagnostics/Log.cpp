#include "Game/Core/Diagnostics/Log.h"

#include <cstdio>
#include <utility>

namespace Game::Core::inline Diagnostics {

static LogSink& Sink() {
    static LogSink sink = [](LogLevel level, std::string_view text) {
        if (level >= LogLevel::Error) {
            std::fprintf(stderr, "%.*s\n", static_cast<int>(text.size()), text.data());
        }
    };
    return sink;
}

void SetLog(LogSink sink) {
    Sink() = std::move(sink);
}

void Log(LogLevel level, std::string_view text) {
    if (Sink()) {
        Sink()(level, text);
    }
}

std::string Format(std::string_view text, std::initializer_list<std::string> values) {
    std::string result;
    for (size_t i = 0; i < text.size(); ++i) {
        const size_t number =
            i + 2 < text.size() && text[i] == '{' && text[i + 2] == '}' ? size_t(text[i + 1] - '0') : 10;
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
