#pragma once

#include <chrono>
#include <string>

namespace Velmora::Utils {

// Formats a time in UTC.
template <class Time>
std::string WriteTime(Time time, const char* format) {
    const auto seconds = std::chrono::floor<std::chrono::seconds>(time).time_since_epoch().count();
    const time_t whole = static_cast<time_t>(seconds);
    tm parts{};
    gmtime_r(&whole, &parts);
    char text[64];
    return {text, strftime(text, sizeof text, format, &parts)};
}

// The first `digits` decimals of the time's seconds, at most six.
template <class Time>
std::string WriteFraction(Time time, size_t digits) {
    const auto fraction = time - std::chrono::floor<std::chrono::seconds>(time);
    const auto micros = std::chrono::floor<std::chrono::microseconds>(fraction).count();
    std::string text = std::to_string(1'000'000 + micros);
    return text.substr(1, digits);
}

}
