#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Records/Record.h"

namespace Engine {

class JsonWriter;

// Lets features add members to a record, such as the player's save, without changing the record's type. For this, the
// record has an OtherMembers called `others`.
//
//     struct TrialData { ... };
//     TrialData& trial = save.others.Get<TrialData>("trialData");
//
// A member that no feature asks for stays JSON text and is written back unchanged.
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

    // Null if no feature has asked for the member.
    const RecordType* TypeOf(std::string_view name) const;

    void Read(std::string_view name, std::string_view json);
    void Write(JsonWriter& writer) const;

    template <class Visit>
    void ForEach(Visit visit) {
        for (Member& member : m_members) {
            if (member.record) visit(member.name, *member.type, member.record.get());
        }
    }

private:
    struct Member {
        std::string name;
        std::string json;  // used until a feature asks for the record
        const RecordType* type = nullptr;
        std::shared_ptr<void> record;

        std::string ToText() const;
    };

    void* Find(std::string_view name, const RecordType& type, std::shared_ptr<void> (*make)());

    std::vector<Member> m_members;
};

}
