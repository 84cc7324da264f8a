#pragma once

#include "Engine/Records/Record.h"

namespace Engine {

// Copies the members that two versions of a record have in common, matched by name. Other members of `record` keep
// their values. An optional member of `former` that is empty is not copied.
//
// A record that needs its own conversion declares it as follows. The conversion is then used wherever the record
// occurs:
//
//     using Former = Game::Saves::_1_13_0::Compensation;
//     void MigrateFrom(const Former& former);
void Migrate(const RecordType& formerType, const void* former, const RecordType& type, void* record);

template <class To, class From>
To Migrate(const From& former) {
    To record;
    Migrate(DescribeRecord<From>(), &former, DescribeRecord<To>(), &record);
    return record;
}

}
