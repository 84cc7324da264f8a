#include "Engine/Records/Migrate.h"

#include "Engine/Records/RecordValue.h"

namespace Engine {

static void MigrateValue(const ValueType& formerType, void* former, const ValueType& type, void* value) {
    if (formerType.kind == ValueKind::Optional) {
        if (formerType.size(former) > 0) MigrateValue(*formerType.element, formerType.at(former, 0), type, value);
        return;
    }
    if (type.kind == ValueKind::Optional) {
        return MigrateValue(formerType, former, *type.element, type.size(value) ? type.at(value, 0) : type.append(value));
    }
    if (formerType.kind <= ValueKind::Time && type.kind <= ValueKind::Time) {
        return VisitNumber(formerType.kind, former, [&](const auto& from) {
            VisitNumber(type.kind, value, [&]<class T>(T& to) { to = static_cast<T>(from); });
        });
    }
    assert(formerType.kind == type.kind);
    switch (type.kind) {
        case ValueKind::Text:
            *static_cast<std::string*>(value) = *static_cast<const std::string*>(former);
            return;
        case ValueKind::BoolList:
            *static_cast<std::vector<bool>*>(value) = *static_cast<const std::vector<bool>*>(former);
            return;
        case ValueKind::Record:
            return Migrate(formerType.record(), former, type.record(), value);
        default:
            type.clear(value);
            for (size_t i = 0, size = formerType.size(former); i < size; ++i) {
                MigrateValue(*formerType.element, formerType.at(former, i), *type.element, type.append(value));
            }
    }
}

void Migrate(const RecordType& formerType, const void* former, const RecordType& type, void* record) {
    if (type.migrateFrom) return type.migrateFrom(record, formerType, former);
    if (formerType.base)
        Migrate(*formerType.base, static_cast<const std::byte*>(former) + formerType.baseOffset, type, record);
    for (const RecordMember& member : formerType.members) {
        const RecordMember later = type.Find(member.name);
        if (later.type) MigrateValue(*member.type, const_cast<void*>(member.In(former)), *later.type, later.In(record));
    }
    if (type.afterLoad) type.afterLoad(record);
}

}
