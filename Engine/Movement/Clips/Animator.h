#pragma once

#include "Engine/Events/Signal.h"
#include "Engine/Movement/Clips/Clip.h"
#include "Engine/Objects/Object.h"
#include "Engine/Tasks/TaskSource.h"

#include <map>
#include <optional>

namespace Engine::Movement {

class ClipLibrary;

// Plays the clips of an object and of what lies below it, one at a time. Which one follows is said by code, by the file
// of clips, or by both: code sets parameters, and the file says what they lead to.
//
// It starts with the first clip each time its object is switched on. Where a tween moves the same thing, the clip wins
// as long as it plays, unless the tween is a late one; at rest an animator leaves the object to others.
class Animator : public Component {
public:
    explicit Animator(ClipLibrary& library) : m_library(library) {}

    std::string clips;  // the address of their file
    std::string start;  // another clip to start with
    float speed = 1;
    bool unscaled = false;
    RECORD(Animator);

    // From a part of its length on, at once. What plays before the object is switched on shows when it is.
    void Play(std::string_view clip, float part = 0);
    // Shows one moment of a clip and stays there.
    void Show(std::string_view clip, float part = 0);
    // Stays as it is until something is played again.
    void Stop();

    // Plays a clip and waits for its end. False when that does not come: something else is played, the animator is
    // stopped, or it is not active.
    Task<bool> PlayToEnd(std::string_view clip, CancellationToken token = {});

    // Parameters. A trigger is a flag that goes out as soon as it has led somewhere.
    void SetFlag(std::string_view name, bool isOn) { SetNumber(name, isOn ? 1.0f : 0.0f); }
    void SetNumber(std::string_view name, float value);
    void SetTrigger(std::string_view name);
    void ResetTrigger(std::string_view name) { SetFlag(name, false); }

    // What plays, with everything taken into account that was set so far.
    const Clip& Current();
    // The part of its length that is over; it grows by 1 with every round of a clip that loops.
    float Progress();
    const ClipSet& Clips();

    // Everything as at the beginning: parameters, clip, and whatever the clips have moved.
    void Reset();

    // Lets time pass by hand; by itself it moves with the frame.
    void Advance(float seconds);

    // What the clips tell as they pass.
    Signal<const ClipEvent&> event;

    // Finds what the clips move. The loader of templates calls it.
    void AfterLoad();

protected:
    void OnAwake() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    // A field of the clips on this very object.
    struct Bound {
        std::shared_ptr<const bool> life;
        Engine::Object* object = nullptr;
        void* record = nullptr;  // of a component
        Numbers rest{};          // before any clip has moved it
        std::string restText;
        bool isMoved = false;
        const ClipKey* goal = nullptr;  // where a clip that was left would have brought it
        Numbers blendFrom{};
    };

    struct Parameter {
        float value = 0;
        bool isTrigger = false;
    };

    const Clip& StartClip() const;
    const Clip* FindClip(std::string_view name);
    void Enter(const Clip& clip, float part, float blendSeconds);
    void Decide();
    bool Follow(const ClipChange& change);
    void Apply();
    void TellEvents();
    void Interrupt();

    Bound Bind(const ClipField& field) const;
    Numbers Read(std::size_t field) const;
    void Write(std::size_t field, const Numbers& numbers, const std::string& text, double weight = 1);
    void WriteNumbers(std::size_t field, const Numbers& numbers, double weight);
    void WriteText(std::size_t field, const std::string& text);

    ClipLibrary& m_library;
    const ClipSet* m_set = nullptr;
    std::vector<Bound> m_bound;  // as the fields of the set
    std::map<std::string, Parameter, std::less<>> m_parameters;
    bool m_hasNews = false;  // something was set that may lead elsewhere

    const Clip* m_clip = nullptr;
    std::uint32_t m_entry = 0;  // another number for each time that a clip begins
    bool m_hasEnded = true;
    float m_time = 0;
    float m_waiting = 0;  // seconds that its clip has yet to make up for
    int m_rounds = 0;
    std::size_t m_nextEvent = 0;
    float m_blendSeconds = 0;
    float m_blended = 0;
    bool m_startsAnew = true;  // when it is switched on
    bool m_isStopped = false;
    std::optional<TaskSource<bool>> m_end;
    Subscription m_update;
};

}

namespace Engine {
using Movement::Animator;
}
