/*
 * Converts records to compact bytes and back by walking their type descriptions at run time.
 * AppendRecord and AppendValue call each other for nested records and append to one string.
 * Reading mirrors this: ReadRecord takes the count byte, ReadMembers goes through the members in
 * order and ReadValue decodes each one, all consuming the front of m_rest. Values carry no type
 * tags, so the two switches have to agree on the form of each kind. A smaller count means that the
 * last members are missing, so new members can only go at the end of a type.
 */
#include "Engine/Records/RecordBinary.h"

#include <bit>
#include <cassert>

#include "Engine/Json/Utf8.h"
#include "Engine/Records/RecordValue.h"
#include "Engine/Records/StoredTime.h"

namespace Engine {

// Append and BinaryReader::Read copy numbers as they lie in memory, so the bytes have the right
// order only on a little-endian machine.
static_assert(std::endian::native == std::endian::little);

namespace {

// Stands where the member count would be, which limits a record to 254 members.
constexpr uint8_t NoRecord = 255;
constexpr int32_t Absent = -1;

template <class Number>
void Append(std::string& bytes, Number value) {
    bytes.append(reinterpret_cast<const char*>(&value), sizeof value);
}

void AppendText(std::string& bytes, std::string_view text) {
    // Empty text needs its own form, because ~0 is -1, which means absent. Other text starts with
    // its inverted byte count: "é" gives ~2 = -3, then 1 for its length in UTF-16, then its two
    // bytes.
    if (text.empty()) return Append(bytes, int32_t{0});
    Append(bytes, ~static_cast<int32_t>(text.size()));
    Append(bytes, static_cast<int32_t>(Utf8::Utf16Length(text)));
    bytes += text;
}

void AppendRecord(std::string& bytes, const RecordType& type, const void* record);

void AppendValue(std::string& bytes, const ValueType& type, const void* value) {
    switch (type.kind) {
        case ValueKind::Text:
            return AppendText(bytes, *static_cast<const std::string*>(value));
        case ValueKind::Record:
            return AppendRecord(bytes, type.record(), value);
        case ValueKind::Optional:
            // A present value has no marker in front of it. Absence is written in place of the
            // value, as the byte 255 for a record and as a 32-bit -1 for the other kinds.
            if (type.size(value) > 0) return AppendValue(bytes, *type.element, type.at(const_cast<void*>(value), 0));
            if (type.element->kind == ValueKind::Record) return Append(bytes, NoRecord);
            return Append(bytes, Absent);
        case ValueKind::List:
            Append(bytes, static_cast<int32_t>(type.size(value)));
            for (size_t i = 0, size = type.size(value); i < size; ++i) {
                AppendValue(bytes, *type.element, type.at(const_cast<void*>(value), i));
            }
            return;
        case ValueKind::BoolList: {
            const auto& flags = *static_cast<const std::vector<bool>*>(value);
            Append(bytes, static_cast<int32_t>(flags.size()));
            // A vector<bool> packs its elements into bits that have no address, so they cannot go
            // through type.at as list elements do. Each flag takes one byte.
            for (const bool flag : flags) Append(bytes, flag);
            return;
        }
        case ValueKind::Time:
            return Append(bytes, static_cast<const StoredTime*>(value)->Compact());
        case ValueKind::Custom:
            assert(!"a Custom value has no binary form");
            return;
        default:
            VisitNumber(type.kind, const_cast<void*>(value), [&](const auto& number) { Append(bytes, number); });
    }
}

void AppendRecord(std::string& bytes, const RecordType& type, const void* record) {
    assert(!type.base && type.members.size() < NoRecord);
    Append(bytes, static_cast<uint8_t>(type.members.size()));
    for (const RecordMember& member : type.members) AppendValue(bytes, *member.type, member.In(record));
}

// Gives a member that older data lacks its zero value, in place of the default that the reset in
// ReadRecord may have set. A nested record gets the state of its own reset instead.
void SetZero(const ValueType& type, void* value) {
    switch (type.kind) {
        case ValueKind::Text:
            return static_cast<std::string*>(value)->clear();
        case ValueKind::Record:
            return type.record().reset(value);
        case ValueKind::Optional:
        case ValueKind::List:
            return type.clear(value);
        case ValueKind::BoolList:
            return static_cast<std::vector<bool>*>(value)->clear();
        case ValueKind::Custom:
            return;
        default:
            VisitNumber(type.kind, value, [](auto& number) { number = {}; });
    }
}

// Expects an even number of bytes, which ReadText ensures by taking two for each unit. The bytes
// 3D D8 00 DE are the units D83D and DE00, which form the one character U+1F600, so the loop then
// steps over both. A unit without a partner is appended by itself.
std::string FromUtf16(std::string_view units) {
    std::string text;
    const auto unit = [&](size_t i) {
        // Without the casts to unsigned char, a byte from 0x80 up could be negative and would set
        // the high bits of the result.
        return static_cast<uint32_t>(static_cast<unsigned char>(units[i]) | static_cast<unsigned char>(units[i + 1]) << 8);
    };
    for (size_t i = 0; i < units.size(); i += 2) {
        const auto pair = i + 2 < units.size() ? Utf8::FromSurrogatePair(unit(i), unit(i + 2)) : std::nullopt;
        Utf8::Append(text, pair.value_or(unit(i)));
        if (pair) i += 2;
    }
    return text;
}

}

std::string ToBinary(const RecordType& type, const void* record) {
    std::string bytes;
    AppendRecord(bytes, type, record);
    return bytes;
}

// If this throws, the record may be partly filled, because each value is stored as soon as it is
// read. Bytes after the record are ignored.
bool ReadBinary(const RecordType& type, void* record, std::string_view bytes) {
    return BinaryReader(bytes).ReadRecord(type, record);
}

// The result points into the caller's bytes, so it must not outlive them.
std::string_view BinaryReader::Take(size_t count) {
    if (count > m_rest.size()) throw BinaryError("the bytes end within a value");
    const std::string_view taken = m_rest.substr(0, count);
    m_rest.remove_prefix(count);
    return taken;
}

std::optional<size_t> BinaryReader::ReadCount() {
    const auto count = Read<int32_t>();
    if (count == Absent) return std::nullopt;
    // Refuses a damaged count before any element is appended: a count of 1000 with 10 bytes left
    // throws at once.
    if (count < 0 || static_cast<size_t>(count) > m_rest.size()) throw BinaryError("more elements than remaining bytes");
    return static_cast<size_t>(count);
}

std::optional<std::string> BinaryReader::ReadText() {
    const auto header = Read<int32_t>();
    if (header == Absent) return std::nullopt;
    if (header >= 0) return FromUtf16(Take(static_cast<size_t>(header) * 2));
    Read<int32_t>();  // skips the length in UTF-16 units
    // Undoes the inversion of AppendText: -4 gives 3 bytes. Unlike a minus sign, ~ cannot overflow
    // for the lowest int32_t.
    return std::string(Take(static_cast<size_t>(~header)));
}

void BinaryReader::ReadValue(const ValueType& type, void* value) {
    switch (type.kind) {
        case ValueKind::Text:
            *static_cast<std::string*>(value) = ReadText().value_or("");
            return;
        case ValueKind::Record:
            ReadRecord(type.record(), value);
            return;
        case ValueKind::Optional:
            type.clear(value);
            if (type.element->kind == ValueKind::Record) {
                // ReadRecord needs a place to read into, so the element is appended first and
                // removed again if the record turns out to be absent.
                if (!ReadRecord(type.element->record(), type.append(value))) type.clear(value);
            } else if (type.element->kind == ValueKind::Text) {
                if (auto text = ReadText()) *static_cast<std::string*>(type.append(value)) = std::move(*text);
            } else {
                const std::string_view start = m_rest;
                if (!ReadCount()) return;
                m_rest = start;
                ReadValue(*type.element, type.append(value));
            }
            return;
        case ValueKind::List: {
            const size_t count = ReadCount().value_or(0);
            type.clear(value);
            for (size_t i = 0; i < count; ++i) ReadValue(*type.element, type.append(value));
            return;
        }
        case ValueKind::BoolList: {
            auto& flags = *static_cast<std::vector<bool>*>(value);
            flags.clear();
            for (const char flag : Take(ReadCount().value_or(0))) flags.push_back(flag != 0);
            return;
        }
        case ValueKind::Custom:
            assert(!"a Custom value has no binary form");
            return;
        case ValueKind::Time:
            *static_cast<StoredTime*>(value) = StoredTime::FromCompact(Read<uint64_t>());
            return;
        case ValueKind::Bool:
            *static_cast<bool*>(value) = Read<uint8_t>() != 0;
            return;
        default:
            VisitNumber(type.kind, value, [&]<class T>(T& number) {
                if constexpr (!std::is_same_v<T, bool>) number = Read<T>();
            });
    }
}

// With five members and a count of 3, the first three are read and the last two are set to zero,
// or with Default are left as they are.
void BinaryReader::ReadMembers(const RecordType& type, void* record, size_t count, MissingMembers missing) {
    for (size_t i = 0; i < type.members.size(); ++i) {
        const RecordMember& member = type.members[i];
        if (i < count) {
            ReadValue(*member.type, member.In(record));
        } else if (missing == MissingMembers::Zero) {
            SetZero(*member.type, member.In(record));
        }
    }
}

bool BinaryReader::ReadRecord(const RecordType& type, void* record) {
    type.reset(record);
    // Such a type reads all of its bytes itself, so the count byte, the check for absence and
    // afterLoad do not apply to it.
    if (type.readBinary) {
        type.readBinary(record, *this);
        return true;
    }
    const auto count = Read<uint8_t>();
    if (count == NoRecord) return false;
    // Surplus values cannot be skipped, because without a description their size is unknown.
    if (count > type.members.size()) {
        throw BinaryError(std::string(type.name) + " has " + std::to_string(type.members.size()) +
                          " members, but the data has " + std::to_string(count));
    }
    ReadMembers(type, record, count);
    if (type.afterLoad) type.afterLoad(record);
    return true;
}

}
