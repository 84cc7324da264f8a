#include "Game/Services/Connections/Analytics/ContextJson.h"

#include "Engine/Json/JsonWriter.h"

namespace Game::Services::Analytics {

namespace {

struct WriteValue {
    Engine::JsonWriter& json;
    void operator()(std::monostate) const { json.Null(); }
    void operator()(const std::string& text) const { json.Text(text); }
    void operator()(bool value) const { json.Bool(value); }
    void operator()(float value) const { json.Float(value); }
    void operator()(double value) const { json.Double(value); }
    void operator()(const Velmora::Utils::Decimal& value) const { json.Json(value.ToText()); }
    template <std::integral Integer>
    void operator()(Integer value) const {
        json.Int(value);
    }
};

}

std::string WriteContext(const Velmora::Analytics::EventValues& members) {
    Engine::JsonWriter json;
    json.StartObject();
    for (const auto& [name, value] : members) {
        json.Name(name);
        std::visit(WriteValue{json}, static_cast<const Velmora::Analytics::EventValue::variant&>(value));
    }
    json.EndObject();
    return json.Take();
}

}
