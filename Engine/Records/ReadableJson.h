#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Engine/Records/Record.h"

// JSON for records that people read and edit, such as the configuration of an application.
namespace Engine {

// Like ToJson, but writes enumeration values by name if they have one. FromJson reads names as well as numbers.
std::string ToReadableJson(const RecordType& type, const void* record);

// Finds the members of a JSON text that a record of this type would ignore, because they are unknown or have the wrong
// type. Returns a message for each, such as `shop.packs[2].price cannot be "cheap"`. Throws a JsonError if the text is
// not a JSON object.
std::vector<std::string> FindMistakes(const RecordType& type, std::string_view json);

// Also accepts the members that features have added to `record`.
std::vector<std::string> FindMistakes(const RecordType& type, const void* record, std::string_view json);
template <class T>
std::vector<std::string> FindMistakes(const T& record, std::string_view json) {
    return FindMistakes(DescribeRecord<T>(), &record, json);
}

}
