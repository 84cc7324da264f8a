#pragma once

#include "Engine/Movement/Ease.h"
#include "Engine/Movement/Numbers.h"
#include "Engine/Movement/Tween.h"
#include "Engine/Objects/ComponentTypes.h"

#include <string>
#include <vector>

// The contents of a clip file. See `ClipLibrary` for an example.
namespace Engine::Movement {

// A value that clips can change.
struct ClipField {
    enum class Kind : std::uint8_t { Position, Rotation, Scale, Active, Member };

    std::string object;  // path from the animator's own object
    Kind kind = Kind::Position;
    Axes axes = Axes::All;
    const ComponentTypes::Type* component = nullptr;  // for Kind::Member
    RecordMember member;

    bool IsNumeric() const;
    // Whether the value can be interpolated.
    bool IsSmooth() const;

    bool operator==(const ClipField& other) const;
};

struct ClipKey {
    float time = 0;
    Ease ease = Ease::InOutSine;  // of the change from the previous key to this one
    Numbers numbers{};
    std::string text;  // value of a field that isn't numeric
};

struct ClipTrack {
    std::size_t field = 0;  // index in ClipSet::fields
    std::vector<ClipKey> keys;

    Numbers At(float time) const;
    const std::string& TextAt(float time) const;
};

struct ClipEvent {
    float at = 0;
    std::string name;
    std::int32_t number = 0;
    RECORD(ClipEvent);
};

struct Clip {
    std::string name;
    std::string next;
    bool loops = false;
    float length = 0;
    // Updates per second; 0 for every frame.
    float rate = 0;
    RECORD(Clip);

    std::vector<ClipTrack> tracks;
    std::vector<ClipEvent> events;
};

// A condition for a parameter of the animator: "Count > 3", "Picked" (not 0) or "!Picked" (0). Flags and triggers are 0
// or 1.
struct ClipCondition {
    enum class Compare : std::uint8_t { Equal, NotEqual, Less, Greater };

    std::string parameter;
    Compare compare = Compare::NotEqual;
    float number = 0;

    bool IsTrueFor(float value) const;
};
bool FromText(std::string_view text, ClipCondition& condition);

// Switches from one clip to another as soon as all conditions are true. An empty `from` stands for every clip.
struct ClipChange {
    std::string from;
    std::string to;
    std::vector<ClipCondition> when;
    float over = 0;  // seconds to blend
    RECORD(ClipChange);
};

struct ClipSet {
    std::vector<ClipField> fields;
    std::vector<Clip> clips;
    std::vector<ClipChange> changes;

    const Clip* Find(std::string_view name) const;
};

}

namespace Engine {
using Movement::ClipEvent;
}
