#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Engine/Records/Record.h"

namespace Engine {

// Calls `function` with a reference to the number or boolean at `value`, in its own type. A time is passed as its
// stored number.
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

// Sets a value from a text: "3", "0.5", "true", the name of an enumeration value, or a list separated by commas.
// Returns false if the text is not valid. A single value then keeps its old value; a list may be incomplete.
bool SetFromText(const ValueType& type, std::string_view text, void* value);

// Sets every number that is infinite or NaN to 0, at any depth, because JSON cannot store it. Returns the names of the
// changed members.
std::vector<std::string> ReplaceNonFinite(const RecordType& type, void* record);

}
