/*
 * Converts recordings to JSON and back. Steps go through the record serializer, while events are
 * written by hand, because the JSON form of a parameter depends on its type name. Reading uses one
 * JsonReader that nested callbacks move forward: ReadObject and ReadList put it on the first token
 * of a value, and the callback has to consume exactly that value. In memory a parameter is text
 * plus type name, whatever its form in the file.
 */
#include "Game/Testers/EndToEnd/Recording.h"

#include "Engine/Json/JsonReader.h"
#include "Engine/Json/JsonWriter.h"
#include "Engine/Records/RecordJson.h"

namespace Game::Testers::EndToEnd {

using Engine::JsonReader;
using Engine::JsonToken;
using Engine::JsonWriter;

RECORD_MEMBERS(RecordingEntry, "Velmora.EndToEnd.Record.RecordingEntry", id, elementUniqueId, msFromPrevious, actionType,
               payload)

// ---- Values

static constexpr const char* TextType = "System.String";
static constexpr const char* BoolType = "System.Boolean";

// Type names in files, in the order of the types in EventValue.
static constexpr const char* TypeNames[] = {"",
                                            TextType,
                                            BoolType,
                                            "System.Int32",
                                            "System.Int64",
                                            "System.Single",
                                            "System.Double",
                                            "System.Decimal",
                                            "System.SByte",
                                            "System.Byte",
                                            "System.Int16",
                                            "System.UInt16",
                                            "System.UInt32",
                                            "System.UInt64"};
// The index of the variant picks the name, so a type added to EventValue without a name here stops
// the build. Only the count is checked; the order must be kept by hand.
static_assert(std::size(TypeNames) == std::variant_size_v<Velmora::Analytics::EventValue::variant>);

AnalyticsParams ConvertToAnalyticsParams(const Velmora::Analytics::EventValues& values) {
    AnalyticsParams parameters;
    for (const auto& [name, value] : values) {
        // An Int32 of 5 has index 3 and becomes the text "5" with "System.Int32". Index 0 gives an
        // empty type name, which is written to the file as a null value.
        parameters.emplace_back(name, AnalyticsParam{value.ToText(), TypeNames[value.index()]});
    }
    return parameters;
}

// Returns null if the name is absent, and the first match if it occurs twice. The pointer leads
// into `parameters` and is valid only until that list changes or ends.
const AnalyticsParam* Find(const AnalyticsParams& parameters, std::string_view name) {
    const auto found = std::ranges::find(parameters, name, &AnalyticsParams::value_type::first);
    return found == parameters.end() ? nullptr : &found->second;
}

// ---- The file

static void Write(JsonWriter& writer, const AnalyticsParam& value) {
    // Looks at the characters only: "-1.5E+3" counts as a number, while "NaN" does not and is
    // later written in quotes. Empty text has to be excluded separately, because the search finds
    // no wrong character in it.
    const bool isNumber = !value.text.empty() && value.text.find_first_not_of("0123456789.-+eE") == std::string::npos;
    writer.StartObject();
    writer.Name("param");
    if (value.runtimeTypeName.empty()) {
        writer.Null();
    } else if (value.runtimeTypeName == BoolType) {
        // "True" is the spelling that ReadText gives to a true value, so the two must agree. Other
        // text becomes false.
        writer.Bool(value.text == "True");
    } else if (value.runtimeTypeName != TextType && isNumber) {
        // The digits are written as they stand, without a conversion to double that could round a
        // large Int64. The text "5" with type System.String does not get here and keeps its
        // quotes.
        writer.Json(value.text);
    } else {
        writer.Text(value.text);
    }
    writer.Name("runtimeTypeName");
    writer.Text(value.runtimeTypeName);
    writer.EndObject();
}

static void Write(JsonWriter& writer, const AnalyticsEntry& event) {
    writer.StartObject();
    writer.Name("eventName");
    writer.Text(event.eventName);
    writer.Name("parameters");
    // Absent parameters become null and an empty list becomes an empty object. ReadEvent restores
    // the difference, and the event validator treats the two cases differently.
    if (event.parameters) {
        writer.StartObject();
        for (const auto& [name, value] : *event.parameters) {
            writer.Name(name);
            Write(writer, value);
        }
        writer.EndObject();
    } else {
        writer.Null();
    }
    writer.Name("AnalyticsType");
    // Stored as a number that ReadEvent casts back, so changing the values of the enumeration
    // changes the meaning of existing files.
    writer.Int(static_cast<int32_t>(event.analyticsType));
    writer.EndObject();
}

std::string Recording::ToJson() const {
    JsonWriter writer;
    writer.StartObject();
    writer.Name("entries");
    writer.StartArray();
    for (const RecordingEntry& entry : entries) writer.Json(Engine::ToJson(entry));
    writer.EndArray();
    writer.Name("analyticsEntryBatches");
    writer.StartArray();
    for (const AnalyticsEntryBatch& batch : analyticsEntryBatches) {
        writer.StartObject();
        writer.Name("startPoint");
        writer.Text(batch.startPoint);
        writer.Name("analyticsEntries");
        writer.StartArray();
        for (const AnalyticsEntry& event : batch.analyticsEntries) Write(writer, event);
        writer.EndArray();
        writer.EndObject();
    }
    writer.EndArray();
    writer.EndObject();
    return writer.Take();
}

// `read` must read or skip the member's whole value.
template <class Function>
static void ReadObject(JsonReader& reader, Function read) {
    // The reader must already stand on the first token of the value, which is why FromJson calls
    // Next once before its first ReadObject.
    if (reader.Token() != JsonToken::StartObject) reader.Fail("an object was expected");
    // The loop ends at the first token that is not a name. If `read` left part of a value behind,
    // the object would seem to end too early.
    while (reader.Next() == JsonToken::Name) {
        const std::string name = reader.Text();
        reader.Next();
        read(name);
    }
}

template <class Function>
static void ReadList(JsonReader& reader, Function read) {
    // The loop condition has already moved to the first token of the element, so `read` must not
    // call Next before using it. For an empty list it is not called at all.
    if (reader.Token() != JsonToken::StartArray) reader.Fail("a list was expected");
    while (reader.Next() != JsonToken::EndArray) read();
}

static std::string ReadText(const JsonReader& reader) {
    switch (reader.Token()) {
        case JsonToken::String:
            return reader.Text();
        case JsonToken::Number:
            // The raw text keeps the spelling of the number, so 1.50 stays "1.50". This matters
            // because the validator compares values as text.
            return std::string(reader.Raw());
        case JsonToken::Bool:
            return reader.Bool() ? "True" : "False";
        case JsonToken::Null:
            return {};
        default:
            // Fail throws, so this branch needs no return value.
            reader.Fail("a text, a number or a truth value was expected");
    }
}

static AnalyticsEntry ReadEvent(JsonReader& reader) {
    AnalyticsEntry event;
    ReadObject(reader, [&](const std::string& member) {
        if (member == "eventName") {
            event.eventName = reader.Text();
        } else if (member == "AnalyticsType") {
            event.analyticsType = static_cast<AnalyticsType>(reader.Int<int32_t>());
        } else if (member == "parameters" && reader.Token() != JsonToken::Null) {
            // Created before its members are read, so that an empty object gives an empty list.
            // With null the condition above is false, the value is skipped and the parameters stay
            // absent.
            event.parameters.emplace();
            ReadObject(reader, [&](const std::string& name) {
                // The reference holds while the parts of this parameter are read, since the next
                // emplace_back comes only after they are done.
                AnalyticsParam& value = event.parameters->emplace_back(name, AnalyticsParam()).second;
                ReadObject(reader, [&](const std::string& part) {
                    if (part == "param") {
                        value.text = ReadText(reader);
                    } else if (part == "runtimeTypeName") {
                        value.runtimeTypeName = ReadText(reader);
                    } else {
                        reader.Skip();
                    }
                });
            });
        } else {
            reader.Skip();
        }
    });
    return event;
}

Recording Recording::FromJson(std::string_view json) {
    Recording recording;
    JsonReader reader(json);
    reader.Next();
    ReadObject(reader, [&](const std::string& member) {
        if (member == "entries") {
            ReadList(reader, [&] {
                // The step is added with its default values and then overwritten from its own
                // piece of JSON, which Skip returns while moving past it. A step without
                // msFromPrevious thus keeps 0.
                recording.entries.emplace_back();
                if (const auto fault = Engine::OverwriteFromJson(recording.entries.back(), reader.Skip()))
                    reader.Fail(*fault);
            });
        } else if (member == "analyticsEntryBatches") {
            ReadList(reader, [&] {
                AnalyticsEntryBatch& batch = recording.analyticsEntryBatches.emplace_back();
                ReadObject(reader, [&](const std::string& part) {
                    if (part == "startPoint") {
                        batch.startPoint = reader.Text();
                    } else if (part == "analyticsEntries") {
                        ReadList(reader, [&] { batch.analyticsEntries.push_back(ReadEvent(reader)); });
                    } else {
                        reader.Skip();
                    }
                });
            });
        } else {
            reader.Skip();
        }
    });
    return recording;
}

}
