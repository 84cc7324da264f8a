#pragma once

#include <string>
#include <string_view>

#include "Engine/Records/RecordJson.h"

// The JSON format of saved records. If one value has the wrong type, reading the whole text fails. Unknown members are
// kept if the record has a member `others` (see OtherMembers), otherwise skipped, so that older and newer versions of
// the game can read each other's saves.
namespace Engine::AJson {

template <class T>
std::string Serialize(const T& record) {
    return ToJson(record);
}

// Reads the record at the start of `json` into `record`, which must be newly created. Throws a JsonError that describes
// the problem.
void Read(const RecordType& type, void* record, std::string_view json);

// Members that are missing in the text keep their default values. Null empties an optional value, list or text, and
// sets a record to its default values. Null elements in a list of records are skipped. Null is an error for a number
// and for a value record (see VALUE_RECORD), also as an element of a list.
template <class T>
T Deserialize(std::string_view json) {
    T record;
    Read(DescribeRecord<T>(), &record, json);
    return record;
}

}
