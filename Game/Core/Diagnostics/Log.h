#pragma once

#include <functional>
#include <initializer_list>
#include <string>
#include <string_view>

namespace Game::Core::inline Diagnostics {

enum class LogLevel : unsigned char { Debug, Information, Warning, Error, Critical };

// Log of the game rules.
class Log {
public:
    using Sink = std::function<void(LogLevel, std::string_view)>;

    explicit Log(Sink sink) : m_sink(std::move(sink)) {}

    // Writes errors to stderr and ignores all other levels.
    static const Log& Terminal();

    void Write(LogLevel level, std::string_view text) const { m_sink(level, text); }
    void Error(std::string_view text) const { Write(LogLevel::Error, text); }

private:
    Sink m_sink;
};

// `text` with {0}, {1} and so on replaced by the values.
std::string Format(std::string_view text, std::initializer_list<std::string> values);

}
