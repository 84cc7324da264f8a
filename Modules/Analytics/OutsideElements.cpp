#include "Modules/Analytics/OutsideElements.h"

#include <charconv>

namespace Velmora::Analytics {

using Platform::EventParameter;

namespace {

struct ToParameter {
    using Value = EventParameter::second_type;
    template <class Other>
    Value operator()(const Other& value) const {
        return EventValue(value).ToText();
    }
    Value operator()(std::monostate) const { return "NULL"; }
    Value operator()(int64_t value) const { return value; }
    Value operator()(int32_t value) const { return int64_t{value}; }
    Value operator()(int16_t value) const { return int64_t{value}; }
    Value operator()(uint8_t value) const { return int64_t{value}; }
    Value operator()(double value) const { return value; }
    Value operator()(float value) const { return double{value}; }
    Value operator()(const Utils::Decimal& value) const { return value.ToDouble(); }
};

std::vector<EventParameter> ToParameters(const EventParams& event) {
    std::vector<EventParameter> parameters;
    for (const auto& [key, value] : event.params) {
        parameters.emplace_back(key, std::visit(ToParameter(), static_cast<const EventValue::variant&>(value)));
    }
    return parameters;
}

}

void FirebaseAnalyticsElement::SendEvent(const EventParams& event) { m_sdk.LogEvent(event.eventName, ToParameters(event)); }

void AppsflyerAnalyticsElement::SendEvent(const EventParams& event) {
    Platform::TextMap values;
    for (const auto& [key, value] : event.params) values.emplace_back(key, value.ToPlainText());
    m_sdk.SendEvent(event.eventName, values);
}

void FacebookAnalyticsElement::SendEvent(const EventParams& event) {
    const EventValue* value = event.Find(RevenueKey);
    if (!value) return m_sdk.LogAppEvent(event.eventName, {}, ToParameters(event));
    const std::string text = value->ToText();
    float sum = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), sum);
    if (error != std::errc() || end != text.data() + text.size()) return;
    m_sdk.LogAppEvent(event.eventName, sum, event.params.size() > 1 ? ToParameters(event) : std::vector<EventParameter>());
}

}
