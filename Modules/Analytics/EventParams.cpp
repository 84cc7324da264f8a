/*
 * Turns event values into text and manages the parameters of an event. ToText writes a value as it
 * is, while ToPlainText also rewrites numbers with a decimal comma and leaves other text alone.
 * The Add methods can be chained and go through Find to keep keys unique.
 */
#include "Modules/Analytics/EventParams.h"

#include <algorithm>
#include <charconv>
#include <cstdlib>

namespace Velmora::Analytics {

namespace {

struct ToWords {
    std::string operator()(std::monostate) const { return {}; }
    std::string operator()(const std::string& text) const { return text; }
    std::string operator()(bool value) const { return value ? "True" : "False"; }
    std::string operator()(const Utils::Decimal& value) const { return value.ToText(); }
    template <class Number>
    std::string operator()(Number value) const {
        // to_chars does not depend on the locale and writes no terminating zero, so the end
        // pointer marks the length.
        char text[32];
        return {text, std::to_chars(text, text + sizeof(text), value).ptr};
    }
};

}

std::string EventValue::ToText() const { return std::visit(ToWords(), static_cast<const variant&>(*this)); }

// Converts a number with a decimal comma to one with a point: "-1 000,5" becomes "-1000.5", and "1,5e2" becomes "150".
static std::optional<std::string> ReadWithComma(std::string text) {
    for (const std::string_view blank : {" ", "\t", "\u00a0", "\u202f"}) {
        for (size_t at = 0; (at = text.find(blank, at)) != std::string::npos;) text.erase(at, blank.size());
    }
    // The Unicode minus sign takes three bytes in UTF-8.
    if (text.starts_with("\u2212")) text.replace(0, 3, "-");
    if (text.starts_with('+')) text.erase(0, 1);

    int places = 0;
    if (const size_t exponent = text.find_first_of("eE"); exponent != std::string::npos) {
        // from_chars does not accept a leading plus, so it is skipped here.
        const char* digits = text.data() + exponent + (text[exponent + 1] == '+' ? 2 : 1);
        const char* end = text.data() + text.size();
        const auto read = std::from_chars(digits, end, places);
        if (read.ec != std::errc() || read.ptr != end || std::abs(places) > 18) return std::nullopt;
        // A positive exponent cancels decimal places: "1,5e2" starts with -2, the digit after the
        // comma makes it -1, and one zero is added to "15".
        places = -places;
        text.erase(exponent);
    }
    // With both a point and a comma, it is unclear which one marks the decimals.
    if (text.find('.') != std::string::npos) return std::nullopt;
    if (const size_t comma = text.find(','); comma != std::string::npos) {
        text.erase(comma, 1);
        places += static_cast<int>(text.size() - comma);
    }
    if (places < 0) text.append(static_cast<size_t>(-std::exchange(places, 0)), '0');
    auto number = Utils::ParseDecimal(text);
    if (!number || places > 18) return std::nullopt;
    number->places = static_cast<uint8_t>(places);
    return number->ToText();
}

std::string EventValue::ToPlainText() const {
    std::string text = ToText();
    if (text.find(',') == std::string::npos) return text;
    // Works on a copy, so text that is no number, such as "Hello, world", comes back with its
    // blanks.
    return ReadWithComma(text).value_or(text);
}

EventParams& EventParams::Add(std::string_view key, EventValue value) {
    // The first value for a key wins, and later ones are ignored.
    if (!Find(key)) params.emplace_back(key, std::move(value));
    return *this;
}

EventParams& EventParams::AddIfKnown(std::string_view key, const std::string& text) {
    return text.empty() ? *this : Add(key, text);
}

// Zero counts as known; only negative numbers are left out.
EventParams& EventParams::AddIfKnown(std::string_view key, int32_t number) { return number < 0 ? *this : Add(key, number); }

const EventValue* EventParams::Find(std::string_view key) const {
    const auto found = std::ranges::find(params, key, &EventValues::value_type::first);
    return found == params.end() ? nullptr : &found->second;
}

bool EventParams::Has(std::string_view key, std::string_view text) const {
    const EventValue* value = Find(key);
    // Compares text values only, so a number 5 does not match "5".
    const auto* held = value ? std::get_if<std::string>(value) : nullptr;
    return held && *held == text;
}

}
