#include "Engine/Records/RecordJson.h"

#include <cmath>

#include "Engine/Json/JsonReader.h"
#include "Engine/Json/JsonWriter.h"
#include "Engine/Records/RecordValue.h"

namespace Engine {

namespace {

void Write(JsonWriter& writer, const ValueType& type, const void* value);

void WriteMembers(JsonWriter& writer, const RecordType& type, const void* record) {
    if (type.base) WriteMembers(writer, *type.base, static_cast<const std::byte*>(record) + type.baseOffset);
    for (const RecordMember& member : type.members) {
        writer.Name(member.name);
        Write(writer, *member.type, member.In(record));
    }
}

void Write(JsonWriter& writer, const ValueType& type, const void* value) {
    switch (type.kind) {
        case ValueKind::Text:
            return writer.Text(*static_cast<const std::string*>(value));
        case ValueKind::Record:
            writer.StartObject();
            WriteMembers(writer, type.record(), value);
            return writer.EndObject();
        case ValueKind::Optional:
            if (type.size(value) == 0) return writer.Null();
            return Write(writer, *type.element, type.at(const_cast<void*>(value), 0));
        case ValueKind::List:
            writer.StartArray();
            for (size_t i = 0, size = type.size(value); i < size; ++i) {
                Write(writer, *type.element, type.at(const_cast<void*>(value), i));
            }
            return writer.EndArray();
        case ValueKind::BoolList:
            writer.StartArray();
            for (const bool flag : *static_cast<const std::vector<bool>*>(value)) writer.Bool(flag);
            return writer.EndArray();
        case ValueKind::Custom:
            return writer.Null();
        default:
            VisitNumber(type.kind, const_cast<void*>(value), [&]<class T>(const T& number) {
                if constexpr (std::is_same_v<T, bool>) {
                    writer.Bool(number);
                } else if constexpr (std::is_same_v<T, float>) {
                    writer.Float(number);
                } else if constexpr (std::is_same_v<T, double>) {
                    writer.Double(number);
                } else {
                    writer.Int(number);
                }
            });
    }
}

void Read(JsonReader& reader, const ValueType& type, void* value);

void ReadMembers(JsonReader& reader, const RecordType& type, void* record) {
    while (reader.Next() == JsonToken::Name) {
        const RecordMember member = type.Find(reader.Text());
        reader.Next();
        if (member.type) {
            Read(reader, *member.type, member.In(record));
        } else {
            reader.Skip();
        }
    }
    if (type.afterLoad) type.afterLoad(record);
}

void ReadNumber(JsonReader& reader, const ValueType& type, void* value) {
    if (!type.names.empty() && reader.Token() == JsonToken::String) {
        const std::string text(reader.Text());
        if (!SetFromText(type, text, value)) SetFromText({.kind = type.kind}, text, value);
    }
    if (type.kind == ValueKind::Bool || reader.Token() != JsonToken::Number) return;
    VisitNumber(type.kind, value, [&]<class T>(T& target) {
        try {
            const bool isWhole = reader.Raw().find_first_of(".eE") == std::string_view::npos;
            if constexpr (std::is_same_v<T, bool>) {
            } else if constexpr (std::is_same_v<T, float>) {
                target = reader.Float();
            } else if constexpr (std::is_same_v<T, double>) {
                target = reader.Double();
            } else if (isWhole) {
                target = reader.Int<T>();
            } else {
                constexpr auto lowest = static_cast<double>(std::numeric_limits<T>::min());
                constexpr auto highest = static_cast<double>(std::numeric_limits<T>::max());
                const double number = reader.Double();
                if (number >= lowest && number < highest) target = static_cast<T>(number);
            }
        } catch (const JsonError&) {  // out of range: the value stays
        }
    });
}

void Read(JsonReader& reader, const ValueType& type, void* value) {
    const JsonToken token = reader.Token();
    switch (type.kind) {
        case ValueKind::Record:
            if (token == JsonToken::StartObject) return ReadMembers(reader, type.record(), value);
            break;
        case ValueKind::Optional:
            if (token == JsonToken::Null) return type.clear(value);
            return Read(reader, *type.element, type.size(value) ? type.at(value, 0) : type.append(value));
        case ValueKind::List:
            if (token != JsonToken::StartArray) break;
            type.clear(value);
            while (reader.Next() != JsonToken::EndArray) Read(reader, *type.element, type.append(value));
            return;
        case ValueKind::BoolList:
            if (token != JsonToken::StartArray) break;
            static_cast<std::vector<bool>*>(value)->clear();
            while (reader.Next() != JsonToken::EndArray) {
                const bool flag = reader.Token() == JsonToken::Bool && reader.Bool();
                reader.Skip();
                static_cast<std::vector<bool>*>(value)->push_back(flag);
            }
            return;
        case ValueKind::Text:
            if (token == JsonToken::String) *static_cast<std::string*>(value) = reader.Text();
            break;
        case ValueKind::Bool:
            if (token == JsonToken::Bool) *static_cast<bool*>(value) = reader.Bool();
            break;
        case ValueKind::Custom:
            break;
        default:
            ReadNumber(reader, type, value);
    }
    reader.Skip();
}

}

std::string ToJson(const RecordType& type, const void* record) {
    JsonWriter writer;
    writer.StartObject();
    WriteMembers(writer, type, record);
    writer.EndObject();
    return writer.Take();
}

std::optional<std::string> OverwriteFromJson(const RecordType& type, void* record, std::string_view json) {
    try {
        JsonReader::Validate(json);
        JsonReader reader(json);
        if (reader.Next() != JsonToken::StartObject) reader.Fail("expected an object");
        ReadMembers(reader, type, record);
        return std::nullopt;
    } catch (const JsonError& error) {
        return error.what();
    }
}

}
