#include "Engine/Records/Record.h"

#include <algorithm>

namespace Engine {

RecordMember RecordType::Find(std::string_view memberName) const {
    const auto found = std::ranges::find(members, memberName, &RecordMember::name);
    if (found != members.end()) return *found;
    if (!base) return {};
    RecordMember inherited = base->Find(memberName);
    inherited.offset += baseOffset;
    return inherited;
}

}
