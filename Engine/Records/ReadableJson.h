#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Engine/Records/Record.h"

// Records that people write down and read, such as the configuration of an application.
namespace Engine {

// The JSON of a record with enumerations by their names, where they have any. It reads back like that of ToJson.
std::string ToReadableJson(const RecordType& type, const void* record);

// Names every value of a JSON text that a record of this type would pass over: members that it does not have, and values
// of another kind, such as "shop.packs[2].price cannot be "cheap"". Throws a JsonError if the text is no JSON object.
std::vector<std::string> FindMistakes(const RecordType& type, std::string_view json);

// The same for a record to which features have added members.
std::vector<std::string> FindMistakes(const RecordType& type, const void* record, std::string_view json);
template <class T>
std::vector<std::string> FindMistakes(const T& record, std::string_view json) {
    return FindMistakes(DescribeRecord<T>(), &record, json);
}

}
