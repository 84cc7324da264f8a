#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Engine/Records/Record.h"

// What the formats share when they walk a record: single values of whatever width, and values given as text.
namespace Engine {

// Calls `function` with the integer, float or boolean at `value` as what it is, and with a time as its stored number.
template <class Function>
decltype(auto) VisitNumber(ValueKind kind, void* value, Function&& function) {
    switch (kind) {
        case ValueKind::Bool:
            return function(*static_cast<bool*>(value));
        case ValueKind::Int8:
            return function(*static_cast<int8_t*>(value));
        case ValueKind::UInt8:
            return function(*static_cast<uint8_t*>(value));
        case ValueKind::Int16:
            return function(*static_cast<int16_t*>(value));
        case ValueKind::UInt16:
            return function(*static_cast<uint16_t*>(value));
        case ValueKind::Int32:
            return function(*static_cast<int32_t*>(value));
        case ValueKind::UInt32:
            return function(*static_cast<uint32_t*>(value));
        case ValueKind::Int64:
            return function(*static_cast<int64_t*>(value));
        case ValueKind::UInt64:
            return function(*static_cast<uint64_t*>(value));
        case ValueKind::Time:
            return function(*static_cast<int64_t*>(value));
        case ValueKind::Float:
            return function(*static_cast<float*>(value));
        default:
            return function(*static_cast<double*>(value));
    }
}

// Sets a value from a text as a person writes it: "3", "0.5", "true", an enumeration by one of its names, a list with
// commas between. False when the text does not fit; a single value is then as it was.
bool SetFromText(const ValueType& type, std::string_view text, void* value);

// Sets every number that is infinite or none at all to 0, at any depth: no file can hold it. Gives the places.
std::vector<std::string> ReplaceNonFinite(const RecordType& type, void* record);

}
