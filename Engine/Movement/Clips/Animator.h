#pragma once

#include "Engine/Events/Signal.h"
#include "Engine/Movement/Clips/Clip.h"
#include "Engine/Objects/Object.h"
#include "Engine/Tasks/TaskSource.h"

#include <map>
#include <optional>

namespace Engine::Movement {

class ClipLibrary;

// Plays animation clips for an object and the objects below it, one at a time. Code can start a clip directly. It can
// also set parameters; rules in the clip file then select the next clip.
//
// The start clip plays each time the object is activated, unless `Play` was called while the object was inactive. If a
// clip and a tween change the same value, the clip wins, unless the tween has `InLateUpdate`. After its clip has ended,
// an animator changes nothing.
class Animator : public Component {
public:
    explicit Animator(ClipLibrary& library) : m_library(library) {}

    std::string clips;  // address of the clip file
    std::string start;  // name of the clip to start with, if it isn't the first one
    float speed = 1;
    bool unscaled = false;
    RECORD(Animator);

    // Plays a clip at once, starting at the fraction `part` of its length. If the object is inactive, the clip plays as
    // soon as the object is activated.
    void Play(std::string_view clip, float part = 0);
    // Shows one moment of a clip and stays there.
    void Show(std::string_view clip, float part = 0);
    // Stops the current clip and leaves all values as they are, until a clip is played again.
    void Stop();

    // Plays a clip and waits for its end. Returns false if the end isn't reached, for example because another clip is
    // played, the animator is stopped, or it isn't active.
    Task<bool> PlayToEnd(std::string_view clip, CancellationToken token = {});

    // Parameters. A trigger is a flag that is reset as soon as it has started a clip.
    void SetFlag(std::string_view name, bool isOn) { SetNumber(name, isOn ? 1.0f : 0.0f); }
    void SetNumber(std::string_view name, float value);
    void SetTrigger(std::string_view name);
    void ResetTrigger(std::string_view name) { SetFlag(name, false); }

    // The current clip. Changed parameters are applied first, and may switch to another clip.
    const Clip& Current();
    // Progress of the current clip, from 0 to 1. Each further round of a looping clip adds 1.
    float Progress();
    const ClipSet& Clips();

    // Resets all parameters and everything that the clips have changed, and plays the start clip.
    void Reset();

    // Advances the clip by hand. Normally, it advances with every frame.
    void Advance(float seconds);

    // Fired for each event of a clip, when the clip reaches it.
    Signal<const ClipEvent&> event;

    // Loads the clip file, and finds the objects and components that its clips change. The template loader calls this.
    void AfterLoad();

protected:
    void OnAwake() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    // A value that the clips change, and the object or component that has it.
    struct Bound {
        std::shared_ptr<const bool> life;
        Engine::Object* object = nullptr;
        void* record = nullptr;  // the component that has the member
        Numbers rest{};          // value before any clip has changed it
        std::string restText;
        bool isMoved = false;
        // After a clip was interrupted: its final key for this value. `Apply` sets the value to that key, as if the clip
        // had reached its end, unless the next clip changes the value itself.
        const ClipKey* goal = nullptr;
        Numbers blendFrom{};
    };

    struct Parameter {
        float value = 0;
        bool isTrigger = false;
    };

    const Clip& StartClip() const;
    const Clip* FindClip(std::string_view name);
    void Enter(const Clip& clip, float part, float blendSeconds);
    void ApplyChanges();
    bool TryChange(const ClipChange& change);
    void Apply();
    void FireEvents();
    void Interrupt();

    Bound Bind(const ClipField& field) const;
    Numbers Read(std::size_t field) const;
    void Write(std::size_t field, const Numbers& numbers, const std::string& text, double weight = 1);
    void WriteNumbers(std::size_t field, const Numbers& numbers, double weight);
    void WriteText(std::size_t field, const std::string& text);

    ClipLibrary& m_library;
    const ClipSet* m_set = nullptr;
    std::vector<Bound> m_bound;  // one for each field of the set
    std::map<std::string, Parameter, std::less<>> m_parameters;
    bool m_hasChangedParameters = false;  // a rule of the clip file may now select another clip

    const Clip* m_clip = nullptr;
    // Incremented when a clip starts or the animator is disabled. If that happens during an update, the update ends.
    std::uint32_t m_entry = 0;
    bool m_hasEnded = true;
    float m_time = 0;
    float m_waiting = 0;  // seconds since the clip was last updated
    int m_rounds = 0;
    std::size_t m_nextEvent = 0;
    float m_blendSeconds = 0;
    float m_blended = 0;
    bool m_playsStartClip = true;  // whether the start clip plays at the next activation
    bool m_isStopped = false;
    std::optional<TaskSource<bool>> m_end;
    Subscription m_update;
};

}

namespace Engine {
using Movement::Animator;
}
