#include "Game/Testers/JsonBenchmark/Serializers.h"

#include <nlohmann/json.hpp>

#include "Engine/Records/AJson.h"

namespace Game::Testers::JsonBenchmark {

using Engine::RecordMember;
using Engine::RecordType;
using Engine::ValueKind;
using Engine::ValueType;
using Json = nlohmann::ordered_json;

// The nlohmann library reads and writes only its own `Json` documents.
static Json ToDocument(const ValueType& type, const void* value);

static Json ToDocument(const RecordType& type, const void* record) {
    Json document = Json::object();
    for (const RecordMember& member : type.members) {
        document[std::string(member.name)] = ToDocument(*member.type, member.In(record));
    }
    return document;
}

static Json ToDocument(const ValueType& type, const void* value) {
    switch (type.kind) {
        case ValueKind::Bool:
            return *static_cast<const bool*>(value);
        case ValueKind::Int32:
            return *static_cast<const int32_t*>(value);
        case ValueKind::Int64:
            return *static_cast<const int64_t*>(value);
        case ValueKind::Float:
            return *static_cast<const float*>(value);
        case ValueKind::Text:
            return *static_cast<const std::string*>(value);
        case ValueKind::Record:
            return ToDocument(type.record(), value);
        case ValueKind::Optional:
            return type.size(value) == 0 ? Json() : ToDocument(*type.element, type.at(const_cast<void*>(value), 0));
        case ValueKind::List: {
            Json list = Json::array();
            for (size_t i = 0; i < type.size(value); ++i) {
                list.push_back(ToDocument(*type.element, type.at(const_cast<void*>(value), i)));
            }
            return list;
        }
        default:
            throw std::logic_error("unsupported kind of value");
    }
}

static void FromDocument(const ValueType& type, void* value, const Json& document);

static void FromDocument(const RecordType& type, void* record, const Json& document) {
    for (const RecordMember& member : type.members) {
        const auto found = document.find(std::string(member.name));
        if (found != document.end()) FromDocument(*member.type, member.In(record), *found);
    }
}

static void FromDocument(const ValueType& type, void* value, const Json& document) {
    switch (type.kind) {
        case ValueKind::Bool:
            document.get_to(*static_cast<bool*>(value));
            return;
        case ValueKind::Int32:
            document.get_to(*static_cast<int32_t*>(value));
            return;
        case ValueKind::Int64:
            document.get_to(*static_cast<int64_t*>(value));
            return;
        case ValueKind::Float:
            document.get_to(*static_cast<float*>(value));
            return;
        case ValueKind::Text:
            document.get_to(*static_cast<std::string*>(value));
            return;
        case ValueKind::Record:
            return FromDocument(type.record(), value, document);
        case ValueKind::Optional:
            type.clear(value);
            if (!document.is_null()) FromDocument(*type.element, type.append(value), document);
            return;
        case ValueKind::List:
            type.clear(value);
            for (const Json& element : document) FromDocument(*type.element, type.append(value), element);
            return;
        default:
            throw std::logic_error("unsupported kind of value");
    }
}

const Serializer Serializers[3] = {
    {"AJson", Engine::ToJson,
     [](const RecordType& type, void* record, const std::string& text) { Engine::AJson::Read(type, record, text); }},
    {"EngineJson", Engine::ToJson,
     [](const RecordType& type, void* record, const std::string& text) {
         if (const auto fault = Engine::OverwriteFromJson(type, record, text)) throw std::runtime_error(*fault);
     }},
    {"GeneralJson", [](const RecordType& type, const void* record) { return ToDocument(type, record).dump(); },
     [](const RecordType& type, void* record, const std::string& text) { FromDocument(type, record, Json::parse(text)); }},
};

}
