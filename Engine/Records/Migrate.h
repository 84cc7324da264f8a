#pragma once

#include "Engine/Records/Record.h"

namespace Engine {

// Copies the members that two versions of a record have in common, matched by name. Other members of `record` keep
// their values. An optional member of `former` that is empty is not copied.
//
// If copying by name is not enough, the new version of the record declares its own conversion, which is then used
// instead. This also applies to records inside other records.
//
//     using Former = Old::Gift;
//     void MigrateFrom(const Former& former);
void Migrate(const RecordType& formerType, const void* former, const RecordType& type, void* record);

template <class To, class From>
To Migrate(const From& former) {
    To record;
    Migrate(DescribeRecord<From>(), &former, DescribeRecord<To>(), &record);
    return record;
}

}
