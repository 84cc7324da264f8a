#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

#include "Modules/Utils/Decimal.h"

namespace Velmora::Analytics {

// The value of an event parameter. It keeps the exact type of a number, because the type decides whether Firebase and
// Facebook get a number or text. `monostate` stands for a key without a value.
struct EventValue : std::variant<std::monostate, std::string, bool, int32_t, int64_t, float, double, Utils::Decimal, int8_t,
                                 uint8_t, int16_t, uint16_t, uint32_t, uint64_t> {
    using variant::variant;
    EventValue(std::string_view text) : variant(std::string(text)) {}

    // For example "7", "0.5" or "True". Empty if there is no value.
    std::string ToText() const;
    // Like ToText, but turns a decimal comma into a point: "12,50" becomes "12.50".
    std::string ToPlainText() const;
};

// Converts nullopt to an event value without content.
inline EventValue OrNothing(const std::optional<std::string>& text) { return text ? EventValue(*text) : EventValue(); }

// Keys and values in the order in which they were added.
using EventValues = std::vector<std::pair<std::string, EventValue>>;

// An analytics event and its parameters:
//
//     EventParams event("g_screen_show", {{"placement", "main"}, {"level_order", 12}});
//     event.Add("ui_version", "2.0");
//     service.SendEvent(event, AnalyticsType::InHouse);
struct EventParams {
    std::string eventName;
    EventValues params;

    explicit EventParams(std::string_view name, EventValues values = {}) : eventName(name), params(std::move(values)) {}

    // Does nothing if the key exists already.
    EventParams& Add(std::string_view key, EventValue value);
    // Like Add, but does nothing for an empty text or a number below 0.
    EventParams& AddIfKnown(std::string_view key, const std::string& text);
    EventParams& AddIfKnown(std::string_view key, int32_t number);

    // Null if there is no such key.
    const EventValue* Find(std::string_view key) const;
    bool Has(std::string_view key, std::string_view text) const;
};

}
