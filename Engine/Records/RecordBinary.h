#pragma once

#include <cstring>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>

#include "Engine/Records/Record.h"

// Records in the compact binary form: the number of members in one byte, then their values in order, little-endian and
// without names. An absent record is the byte 255.
namespace Engine {

class BinaryError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

std::string ToBinary(const RecordType& type, const void* record);

// Returns false if the bytes contain an absent record. Throws a BinaryError if they cannot be read.
bool ReadBinary(const RecordType& type, void* record, std::string_view bytes);

template <class T>
std::string ToBinary(const T& record) {
    return ToBinary(DescribeRecord<T>(), &record);
}
template <class T>
std::optional<T> FromBinary(std::string_view bytes) {
    std::optional<T> record(std::in_place);
    if (!ReadBinary(DescribeRecord<T>(), &*record, bytes)) record.reset();
    return record;
}

// The value of members that a record from an older version does not have: zero, or the default value.
enum class MissingMembers : uint8_t { Zero, Default };

// A record with its own binary format has a member function `void ReadBinary(BinaryReader&)`, which reads the whole
// record.
class BinaryReader {
public:
    explicit BinaryReader(std::string_view bytes) : m_rest(bytes) {}

    template <class Number>
        requires std::is_arithmetic_v<Number>
    Number Read() {
        Number value;
        std::memcpy(&value, Take(sizeof value).data(), sizeof value);
        return value;
    }
    std::string_view Take(size_t count);
    std::optional<std::string> ReadText();

    // Returns nothing for an absent list.
    std::optional<size_t> ReadCount();

    // Reads the first `count` members of a record.
    void ReadMembers(const RecordType& type, void* record, size_t count, MissingMembers missing = MissingMembers::Zero);

    // Returns false if the record is absent.
    bool ReadRecord(const RecordType& type, void* record);

private:
    void ReadValue(const ValueType& type, void* value);

    std::string_view m_rest;
};

}
