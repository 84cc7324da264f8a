#pragma once

#include <string>
#include <string_view>

#include "Engine/Records/RecordJson.h"

// Records as the game saves them. What was written is read back to the letter, and nothing is guessed: a value of another
// kind fails the whole text, while members may come in any order, and unknown ones are passed over, so that older and newer
// versions of the game read each other's saves.
namespace Engine::AJson {

// Every member is written, whatever its value; a value that is absent is null.
template <class T>
std::string Serialize(const T& record) {
    return ToJson(record);
}

// Reads the record at the start of `json` into a newly made `record`. Throws a JsonError that says what is wrong.
void Read(const RecordType& type, void* record, std::string_view json);

// A member that the text does not name is as in a new record. Null leaves an optional value absent and a list or text
// empty, makes a record anew, and is an error for numbers and for records that are always there. Null records in a list of
// records that cannot be absent are dropped.
template <class T>
T Deserialize(std::string_view json) {
    T record;
    Read(DescribeRecord<T>(), &record, json);
    return record;
}

}
