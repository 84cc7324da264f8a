#include "Game/Services/Trade/WebShop/AppChargePriceFormatter.h"

#include <algorithm>
#include <cstdio>
#include <optional>
#include <vector>

#include "Game/Services/Foundation/Texts/IgnoringCase.h"

namespace Game::Services::WebShop::AppChargePriceFormatter {

namespace {

constexpr std::string_view Digits = "0123456789";

struct PriceTemplate {
    std::string prefix;
    std::string suffix;
    std::string decimalMark = ".";
    std::string groupMark;
    int decimals = 0;

    std::string Write(float amount) const {
        char written[64];  // long enough for any float
        std::snprintf(written, sizeof written, "%.*f", decimals, static_cast<double>(amount));
        std::string number = written;
        const size_t point = std::min(number.find('.'), number.size());
        if (point < number.size()) number.replace(point, 1, decimalMark);
        const size_t start = number.find_first_of(Digits);
        for (size_t place = point; place > start + 3;) number.insert(place -= 3, groupMark);
        return prefix + number + suffix;
    }
};

// The position of a separator in a price. Some separators, such as the narrow space, have several bytes.
struct Mark {
    size_t begin;
    size_t end;
};
std::vector<Mark> FindMarks(std::string_view amount) {
    std::vector<Mark> marks;
    for (size_t i = 0; i < amount.size();) {
        size_t end = i + 1;
        while (end < amount.size() && (static_cast<unsigned char>(amount[end]) & 0xC0) == 0x80) ++end;
        if (Digits.find(amount[i]) == std::string_view::npos) marks.push_back({i, end});
        i = end;
    }
    return marks;
}

std::optional<PriceTemplate> TryParse(std::string_view price) {
    const size_t first = price.find_first_of(Digits);
    if (first == std::string_view::npos) return std::nullopt;
    const size_t last = price.find_last_of(Digits);
    const std::string_view amount = price.substr(first, last + 1 - first);
    const auto textOf = [&](Mark mark) { return std::string(amount.substr(mark.begin, mark.end - mark.begin)); };

    PriceTemplate style{.prefix = std::string(price.substr(0, first)), .suffix = std::string(price.substr(last + 1))};
    std::vector<Mark> marks = FindMarks(amount);
    if (marks.empty()) return style;
    // The last separator is a decimal mark if at most two digits follow. Otherwise it separates thousands.
    if (const size_t behind = amount.size() - marks.back().end; behind <= 2) {
        style.decimals = static_cast<int>(behind);
        style.decimalMark = textOf(marks.back());
        marks.pop_back();
    }
    if (!marks.empty()) style.groupMark = textOf(marks.front());
    return style;
}

}

std::string ToIsoPriceStyle(float amount, const std::string& currencyCode, std::string_view storeLocalizedPrice) {
    PriceTemplate style{.groupMark = ",", .decimals = 2};
    if (auto storeStyle = TryParse(storeLocalizedPrice)) style = std::move(*storeStyle);
    style.prefix.clear();
    style.suffix = " " + currencyCode;
    return style.Write(amount);
}

bool SameCurrency(std::string_view currencyCode, std::string_view storeIsoPrice) {
    const size_t blank = storeIsoPrice.rfind(' ');
    if (currencyCode.empty() || blank == std::string_view::npos || blank + 1 == storeIsoPrice.size()) return true;
    return Texts::EqualIgnoringCase(storeIsoPrice.substr(blank + 1), currencyCode);
}

std::string ToStorePriceStyle(float amount, std::string_view storeLocalizedPrice) {
    const auto style = TryParse(storeLocalizedPrice);
    return style ? style->Write(amount) : std::string();
}

Windows::PriceLabel Build(float amount, const std::string& currencyCode, std::string_view storeLocalizedPrice,
                          std::string_view storeIsoPrice) {
    const bool isSameCurrency = SameCurrency(currencyCode, storeIsoPrice);
    const auto storeStyle = TryParse(storeLocalizedPrice);
    // A store price in yen has no decimals. In that style, 4.49 dollars would become 4.
    const bool losesCents = !isSameCurrency && storeStyle && storeStyle->decimals == 0;
    Windows::PriceLabel label{.iso = ToIsoPriceStyle(amount, currencyCode, losesCents ? "" : storeLocalizedPrice)};
    if (isSameCurrency) label.localized = ToStorePriceStyle(amount, storeLocalizedPrice);
    if (label.localized.empty()) label.localized = label.iso;
    return label;
}

}
