#include "Modules/Utils/Decimal.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace Velmora::Utils {

double Decimal::ToDouble() const { return static_cast<double>(digits) / std::pow(10.0, places); }

std::string Decimal::ToText() const {
    const bool isNegative = digits < 0;
    std::string text = std::to_string(digits).substr(isNegative ? 1 : 0);
    if (text.size() <= places) text.insert(0, places + 1 - text.size(), '0');
    if (places > 0) text.insert(text.size() - places, 1, '.');
    return isNegative ? "-" + text : text;
}

std::optional<Decimal> ParseDecimal(std::string_view text) {
    std::string digits(text);
    const size_t point = digits.find('.');
    if (point != std::string::npos) digits.erase(point, 1);
    const size_t places = point == std::string::npos ? 0 : digits.size() - point;
    Decimal number{.places = static_cast<uint8_t>(places)};
    const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), number.digits);
    if (error != std::errc() || end != digits.data() + digits.size() || places > 18) return std::nullopt;
    return number;
}

Decimal ToDecimal(double number) {
    constexpr int MostDigits = 15;
    if (!std::isfinite(number) || number == 0) return {};
    const int before = static_cast<int>(std::floor(std::log10(std::abs(number)))) + 1;
    int places = std::clamp(MostDigits - before, 0, 18);
    auto digits = static_cast<int64_t>(std::llround(number * std::pow(10.0, places)));
    for (; places > 0 && digits % 10 == 0; digits /= 10) --places;
    return {digits, static_cast<uint8_t>(places)};
}

}
