/*
 * Reads values from text and clears numbers that JSON cannot hold, for types that are only known
 * at run time through their descriptions. `SetFromText` and `SetListFromText` call each other, so
 * list elements follow the same rules as single values. The `ReplaceNonFinite` overloads likewise
 * walk down through records, lists and optional values, passing along the path so far and one
 * shared list of results.
 */
#include "Engine/Records/RecordValue.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "Engine/Records/OtherMembers.h"

namespace Engine {

namespace {

std::string_view Trim(std::string_view text) {
    const size_t first = text.find_first_not_of(" \t\n\r");
    if (first == std::string_view::npos) return {};
    return text.substr(first, text.find_last_not_of(" \t\n\r") - first + 1);
}

// The old content is gone even if the text turns out to be invalid. "1, 2," gives two elements,
// because the loop ends when only white space is left, but "1,,2" fails for numbers at the empty
// second part.
bool SetListFromText(const ValueType& type, std::string_view text, void* list) {
    type.clear(list);
    while (!Trim(text).empty()) {
        const size_t comma = text.find(',');
        if (!SetFromText(*type.element, Trim(text.substr(0, comma)), type.append(list))) return false;
        text = comma == std::string_view::npos ? std::string_view() : text.substr(comma + 1);
    }
    return true;
}

}

bool SetFromText(const ValueType& type, std::string_view text, void* value) {
    // A type's own parser comes first, so it overrides the rules for its kind.
    if (type.fromText) return type.fromText(text, value);
    if (type.kind == ValueKind::Text) {
        *static_cast<std::string*>(value) = text;
        return true;
    }
    if (type.kind == ValueKind::Bool) {
        if (text != "true" && text != "false") return false;
        *static_cast<bool*>(value) = text == "true";
        return true;
    }
    if (type.kind == ValueKind::List) return SetListFromText(type, text, value);
    // `VisitNumber` treats kinds it doesn't list as double, so they must be turned away before it
    // is called. This relies on the order of the kinds in the enumeration.
    if (type.kind > ValueKind::Double) return false;
    // An enumeration only accepts its exact names here, not their numbers.
    if (!type.names.empty()) {
        const auto found = std::ranges::find(type.names, text, &EnumName::name);
        if (found == type.names.end()) return false;
        VisitNumber(type.kind, value, [&]<class T>(T& number) { number = static_cast<T>(found->value); });
        return true;
    }
    return VisitNumber(type.kind, value, [&]<class T>(T& number) {
        // `VisitNumber` compiles the lambda for bool too, which `std::from_chars` doesn't support.
        // Bool has already returned above.
        if constexpr (std::is_same_v<T, bool>) {
            return false;
        } else {
            T parsed{};
            const char* end = text.data() + text.size();
            const auto result = std::from_chars(text.data(), end, parsed);
            // "12px" stops before the end and 300 doesn't fit into a uint8_t, so both are refused.
            // Parsing into `parsed` first keeps the old number in such cases.
            if (result.ec != std::errc{} || result.ptr != end) return false;
            number = parsed;
            return true;
        }
    });
}

// Declared early because the overloads for records and for values call each other.
static void ReplaceNonFinite(const RecordType& type, void* record, const std::string& place,
                             std::vector<std::string>& places);

static void ReplaceNonFinite(const ValueType& type, void* value, const std::string& place,
                             std::vector<std::string>& places) {
    if (type.kind == ValueKind::Record) {
        ReplaceNonFinite(type.record(), value, place + ".", places);
    } else if (type.kind == ValueKind::List || type.kind == ValueKind::Optional) {
        // Elements get the path of their list without an index, so the same name can be reported
        // several times.
        for (size_t i = 0, size = type.size(value); i < size; ++i)
            ReplaceNonFinite(*type.element, type.at(value, i), place, places);
    } else if (type.kind == ValueKind::Float || type.kind == ValueKind::Double) {
        VisitNumber(type.kind, value, [&]<class T>(T& number) {
            if constexpr (std::is_floating_point_v<T>) {
                if (std::isfinite(number)) return;
                number = 0;
                places.push_back(place);
            }
        });
    }
}

static void ReplaceNonFinite(const RecordType& type, void* record, const std::string& place,
                             std::vector<std::string>& places) {
    for (const RecordType* part = &type; part; part = part->base) {
        for (const auto& member : part->members) {
            // `record` points to the whole record even while the loop visits a base type, so the
            // member is looked up in `type`, not in `part`.
            const RecordMember found = type.Find(member.name);
            ReplaceNonFinite(*found.type, found.In(record), place + std::string(member.name), places);
        }
    }
    if (!type.others) return;
    // These records are stored under names instead of being declared as members. The name becomes
    // part of the path, as in "name.x".
    type.others(record)->ForEach([&](const std::string& name, const RecordType& other, void* value) {
        ReplaceNonFinite(other, value, place + name + ".", places);
    });
}

std::vector<std::string> ReplaceNonFinite(const RecordType& type, void* record) {
    std::vector<std::string> places;
    ReplaceNonFinite(type, record, "", places);
    return places;
}

}
