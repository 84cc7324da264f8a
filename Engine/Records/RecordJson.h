#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "Engine/Records/Record.h"

// JSON for configurations and for messages to and from servers. Saved records use the stricter format in AJson.h.
namespace Engine {

// Enumerations are written as numbers, absent optional values as null.
std::string ToJson(const RecordType& type, const void* record);

// Nested records are merged, lists are replaced. Members that are missing in the text, or have another type there, keep
// their values. If the text is not a JSON object, returns an error message and changes nothing.
std::optional<std::string> OverwriteFromJson(const RecordType& type, void* record, std::string_view json);

template <class T>
std::string ToJson(const T& record) {
    return ToJson(DescribeRecord<T>(), &record);
}

template <class T>
std::optional<std::string> OverwriteFromJson(T& record, std::string_view json) {
    return OverwriteFromJson(DescribeRecord<T>(), &record, json);
}

template <class T>
std::optional<T> FromJson(std::string_view json) {
    std::optional<T> record(std::in_place);
    if (OverwriteFromJson(*record, json)) record.reset();
    return record;
}

}
