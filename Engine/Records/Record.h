#pragma once

#include <cassert>
#include <cstddef>
#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "Engine/Records/ForEach.h"

// A record is a plain struct whose members are written to files, sent, configured or set from an XML template. It lists
// its members once, and the code for JSON, binary files and templates uses that list. In the header and in the source
// file:
//
//     struct Lives {
//         int32_t count = 5;
//         std::vector<Gift> gifts;
//         std::optional<Refill> refill;  // may be absent
//         RECORD(Lives);
//     };
//
//     RECORD_MEMBERS(Lives, "Game.Lives", count, gifts, refill)
//
// The order of the list is the order in files. Files use the names of the members, but without a trailing underscore:
// `requires_` is saved as "requires", which is a reserved word in C++. The string ("Game.Lives") is the record's name
// in error messages. Enumerations need ENUM_NAMES to be read by name. Times must have the type StoredTime.
//
// A member that is missing from the list is a compile error, because it would not be saved. RECORD_MEMBERS_BUT takes
// the members that should not be saved as its first argument:
//
//     RECORD_MEMBERS_BUT((order, isSorted), Schedule, "Game.Schedule", entries)
namespace Engine {

struct RecordType;
class BinaryReader;
class OtherMembers;
class StoredTime;

enum class ValueKind : uint8_t {
    Bool,
    Int8,
    UInt8,
    Int16,
    UInt16,
    Int32,
    UInt32,
    Int64,
    UInt64,
    Float,
    Double,
    Time,
    Text,
    Record,
    List,
    BoolList,  // std::vector<bool>, whose elements have no address of their own
    Optional,  // handled like a list of at most one element
    Custom,    // can only be read from text, with `fromText`
};

struct EnumName {
    std::string_view name;
    int64_t value;
};

template <class Enum>
constexpr std::string_view NameOf(Enum value) {
    for (const EnumName& entry : NamesOf(static_cast<Enum*>(nullptr))) {
        if (entry.value == static_cast<int64_t>(value)) return entry.name;
    }
    return {};
}

struct ValueType {
    ValueKind kind;

    // Only for an enumeration with names. Its `kind` is that of the underlying integer.
    std::span<const EnumName> names;

    const RecordType& (*record)() = nullptr;

    // Only for a list or an optional value.
    const ValueType* element = nullptr;
    size_t (*size)(const void* list) = nullptr;
    void* (*at)(void* list, size_t index) = nullptr;
    void* (*append)(void* list) = nullptr;  // appends a default element and returns its address
    void (*clear)(void* list) = nullptr;

    // Only for a type with its own function `FromText`, such as a position.
    bool (*fromText)(std::string_view text, void* value) = nullptr;

    // Only for a reference to another object or component. Finds it once all objects of the template exist. `owner` is
    // the component that contains the reference.
    bool (*resolve)(void* value, void* owner) = nullptr;
};

struct RecordMember {
    std::string_view name;
    size_t offset = 0;
    const ValueType* type = nullptr;

    void* In(void* record) const { return static_cast<std::byte*>(record) + offset; }
    const void* In(const void* record) const { return static_cast<const std::byte*>(record) + offset; }
};

struct RecordType {
    std::string_view name;
    std::span<const RecordMember> members;

    // The base class, whose members come before `members`.
    const RecordType* base = nullptr;
    size_t baseOffset = 0;

    // Computes values that are derived from the members. Called after the record was read or migrated, and after an
    // animation clip has changed one of its texts.
    void (*afterLoad)(void* record) = nullptr;

    // Null for records that cannot be assigned.
    void (*reset)(void* record) = nullptr;

    // Reads a record that has its own compact binary format.
    void (*readBinary)(void* record, BinaryReader& reader) = nullptr;

    void (*migrateFrom)(void* record, const RecordType& formerType, const void* former) = nullptr;

    // Checks the text of a member that needs a certain form, such as a date.
    bool (*canParse)(std::string_view member, std::string_view text) = nullptr;

    OtherMembers* (*others)(void* record) = nullptr;

    // See VALUE_RECORD.
    bool isValue = false;

