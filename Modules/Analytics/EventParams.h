#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

#include "Modules/Utils/Decimal.h"

namespace Velmora::Analytics {

// The exact type of a number is kept, because the type decides whether Firebase and Facebook get a number or text.
struct EventValue : std::variant<std::monostate, std::string, bool, int32_t, int64_t, float, double, Utils::Decimal, int8_t,
                                 uint8_t, int16_t, uint16_t, uint32_t, uint64_t> {
    using variant::variant;
    EventValue(std::string_view text) : variant(std::string(text)) {}

    // For example "7", "0.5" or "True".
    std::string ToText() const;
    // Like ToText, but turns a decimal comma into a point: "12,50" becomes "12.50".
    std::string ToPlainText() const;
};

inline EventValue OrNothing(const std::optional<std::string>& text) { return text ? EventValue(*text) : EventValue(); }

using EventValues = std::vector<std::pair<std::string, EventValue>>;

struct EventParams {
    std::string eventName;
    EventValues params;

    explicit EventParams(std::string_view name, EventValues values = {}) : eventName(name), params(std::move(values)) {}

    // Does nothing if the key exists already.
    EventParams& Add(std::string_view key, EventValue value);
    // Like Add, but does nothing for an empty text or a number below 0.
    EventParams& AddIfKnown(std::string_view key, const std::string& text);
    EventParams& AddIfKnown(std::string_view key, int32_t number);

    const EventValue* Find(std::string_view key) const;
    bool Has(std::string_view key, std::string_view text) const;
};

}
