#include "Engine/Records/OtherMembers.h"

#include <algorithm>
#include <cassert>

#include "Engine/Json/JsonWriter.h"
#include "Engine/Records/RecordJson.h"

namespace Engine {

std::string OtherMembers::Member::ToText() const { return record ? ToJson(*type, record.get()) : json; }

OtherMembers::OtherMembers(const OtherMembers& other) {
    for (const Member& member : other.m_members) m_members.push_back({.name = member.name, .json = member.ToText()});
}

OtherMembers& OtherMembers::operator=(OtherMembers other) {
    for (Member& old : m_members) {
        if (!old.record) continue;
        old.type->reset(old.record.get());
        auto found = std::ranges::find(other.m_members, old.name, &Member::name);
        if (found == other.m_members.end()) {
            other.m_members.push_back(std::move(old));
        } else {
            OverwriteFromJson(*old.type, old.record.get(), found->ToText());
            *found = std::move(old);
        }
    }
    m_members = std::move(other.m_members);
    return *this;
}

void* OtherMembers::Find(std::string_view name, const RecordType& type, std::shared_ptr<void> (*make)()) {
    auto found = std::ranges::find(m_members, name, &Member::name);
    if (found == m_members.end()) found = m_members.insert(found, {.name = std::string(name)});
    if (!found->record) {
        found->type = &type;
        found->record = make();
        if (!found->json.empty()) OverwriteFromJson(type, found->record.get(), std::exchange(found->json, {}));
    }
    assert(found->type == &type && "two features use the same name");
    return found->record.get();
}

const RecordType* OtherMembers::TypeOf(std::string_view name) const {
    const auto found = std::ranges::find(m_members, name, &Member::name);
    return found == m_members.end() ? nullptr : found->type;
}

void OtherMembers::Read(std::string_view name, std::string_view json) {
    const auto found = std::ranges::find(m_members, name, &Member::name);
    if (found == m_members.end()) {
        m_members.push_back({.name = std::string(name), .json = std::string(json)});
    } else if (found->record) {
        OverwriteFromJson(*found->type, found->record.get(), json);
    } else {
        found->json = json;
    }
}

void OtherMembers::Write(JsonWriter& writer) const {
    for (const Member& member : m_members) {
        writer.Name(member.name);
        writer.Json(member.ToText());
    }
}

}