    // Finds a member of this record or of its base by name. The offset counts from this record. If there is no such
    // member, the result's `type` is null.
    RecordMember Find(std::string_view memberName) const;
};

template <class T>
const RecordType& DescribeRecord() {
    if constexpr (requires { T::Describe(); }) {
        return T::Describe();
    } else {
        return DescribeOutside(static_cast<T*>(nullptr));
    }
}

namespace Detail {

constexpr std::string_view NameInFiles(std::string_view member) {
    return member.ends_with('_') ? member.substr(0, member.size() - 1) : member;
}

template <class T>
concept IsRecord = requires { T::Describe(); } || requires { DescribeOutside(static_cast<T*>(nullptr)); };

template <class T>
struct IsList : std::false_type {};
template <class T>
struct IsList<std::vector<T>> : std::true_type {};

template <class T>
struct IsOptional : std::false_type {};
template <class T>
struct IsOptional<std::optional<T>> : std::true_type {};
template <class T>
struct IsOptional<std::unique_ptr<T>> : std::true_type {};

template <class T>
constexpr ValueKind NumberKind() {
    if constexpr (std::is_same_v<T, bool>) return ValueKind::Bool;
    if constexpr (std::is_same_v<T, float>) return ValueKind::Float;
    if constexpr (std::is_same_v<T, double>) return ValueKind::Double;
    constexpr bool isSigned = std::is_signed_v<T>;
    switch (sizeof(T)) {
        case 1:
            return isSigned ? ValueKind::Int8 : ValueKind::UInt8;
        case 2:
            return isSigned ? ValueKind::Int16 : ValueKind::UInt16;
        case 4:
            return isSigned ? ValueKind::Int32 : ValueKind::UInt32;
        default:
            return isSigned ? ValueKind::Int64 : ValueKind::UInt64;
    }
}

template <class T>
constexpr ValueType MakeValueType();

}

template <class T>
inline constexpr ValueType ValueTypeOf = Detail::MakeValueType<T>();

namespace Detail {

template <class T>
constexpr ValueType MakeListType() {
    using Element = typename T::value_type;
    ValueType type{.kind = ValueKind::List};
    type.element = &ValueTypeOf<Element>;
    type.size = [](const void* list) { return static_cast<const T*>(list)->size(); };
    type.at = [](void* list, size_t index) -> void* { return &(*static_cast<T*>(list))[index]; };
    type.append = [](void* list) -> void* { return &static_cast<T*>(list)->emplace_back(); };
    type.clear = [](void* list) { static_cast<T*>(list)->clear(); };
    return type;
}

template <class T>
constexpr ValueType MakeOptionalType() {
    using Element = std::remove_reference_t<decltype(*std::declval<T&>())>;
    ValueType type{.kind = ValueKind::Optional};
    type.element = &ValueTypeOf<Element>;
    type.size = [](const void* value) -> size_t { return *static_cast<const T*>(value) ? 1 : 0; };
    type.at = [](void* value, size_t) -> void* { return &**static_cast<T*>(value); };
    type.append = [](void* value) -> void* {
        auto& optional = *static_cast<T*>(value);
        if constexpr (std::is_same_v<T, std::unique_ptr<Element>>) {
            optional = std::make_unique<Element>();
        } else {
            optional.emplace();
        }
        return &*optional;
    };
    type.clear = [](void* value) { static_cast<T*>(value)->reset(); };
    return type;
}

template <class T>
constexpr ValueType MakeValueType() {
    ValueType type{};
    if constexpr (std::is_enum_v<T>) {
        type.kind = NumberKind<std::underlying_type_t<T>>();
        if constexpr (requires { NamesOf(static_cast<T*>(nullptr)); }) type.names = NamesOf(static_cast<T*>(nullptr));
    } else if constexpr (std::is_arithmetic_v<T>) {
        type.kind = NumberKind<T>();
    } else if constexpr (std::is_same_v<T, StoredTime>) {
        type.kind = ValueKind::Time;
    } else if constexpr (std::is_same_v<T, std::string>) {
        type.kind = ValueKind::Text;
    } else if constexpr (std::is_same_v<T, std::vector<bool>>) {
        type.kind = ValueKind::BoolList;
    } else if constexpr (IsList<T>::value) {
        type = MakeListType<T>();
    } else if constexpr (IsOptional<T>::value) {
        type = MakeOptionalType<T>();
    } else if constexpr (IsRecord<T>) {
        type.kind = ValueKind::Record;
        type.record = &DescribeRecord<T>;
    } else {
        type.kind = ValueKind::Custom;
    }
    if constexpr (requires(T& value) { FromText(std::string_view(), value); }) {
        type.fromText = [](std::string_view text, void* value) { return FromText(text, *static_cast<T*>(value)); };
    }
    if constexpr (requires(T& value, void* owner) { value.Resolve(owner); }) {
        type.resolve = [](void* value, void* owner) { return static_cast<T*>(value)->Resolve(owner); };
    }
    return type;
}

template <class T>
constexpr RecordType MakeRecordType(std::string_view name, std::span<const RecordMember> members) {
    RecordType type{.name = name, .members = members};
    if constexpr (requires(T& record) { record.AfterLoad(); }) {
        type.afterLoad = [](void* record) { static_cast<T*>(record)->AfterLoad(); };
    }
    if constexpr (std::is_default_constructible_v<T> && std::is_move_assignable_v<T>) {
        type.reset = [](void* record) { *static_cast<T*>(record) = T(); };
    }
    if constexpr (requires(T& record, BinaryReader& reader) { record.ReadBinary(reader); }) {
        type.readBinary = [](void* record, BinaryReader& reader) { static_cast<T*>(record)->ReadBinary(reader); };
    }
    if constexpr (requires { typename T::Former; }) {
        type.migrateFrom = [](void* record, const RecordType& formerType, const void* former) {
            assert(&formerType == &DescribeRecord<typename T::Former>());
            static_cast<T*>(record)->MigrateFrom(*static_cast<const typename T::Former*>(former));
        };
    }
    if constexpr (requires { T::CanParse(std::string_view(), std::string_view()); }) type.canParse = &T::CanParse;
    if constexpr (requires(T& record, OtherMembers*& others) { others = &record.others; }) {
        type.others = [](void* record) { return &static_cast<T*>(record)->others; };
    }
    type.isValue = requires { T::IsValue; };
    return type;
}

template <class Derived, class Base>
RecordType MakeRecordTypeOf(std::string_view name, std::span<const RecordMember> members) {
    RecordType type = MakeRecordType<Derived>(name, members);
    alignas(Derived) static std::byte place[sizeof(Derived)];
    auto* derived = reinterpret_cast<Derived*>(place);
    type.base = &Base::Describe();
    type.baseOffset = static_cast<size_t>(reinterpret_cast<std::byte*>(static_cast<Base*>(derived)) - place);
    return type;
}

}

}

