#include "Modules/Analytics/EventParams.h"

#include <algorithm>
#include <charconv>

namespace Velmora::Analytics {

namespace {

struct ToWords {
    std::string operator()(std::monostate) const { return {}; }
    std::string operator()(const std::string& text) const { return text; }
    std::string operator()(bool value) const { return value ? "True" : "False"; }
    std::string operator()(const Utils::Decimal& value) const { return value.ToText(); }
    template <class Number>
    std::string operator()(Number value) const {
        char text[32];
        return {text, std::to_chars(text, text + sizeof(text), value).ptr};
    }
};

}

std::string EventValue::ToText() const { return std::visit(ToWords(), static_cast<const variant&>(*this)); }

EventParams& EventParams::Add(std::string_view key, EventValue value) {
    if (!Find(key)) params.emplace_back(key, std::move(value));
    return *this;
}

EventParams& EventParams::AddIfKnown(std::string_view key, const std::string& text) {
    return text.empty() ? *this : Add(key, text);
}

EventParams& EventParams::AddIfKnown(std::string_view key, int32_t number) { return number < 0 ? *this : Add(key, number); }

const EventValue* EventParams::Find(std::string_view key) const {
    const auto found = std::ranges::find(params, key, &EventValues::value_type::first);
    return found == params.end() ? nullptr : &found->second;
}

bool EventParams::Has(std::string_view key, std::string_view text) const {
    const EventValue* value = Find(key);
    const auto* held = value ? std::get_if<std::string>(value) : nullptr;
    return held && *held == text;
}

}
