#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

#include "Modules/Utils/Decimal.h"

namespace Velmora::Analytics {

// What an event says under one key. Those who get events tell the kinds apart, down to the width of a number. Nothing at all
// is a value, too: the key is there.
struct EventValue : std::variant<std::monostate, std::string, bool, int32_t, int64_t, float, double, Utils::Decimal, int8_t,
                                 uint8_t, int16_t, uint16_t, uint32_t, uint64_t> {
    using variant::variant;
    EventValue(std::string_view text) : variant(std::string(text)) {}

    // As people here write it: 7, 0.5, True. Nothing is an empty text.
    std::string ToText() const;
    // The same for readers who know no other numbers than 12.50: one with a comma, as some languages write it, gets a point.
    std::string ToPlainText() const;
};

// The text, or nothing at all.
inline EventValue OrNothing(const std::optional<std::string>& text) { return text ? EventValue(*text) : EventValue(); }

// In the order in which they were added.
using EventValues = std::vector<std::pair<std::string, EventValue>>;

// An event that is being put together:
//
//     EventParams event("g_screen_show", {{"placement", "main"}, {"level_order", 12}});
//     event.Add("ui_version", "2.0");
//     service.SendEvent(event, AnalyticsType::InHouse);
struct EventParams {
    std::string eventName;
    EventValues params;

    explicit EventParams(std::string_view name, EventValues values = {}) : eventName(name), params(std::move(values)) {}

    // The first value of a key stays.
    EventParams& Add(std::string_view key, EventValue value);
    // The same, unless nothing is known: no text, or a number below 0.
    EventParams& AddIfKnown(std::string_view key, const std::string& text);
    EventParams& AddIfKnown(std::string_view key, int32_t number);

    // Null if there is no such key.
    const EventValue* Find(std::string_view key) const;
    bool Has(std::string_view key, std::string_view text) const;
};

}
