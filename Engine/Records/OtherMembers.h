#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Records/Record.h"

namespace Engine {

class JsonWriter;

// Lets features add members to a record, such as the player's save, without changing the record's type. For this, the
// record has an OtherMembers called `others`. In files, the added members follow the record's own ones.
//
//     struct TrialData { ... };
//     TrialData& trial = save.others.Get<TrialData>("trialData");
//
// A member that no feature asks for stays JSON text and is written back unchanged. A save therefore keeps what a newer
// version of the game has added.
class OtherMembers {
public:
    OtherMembers() = default;
    OtherMembers(OtherMembers&&) noexcept = default;
    OtherMembers(const OtherMembers& other);
    // References returned by `Get` stay valid and refer to the new values.
    OtherMembers& operator=(OtherMembers other);
    ~OtherMembers() = default;

    // The member of that name. If it is missing, it is added with its default values. The reference stays valid as long
    // as this object exists. Each name must always be used with the same type.
    template <class T>
    T& Get(std::string_view name) {
        return *static_cast<T*>(
            Find(name, DescribeRecord<T>(), [] { return std::shared_ptr<void>(std::make_shared<T>()); }));
    }

    // The type of the member of that name, or null if no feature has asked for it.
    const RecordType* TypeOf(std::string_view name) const;

    // Overwrites one member with the values in a JSON text, or adds the member if it is missing.
    void Read(std::string_view name, std::string_view json);
    void Write(JsonWriter& writer) const;

    // Calls `visit(name, type, record)` for each member that a feature has asked for.
    template <class Visit>
    void ForEach(Visit visit) {
        for (Member& member : m_members) {
            if (member.record) visit(member.name, *member.type, member.record.get());
        }
    }

private:
    struct Member {
        std::string name;
        std::string json;                  // used until a feature asks for the record
        const RecordType* type = nullptr;  // the type of `record`
        std::shared_ptr<void> record;

        std::string ToText() const;
    };

    void* Find(std::string_view name, const RecordType& type, std::shared_ptr<void> (*make)());

    std::vector<Member> m_members;
};

}
