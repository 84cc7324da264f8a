#pragma once

#include "Engine/Records/Record.h"

namespace Engine {

// Copies what two versions of a record have in common, member by member by their names. What only the later one has stays as
// it is in `record`, and so does what is absent in the former one.
//
// A later version that is unlike the former one names it and says itself what becomes of it, wherever it occurs:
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
