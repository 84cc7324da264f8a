#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "Engine/Records/Record.h"

// Records as JSON objects, in the forgiving way of configuration and of what servers send: members may be missing, in
// any order, or unknown. (Saved records have a stricter form of their own.)
namespace Engine {

// Every member in order, those of the base record first. Enumerations are numbers; an absent optional value is null.
std::string ToJson(const RecordType& type, const void* record);

// Lays a text over a record that may be in use: what is present replaces what was there, nested records member by
// member, lists whole; what is absent stays, and so does a member whose value in the text is of another kind. Gives what
// is wrong with the text if it is no JSON object; the record is then untouched.
std::optional<std::string> OverwriteFromJson(const RecordType& type, void* record, std::string_view json);

template <class T>
std::string ToJson(const T& record) {
    return ToJson(DescribeRecord<T>(), &record);
}

template <class T>
std::optional<std::string> OverwriteFromJson(T& record, std::string_view json) {
    return OverwriteFromJson(DescribeRecord<T>(), &record, json);
}

// A new record from a text, or none if it is no JSON object.
template <class T>
std::optional<T> FromJson(std::string_view json) {
    std::optional<T> record(std::in_place);
    if (OverwriteFromJson(*record, json)) record.reset();
    return record;
}

}
