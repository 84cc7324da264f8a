#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Velmora::Utils {

// A decimal number that keeps its number of decimal places, such as the price 4.90.
struct Decimal {
    int64_t digits = 0;  // all digits, without the point
    uint8_t places = 0;  // number of digits after the point

    double ToDouble() const;
    std::string ToText() const;
    bool operator==(const Decimal&) const = default;
};

std::optional<Decimal> ParseDecimal(std::string_view text);

// Rounds to 15 significant digits, so that 0.1 + 0.2 becomes 0.3.
Decimal ToDecimal(double number);

}
