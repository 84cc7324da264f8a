/*
 * Writes records as JSON, fills them from JSON and lists the parts of a text that do not suit a
 * record type, all by walking type descriptions. Each of the three jobs is a pair of functions
 * that call each other, one for the members of an object and one for a single value. The readers
 * share the current token of one JsonReader: a value function starts on the first token of its
 * value and ends on the last, so that the loop around it can call Next. Reading is lenient and
 * leaves a target unchanged if the value has the wrong type, while FindMistakes takes the same
 * path without changing the record and reports such values.
 */
#include "Engine/Records/RecordJson.h"

#include <algorithm>
#include <cmath>

#include "Engine/Json/JsonReader.h"
#include "Engine/Json/JsonWriter.h"
#include "Engine/Records/OtherMembers.h"
#include "Engine/Records/ReadableJson.h"
#include "Engine/Records/RecordValue.h"

namespace Engine {

namespace {

enum class Enumerations : uint8_t { AsNumbers, ByName };

void Write(JsonWriter& writer, const ValueType& type, const void* value, Enumerations enumerations);

void WriteMembers(JsonWriter& writer, const RecordType& type, const void* record, Enumerations enumerations) {
    // Members of the base go first and into the same object, not a nested one. The offset is
    // needed because the base's members find their values relative to the base part of the record.
    if (type.base) WriteMembers(writer, *type.base, static_cast<const std::byte*>(record) + type.baseOffset, enumerations);
    for (const RecordMember& member : type.members) {
        writer.Name(member.name);
        Write(writer, *member.type, member.In(record), enumerations);
    }
    // The members that ReadMembers handed over because the type does not describe them are written
    // last, while the object is still open.
    if (type.others) type.others(const_cast<void*>(record))->Write(writer);
}

// Returns an empty name if the type has no names or none matches the number. Write then falls back
// to the plain number, so an unnamed value is not lost.
std::string_view NameOf(const ValueType& type, const void* value) {
    if (type.names.empty()) return {};
    const auto number =
        VisitNumber(type.kind, const_cast<void*>(value), [](auto each) { return static_cast<int64_t>(each); });
    const auto found = std::ranges::find(type.names, number, &EnumName::value);
    return found == type.names.end() ? std::string_view() : found->name;
}

void Write(JsonWriter& writer, const ValueType& type, const void* value, Enumerations enumerations) {
    if (const auto name = enumerations == Enumerations::ByName ? NameOf(type, value) : ""; !name.empty()) {
        return writer.Text(name);
    }
    switch (type.kind) {
        case ValueKind::Text:
            return writer.Text(*static_cast<const std::string*>(value));
        case ValueKind::Record:
            writer.StartObject();
            WriteMembers(writer, type.record(), value, enumerations);
            return writer.EndObject();
        case ValueKind::Optional:
            if (type.size(value) == 0) return writer.Null();
            return Write(writer, *type.element, type.at(const_cast<void*>(value), 0), enumerations);
        case ValueKind::List:
            writer.StartArray();
            for (size_t i = 0, size = type.size(value); i < size; ++i) {
                Write(writer, *type.element, type.at(const_cast<void*>(value), i), enumerations);
            }
            return writer.EndArray();
        case ValueKind::BoolList:
            writer.StartArray();
            for (const bool flag : *static_cast<const std::vector<bool>*>(value)) writer.Bool(flag);
            return writer.EndArray();
        case ValueKind::Custom:
            // Keeps the output valid after the name has been written. Read accepts only a string
            // for this kind, so null leaves the value as it is.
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

// Starts on the opening brace and ends on the closing one. Members that the text does not mention
// keep their values, and if a name is repeated, the later value is applied over the earlier one.
void ReadMembers(JsonReader& reader, const RecordType& type, void* record) {
    while (reader.Next() == JsonToken::Name) {
        // This has to be a copy, since the reader moves on to the value before the name is used
        // for the other members.
        const std::string name = reader.Text();
        const RecordMember member = type.Find(name);
        reader.Next();
        if (member.type) {
            Read(reader, *member.type, member.In(record));
        } else if (const std::string_view json = reader.Skip(); type.others) {
            type.others(record)->Read(name, json);
        }
    }
    // A nested record gets this call when its own object ends, so before the record that contains
    // it.
    if (type.afterLoad) type.afterLoad(record);
}

void ReadNumber(JsonReader& reader, const ValueType& type, void* value) {
    if (!type.names.empty() && reader.Token() == JsonToken::String) {
        const std::string text(reader.Text());
        // If the text is not one of the names, it is tried again with a type that has only the
        // kind, and so without names.
        if (!SetFromText(type, text, value)) SetFromText({.kind = type.kind}, text, value);
    }
    if (type.kind == ValueKind::Bool || reader.Token() != JsonToken::Number) return;
    VisitNumber(type.kind, value, [&]<class T>(T& target) {
        try {
            // Whole numbers are not read through a double, which is exact only up to 2^53:
            // 9007199254740993 would become 9007199254740992.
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
                // Converting a double that is out of range to an integer is undefined, so it is
                // checked first. For uint8_t the range is 0 up to but not including 256: 255.9
                // becomes 255, while 256.0 is ignored. For int64_t the maximum already rounds up
                // to 2^63, and adding 1.0 does not change it, so the comparison has to be "less
                // than".
                constexpr auto tooHigh = static_cast<double>(std::numeric_limits<T>::max()) + 1.0;
                const double number = reader.Double();
                if (number >= lowest && number < tooHigh) target = static_cast<T>(number);
            }
        } catch (const JsonError&) {  // out of range: the value is not changed
        }
    });
}

// Looks only at the sort of token, not its content. Read asks this before it appends a value to an
// absent optional, because afterwards the optional would be present even if nothing could be read.
bool HasTokenOf(const ValueType& type, JsonToken token) {
    switch (type.kind) {
        case ValueKind::Record:
            return token == JsonToken::StartObject;
        case ValueKind::List:
        case ValueKind::BoolList:
            return token == JsonToken::StartArray;
        case ValueKind::Text:
        case ValueKind::Custom:
            return token == JsonToken::String;
        case ValueKind::Bool:
            return token == JsonToken::Bool;
        default:
            return token == JsonToken::Number || (token == JsonToken::String && !type.names.empty());
    }
}

void Read(JsonReader& reader, const ValueType& type, void* value) {
    const JsonToken token = reader.Token();
    switch (type.kind) {
        case ValueKind::Record:
            // Returns without the Skip at the end, since ReadMembers has already consumed the
            // object. A break leads to that Skip, which steps over the value.
            if (token == JsonToken::StartObject) return ReadMembers(reader, type.record(), value);
            break;
        case ValueKind::Optional:
            if (token == JsonToken::Null) return type.clear(value);
            // An absent optional value stays absent if the text has a value of the wrong type.
            if (type.size(value) == 0 && !HasTokenOf(*type.element, token)) break;
            // A present value is updated in place, so a record in it keeps the members that the
            // text leaves out.
            return Read(reader, *type.element, type.size(value) ? type.at(value, 0) : type.append(value));
        case ValueKind::List:
            if (token != JsonToken::StartArray) break;
            // The text replaces the list and does not add to it. This comes after the check of the
            // token, so a value of another type leaves the old elements in place.
            type.clear(value);
            while (reader.Next() != JsonToken::EndArray) Read(reader, *type.element, type.append(value));
            return;
        case ValueKind::BoolList:
            if (token != JsonToken::StartArray) break;
            static_cast<std::vector<bool>*>(value)->clear();
            while (reader.Next() != JsonToken::EndArray) {
                // An element that is not a bool counts as false and keeps its position: [true, 1,
                // true] gives true, false, true.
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
            if (token == JsonToken::String) SetFromText(type, reader.Text(), value);
            break;
        default:
            ReadNumber(reader, type, value);
    }
    // Steps over the whole value whether or not it was used. Without this, the contents of an
    // unsuitable array or object would be taken for the members that follow.
    reader.Skip();
}

std::string Write(const RecordType& type, const void* record, Enumerations enumerations) {
    JsonWriter writer;
    writer.StartObject();
    WriteMembers(writer, type, record, enumerations);
    writer.EndObject();
    return writer.Take();
}

bool Fits(const JsonReader& reader, const ValueType& type) {
    switch (type.kind) {
        case ValueKind::Text:
        case ValueKind::Custom:
            return reader.Token() == JsonToken::String;
        case ValueKind::Bool:
            return reader.Token() == JsonToken::Bool;
        case ValueKind::Record:
        case ValueKind::List:
            // FindMistakes enters records and lists with the right opening token itself, so one
            // that gets here has the wrong token.
            return false;
        default: {
            // SetFromText needs a target, and this one is wide enough for any integer kind. The
            // record itself is not touched.
            int64_t number = 0;
            return reader.Token() == JsonToken::String ? !type.names.empty() && SetFromText(type, reader.Text(), &number)
                                                       : reader.Token() == JsonToken::Number;
        }
    }
}

std::string CannotBe(const std::string& place, std::string_view value) {
    // Keeps a large array or object from filling the message.
    constexpr size_t longest = 80;
    return place + " cannot be " + std::string(value.substr(0, longest));
}

void FindMistakes(JsonReader& reader, const ValueType& type, const std::string& place, std::vector<std::string>& mistakes);

// The place is the path to the current object and is empty only at the top. For the member "size"
// in the place "items[2]", the name becomes "items[2].size". Nested objects are checked without
// other members, because those come from an actual record and only the outermost one is passed in.
void FindMistakes(JsonReader& reader, const RecordType& type, const OtherMembers* others, const std::string& place,
                  std::vector<std::string>& mistakes) {
    while (reader.Next() == JsonToken::Name) {
        const std::string member(reader.Text());
        const std::string name = (place.empty() ? "" : place + ".") + member;
        const ValueType* value = type.Find(member).type;
        const RecordType* other = others ? others->TypeOf(member) : nullptr;
        reader.Next();
        // The type can refuse a string by its content, before its kind is looked at. A string that
        // it accepts still has to suit the kind of the member.
        if (value && reader.Token() == JsonToken::String && type.canParse && !type.canParse(member, reader.Text())) {
            mistakes.push_back(CannotBe(name, reader.Skip()));
        } else if (value) {
            FindMistakes(reader, *value, name, mistakes);
        } else if (other && reader.Token() == JsonToken::StartObject) {
            FindMistakes(reader, *other, nullptr, name, mistakes);
        } else if (other) {
            mistakes.push_back(CannotBe(name, reader.Skip()));
        } else {
            mistakes.push_back(name + " is unknown");
            reader.Skip();
        }
    }
}

void FindMistakes(JsonReader& reader, const ValueType& type, const std::string& place, std::vector<std::string>& mistakes) {
    const JsonToken token = reader.Token();
    const bool isList = type.kind == ValueKind::List || type.kind == ValueKind::BoolList;
    if (type.kind == ValueKind::Record && token == JsonToken::StartObject) {
        FindMistakes(reader, type.record(), nullptr, place, mistakes);
    } else if (isList && token == JsonToken::StartArray) {
        // A BoolList may have no element type, so its elements are checked as plain bools.
        const ValueType& element = type.element ? *type.element : ValueTypeOf<bool>;
        for (int i = 0; reader.Next() != JsonToken::EndArray; ++i) {
            FindMistakes(reader, element, place + "[" + std::to_string(i) + "]", mistakes);
        }
    } else if (type.kind == ValueKind::Optional && token != JsonToken::Null) {
        FindMistakes(reader, *type.element, place, mistakes);
    } else {
        // This has to come before Skip, which moves the reader past the token that Fits looks at.
        // An optional gets here only with null, which it accepts.
        const bool isUnderstood = type.kind == ValueKind::Optional || Fits(reader, type);
        const std::string_view text = reader.Skip();
        if (!isUnderstood) mistakes.push_back(CannotBe(place, text));
    }
}

}

std::string ToJson(const RecordType& type, const void* record) { return Write(type, record, Enumerations::AsNumbers); }

std::string ToReadableJson(const RecordType& type, const void* record) { return Write(type, record, Enumerations::ByName); }

std::vector<std::string> FindMistakes(const RecordType& type, std::string_view json) {
    // Without a record there are no other members to ask, so each name that the type does not
    // describe is reported as unknown.
    return FindMistakes(type, nullptr, json);
}

std::vector<std::string> FindMistakes(const RecordType& type, const void* record, std::string_view json) {
    JsonReader reader(json);
    std::vector<std::string> mistakes;
    // Errors in the JSON itself do not go into the list. Nothing here catches them, so they reach
    // the caller.
    if (reader.Next() != JsonToken::StartObject) reader.Fail("expected an object");
    const OtherMembers* others = record && type.others ? type.others(const_cast<void*>(record)) : nullptr;
    FindMistakes(reader, type, others, "", mistakes);
    return mistakes;
}

std::optional<std::string> OverwriteFromJson(const RecordType& type, void* record, std::string_view json) {
    try {
        // Checks the whole text before the first change. Otherwise an error near the end would
        // leave the record with only the members before it overwritten.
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
