#include "Engine/Records/AJson.h"

#include "Engine/Json/JsonReader.h"
#include "Engine/Records/OtherMembers.h"
#include "Engine/Records/RecordValue.h"

namespace Engine::AJson {

namespace {

[[noreturn]] void Fail(std::string_view what, std::string_view name) {
    throw JsonError(std::string(what) + std::string(name) + ".");
}

void Read(JsonReader& reader, std::string_view name, const ValueType& type, void* value);

void ReadRecord(JsonReader& reader, const RecordType& type, void* record) {
    if (reader.Token() != JsonToken::StartObject) Fail("Expected StartObject for global::", type.name);
    while (reader.Next() == JsonToken::Name) {
        // Member names never contain escape sequences, so the name is compared without decoding it.
        const RecordMember member = type.Find(reader.Raw());
        if (member.type) {
            reader.Next();
            Read(reader, member.name, *member.type, member.In(record));
        } else {
            const std::string name = reader.Text();
            const std::string_view json = reader.Skip();
            if (type.others) type.others(record)->Read(name, json);
        }
    }
    if (type.afterLoad) type.afterLoad(record);
}

void ReadList(JsonReader& reader, std::string_view name, const ValueType& type, void* list) {
    const ValueType& element = *type.element;
    const bool dropsNull = element.kind == ValueKind::Record && !element.record().isValue;
    type.clear(list);
    while (reader.Next() != JsonToken::EndArray) {
        if (dropsNull && reader.Token() == JsonToken::Null) continue;
        if (element.kind == ValueKind::Record && reader.Token() == JsonToken::Null) {
            Fail("Cannot read null into value-type element global::", element.record().name);
        }
        void* place = type.append(list);
        if (element.kind == ValueKind::Record) {
            ReadRecord(reader, element.record(), place);
        } else {
            Read(reader, name, element, place);
        }
    }
}

void Read(JsonReader& reader, std::string_view name, const ValueType& type, void* value) {
    const bool isNull = reader.Token() == JsonToken::Null;
    switch (type.kind) {
        case ValueKind::Record: {
            const RecordType& record = type.record();
            if (isNull && record.isValue) {
                Fail("Cannot assign null to value-type field " + std::string(name) + " of global::", record.name);
            }
            record.reset(value);
            return isNull ? void() : ReadRecord(reader, record, value);
        }
        case ValueKind::Optional:
            type.clear(value);
            return isNull ? void() : Read(reader, name, *type.element, type.append(value));
        case ValueKind::List:
            if (isNull) return type.clear(value);
            if (reader.Token() != JsonToken::StartArray) Fail("Expected StartArray for ", name);
            return ReadList(reader, name, type, value);
        case ValueKind::BoolList: {
            auto& list = *static_cast<std::vector<bool>*>(value);
            list.clear();
            if (isNull) return;
            if (reader.Token() != JsonToken::StartArray) Fail("Expected StartArray for ", name);
            while (reader.Next() != JsonToken::EndArray) list.push_back(reader.Bool());
            return;
        }
        case ValueKind::Text: {
            auto& text = *static_cast<std::string*>(value);
            return isNull ? text.clear() : void(text = reader.Text());
        }
        case ValueKind::Custom:
            reader.Skip();
            return;
        default:
            VisitNumber(type.kind, value, [&]<class T>(T& number) {
                if constexpr (std::is_same_v<T, bool>) {
                    number = reader.Bool();
                } else if constexpr (std::is_same_v<T, float>) {
                    number = reader.Float();
                } else if constexpr (std::is_same_v<T, double>) {
                    number = reader.Double();
                } else {
                    number = reader.Int<T>();
                }
            });
    }
}

}

void Read(const RecordType& type, void* record, std::string_view json) {
    JsonReader reader(json);
    reader.Next();
    ReadRecord(reader, type, record);
}

}
