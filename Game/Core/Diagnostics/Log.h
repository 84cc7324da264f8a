#pragma once

#include <functional>
#include <initializer_list>
#include <string>
#include <string_view>

namespace Game::Core::inline Diagnostics {

enum class LogLevel : unsigned char { Debug, Information, Warning, Error, Critical };

using LogSink = std::function<void(LogLevel, std::string_view)>;

// Gives the rules the log of the program that they run in. Until then errors go to the terminal and the rest nowhere.
// To be called before other threads use the rules.
void SetLog(LogSink sink);

void Log(LogLevel level, std::string_view text);

// `text` with {0}, {1} and so on replaced by the values.
std::string Format(std::string_view text, std::initializer_list<std::string> values);

}
