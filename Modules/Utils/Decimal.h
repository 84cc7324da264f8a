#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Velmora::Utils {

// A decimal number with the places that it was written with, such as the price 4.90.
struct Decimal {
    int64_t digits = 0;  // without the point
    uint8_t places = 0;  // of them behind it

    double ToDouble() const;
    std::string ToText() const;
    bool operator==(const Decimal&) const = default;
};

// Reads "-12.50". None if it is anything else, or too long to be exact.
std::optional<Decimal> ParseDecimal(std::string_view text);

// With 15 digits at most, as many as a double is sure of.
Decimal ToDecimal(double number);

}
