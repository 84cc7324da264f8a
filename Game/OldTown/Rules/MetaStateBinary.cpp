#include "Game/OldTown/Rules/MetaStateBinary.h"

#include <algorithm>

#include "Engine/Records/RecordBinary.h"

namespace Game::OldTown {

using Engine::BinaryReader;

namespace {

// In this format, a MetaState and a SceneState have six members each. Engine::ToBinary writes the four plain ones. The
// other two are lists or maps, which are written here.
constexpr uint8_t PlainMembers = 4;
constexpr uint8_t AllMembers = 6;

// Wraps a text, so that Engine::ToBinary can write it.
struct Name {
    std::string text;
    RECORD(Name);
};
RECORD_MEMBERS(Name, "Game.OldTown.Name", text)

// The binary form of a record without its first byte, the number of members.
template <class T>
std::string MembersOf(const T& record) {
    return Engine::ToBinary(record).substr(1);
}

std::string Number(size_t value) {
    const auto number = static_cast<int32_t>(value);
    return {reinterpret_cast<const char*>(&number), sizeof number};
}

std::string Write(const SceneState& scene) {
    std::string objects = Number(scene.objects.size());
    for (const ObjectState& object : scene.objects) objects += Engine::ToBinary(object.key) + Engine::ToBinary(object);
    // The format contains the objects of a scene twice. ReadScene ignores the second copy.
    return static_cast<char>(AllMembers) + MembersOf(scene) + objects + objects;
}

std::optional<uint8_t> ReadMemberCount(BinaryReader& reader) {
    constexpr uint8_t NoRecord = 255;
    const auto count = reader.Read<uint8_t>();
    if (count == NoRecord) return std::nullopt;
    if (count > AllMembers) throw Engine::BinaryError("a record of the old town has too many members");
    return count;
}

template <class T>
void ReadPlainMembers(BinaryReader& reader, T& record, uint8_t count) {
    reader.ReadMembers(T::Describe(), &record, std::min(count, PlainMembers));
}

std::vector<ObjectState> ReadObjects(BinaryReader& reader) {
    std::vector<ObjectState> objects;
    for (size_t left = reader.ReadCount().value_or(0); left > 0; --left) {
        ObjectKey key;
        reader.ReadRecord(ObjectKey::Describe(), &key);
        ObjectState object;
        if (reader.ReadRecord(ObjectState::Describe(), &object)) objects.push_back(std::move(object));
    }
    return objects;
}

std::optional<SceneState> ReadScene(BinaryReader& reader) {
    const auto count = ReadMemberCount(reader);
    if (!count) return std::nullopt;
    SceneState scene;
    ReadPlainMembers(reader, scene, *count);
    if (*count > PlainMembers) scene.objects = ReadObjects(reader);
    if (*count == AllMembers) ReadObjects(reader);
    return scene;
}

}

std::string ToBinary(const MetaState& state) {
    std::string bytes = static_cast<char>(AllMembers) + MembersOf(state) + Number(state.scenes.size());
    for (const SceneState& scene : state.scenes) bytes += MembersOf(Name{scene.sceneId}) + Write(scene);
    bytes += Number(state.claimedRoadRewards.size());
    for (const int32_t requiredXp : state.claimedRoadRewards) bytes += Number(static_cast<size_t>(requiredXp));
    return bytes;
}

std::optional<MetaState> FromBinary(std::string_view bytes) {
    BinaryReader reader(bytes);
    const auto count = ReadMemberCount(reader);
    if (!count) return std::nullopt;
    MetaState state;
    ReadPlainMembers(reader, state, *count);
    if (*count > PlainMembers) {
        for (size_t left = reader.ReadCount().value_or(0); left > 0; --left) {
            reader.ReadText();
            if (auto scene = ReadScene(reader)) state.scenes.push_back(std::move(*scene));
        }
    }
    if (*count == AllMembers) {
        for (size_t left = reader.ReadCount().value_or(0); left > 0; --left) state.AddClaimedReward(reader.Read<int32_t>());
    }
    return state;
}

}
