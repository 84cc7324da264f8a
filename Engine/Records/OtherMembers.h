#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Records/Record.h"

namespace Engine {

class JsonWriter;

// Members that features add to a record, such as the player's save, without the record naming them in its own list. The
// record has a member `others` of this type; in files its members stand among those of the record, after the named ones.
//
//     struct TrialData { ... };
//     TrialData& trial = save.others.Get<TrialData>("trialData");
//
// A member that no feature asks for stays the text that was read, and is written back unchanged: a save keeps what a newer
// version of the game has added.
class OtherMembers {
public:
    OtherMembers() = default;
    OtherMembers(OtherMembers&&) noexcept = default;
    OtherMembers(const OtherMembers& other);
    // Records that were handed out stay in their place and take over the new values.
    OtherMembers& operator=(OtherMembers other);
    ~OtherMembers() = default;

    // The member of that name, which stays in its place as long as this object. Each name belongs to one type.
    template <class T>
    T& Get(std::string_view name) {
        return *static_cast<T*>(
            Find(name, DescribeRecord<T>(), [] { return std::shared_ptr<void>(std::make_shared<T>()); }));
    }

    // Of the member of that name, or null if no feature has asked for it.
    const RecordType* TypeOf(std::string_view name) const;

    // Lays the JSON text of one member over what is there. A value that is no object changes nothing.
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
        std::string json;                  // until a feature asks for the record
        const RecordType* type = nullptr;  // of the record
        std::shared_ptr<void> record;

        std::string ToText() const;
    };

    void* Find(std::string_view name, const RecordType& type, std::shared_ptr<void> (*make)());

    std::vector<Member> m_members;
};

}