#define RECORD(Type) static const ::Engine::RecordType& Describe()

// Like RECORD, but the JSON of a save must not contain null in place of this record.
#define VALUE_RECORD(Type)                \
    static constexpr bool IsValue = true; \
    RECORD(Type)

#define RECORD_MEMBERS(Type, fullName, ...) RECORD_MEMBERS_BUT((), Type, fullName, __VA_ARGS__)

#define RECORD_MEMBERS_BUT(leftOut, Type, fullName, ...) \
    const ::Engine::RecordType& Type::Describe() QB_RECORD_TYPE(leftOut, Type, fullName, __VA_ARGS__)

// For a struct in a directory that must not include the engine, such as the rules of the card game. OUTSIDE_RECORD and
// OUTSIDE_RECORD_MEMBERS must be in the struct's namespace. OUTSIDE_RECORD belongs in a header that is included
// wherever the record is read or written.
#define OUTSIDE_RECORD(Type) const ::Engine::RecordType& DescribeOutside(Type*)

#define OUTSIDE_RECORD_MEMBERS(Type, fullName, ...) OUTSIDE_RECORD_MEMBERS_BUT((), Type, fullName, __VA_ARGS__)

#define OUTSIDE_RECORD_MEMBERS_BUT(leftOut, Type, fullName, ...) \
    const ::Engine::RecordType& DescribeOutside(Type*) QB_RECORD_TYPE(leftOut, Type, fullName, __VA_ARGS__)

