#pragma once

#include "Engine/Movement/Ease.h"
#include "Engine/Movement/Numbers.h"
#include "Engine/Movement/Tween.h"
#include "Engine/Objects/ComponentTypes.h"

#include <string>
#include <vector>

// What a file of clips says; `ClipLibrary` has an example.
namespace Engine::Movement {

// Something that clips move: a word of an object, as templates use it, or a member of one of its components.
struct ClipField {
    enum class Kind : std::uint8_t { Position, Rotation, Scale, Active, Member };

    std::string object;  // the path from the animator's own object
    Kind kind = Kind::Position;
    Axes axes = Axes::All;
    const ComponentTypes::Type* component = nullptr;  // of a member
    RecordMember member;

    // Whether its values are numbers, and whether there is anything between two of them, as there is not for flags.
    bool IsNumeric() const;
    bool IsSmooth() const;

    // Whether both are the same thing.
    bool operator==(const ClipField& other) const;
};

struct ClipKey {
    float time = 0;
    Ease ease = Ease::InOutSine;  // with which its value is reached
    Numbers numbers{};
    std::string text;  // of a field that is not numeric
};

struct ClipTrack {
    std::size_t field = 0;  // of the set
    std::vector<ClipKey> keys;

    Numbers At(float time) const;
    const std::string& TextAt(float time) const;
};

// Reaches code when the clip passes it.
struct ClipEvent {
    float at = 0;
    std::string name;
    std::int32_t number = 0;
    RECORD(ClipEvent);
};

struct Clip {
    std::string name;
    std::string next;  // plays when this one has ended
    bool loops = false;
    float length = 0;
    // How often in a second things move; 0 for every frame. For what drifts slowly and never ends: all that have the same
    // rate move in the same frame, and in those between them there may be nothing to draw.
    float rate = 0;
    RECORD(Clip);

    std::vector<ClipTrack> tracks;
    std::vector<ClipEvent> events;
};

// Compares a parameter of the animator with a number: "Picked", "!Picked", "Count > 3". Flags and triggers are 0 or 1.
struct ClipCondition {
    enum class Compare : std::uint8_t { Equal, NotEqual, Less, Greater };

    std::string parameter;
    Compare compare = Compare::NotEqual;
    float number = 0;

    bool IsTrueFor(float value) const;
};
bool FromText(std::string_view text, ClipCondition& condition);

// Leads from one clip, or from any, to another as soon as all conditions are true.
struct ClipChange {
    std::string from;
    std::string to;
    std::vector<ClipCondition> when;
    float over = 0;  // seconds to blend
    RECORD(ClipChange);
};

// All clips of one kind of thing, and how they follow each other.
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