// Like RECORD_MEMBERS, for a record derived from `Base`.
#define RECORD_MEMBERS_OF(Type, Base, fullName, ...)                                                              \
    const ::Engine::RecordType& Type::Describe() {                                                                \
        using Self = Type;                                                                                        \
        QB_NAMES_ALL_OF(__VA_ARGS__)                                                                              \
        static constexpr ::Engine::RecordMember members[] = {FOR_EACH(QB_RECORD_MEMBER, __VA_ARGS__){}};          \
        static const ::Engine::RecordType type =                                                                  \
            ::Engine::Detail::MakeRecordTypeOf<Self, Base>(fullName, std::span(members, std::size(members) - 1)); \
        return type;                                                                                              \
    }

#define QB_RECORD_TYPE(leftOut, Type, fullName, ...)                                                      \
    {                                                                                                     \
        using Self = Type;                                                                                \
        QB_NAMES_ALL(QB_AND_EACH leftOut __VA_ARGS__)                                                     \
        static constexpr ::Engine::RecordMember members[] = {FOR_EACH(QB_RECORD_MEMBER, __VA_ARGS__){}};  \
        static constexpr ::Engine::RecordType type =                                                      \
            ::Engine::Detail::MakeRecordType<Self>(fullName, std::span(members, std::size(members) - 1)); \
        return type;                                                                                      \
    }

// A structured binding to the listed names only compiles if no member is missing. Components are not checked, because
// they also have members that are not part of the record.
#define QB_NAMES_ALL(...)                                                                                          \
    _Pragma("clang diagnostic push")                                                                               \
        _Pragma("clang diagnostic ignored \"-Wshadow\"") static_assert(std::is_void_v<decltype([](auto* record_) { \
            if constexpr (!std::is_polymorphic_v<std::remove_pointer_t<decltype(record_)>>) {                      \
                __VA_OPT__([[maybe_unused]] const auto& [__VA_ARGS__] = *record_;)                                 \
            }                                                                                                      \
        }(static_cast<Self*>(nullptr)))>);                                                                         \
    _Pragma("clang diagnostic pop")

// A record with a base class cannot be bound to names. Instead, this tries to initialize the record with a value for
// the base, one for each listed member, and one more. If that compiles, a member is missing from the list.
#define QB_NAMES_ALL_OF(...)                                                   \
    static_assert(                                                             \
        ![]<class T>(T*) {                                                     \
            return requires { T{{}, FOR_EACH(QB_ANY_VALUE, __VA_ARGS__){}}; }; \
        }(static_cast<Self*>(nullptr)),                                        \
        "a member of the record is missing from the list");
#define QB_ANY_VALUE(member) {},

#define QB_AND_EACH(...) __VA_ARGS__ __VA_OPT__(, )

#define QB_RECORD_MEMBER(member)                                                           \
    ::Engine::RecordMember{::Engine::Detail::NameInFiles(#member), offsetof(Self, member), \
                           &::Engine::ValueTypeOf<decltype(Self::member)>},

// ENUM_NAMES(RewardType, None, Coins, Keys) must be in the namespace of the enumeration. Every value has to be listed.
#define ENUM_NAMES(Type, ...)                                                                \
    struct Type##NameTable {                                                                 \
        using Self = Type;                                                                   \
        static constexpr ::Engine::EnumName names[] = {FOR_EACH(QB_ENUM_NAME, __VA_ARGS__)}; \
        static constexpr void NamesAll(Self value) {                                         \
            switch (value) { FOR_EACH(QB_ENUM_CASE, __VA_ARGS__) return; }                   \
        }                                                                                    \
    };                                                                                       \
    constexpr std::span<const ::Engine::EnumName> NamesOf(Type*) { return Type##NameTable::names; }

#define QB_ENUM_NAME(name) {#name, static_cast<int64_t>(Self::name)},
#define QB_ENUM_CASE(name) case Self::name:
