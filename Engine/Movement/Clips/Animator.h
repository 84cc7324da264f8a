#pragma once

#include "Engine/Events/Signal.h"
#include "Engine/Movement/Clips/Clip.h"
#include "Engine/Objects/Object.h"
#include "Engine/Tasks/TaskSource.h"

#include <map>
#include <optional>

namespace Engine::Movement {

class ClipLibrary;

// Plays one animation clip at a time, for an object and the objects below it.
//
// The start clip plays each time the object is activated, unless `Play` was called while the object was inactive. If a
// clip and a tween change the same value, the clip wins. After its clip has ended, an animator changes nothing.
class Animator : public Component {
public:
    explicit Animator(ClipLibrary& library) : m_library(library) {}

    std::string clips;  // address of the clip file
    std::string start;  // name of the clip to start with, if it isn't the first one
    float speed = 1;
    bool unscaled = false;
    RECORD(Animator);

    // If the object is inactive, the clip plays as soon as the object is activated.
    void Play(std::string_view clip, float startFraction = 0);
    // Shows one moment of a clip and stays there.
    void Show(std::string_view clip, float startFraction = 0);
    // Stops the current clip and leaves all values as they are, until a clip is played again.
    void Stop();

    // Returns false if the end isn't reached, for example because another clip is played, the animator is stopped, or
    // it isn't active.
    Task<bool> PlayToEnd(std::string_view clip, CancellationToken token = {});

    // The rules of the clip file can switch to another clip when a parameter changes. A trigger is a flag that is reset
    // as soon as it has started a clip.
    void SetFlag(std::string_view name, bool isOn) { SetNumber(name, isOn ? 1.0f : 0.0f); }
    void SetNumber(std::string_view name, float value);
    void SetTrigger(std::string_view name);
    void ResetTrigger(std::string_view name) { SetFlag(name, false); }

    // Changed parameters are applied first, and may switch to another clip.
    const Clip& Current();
    // Progress of the current clip, from 0 to 1. Each further round of a looping clip adds 1.
    float Progress();
    const ClipSet& Clips();

    // Resets all parameters and everything that the clips have changed, and plays the start clip.
    void Reset();

    // Advances the clip by hand. Normally, it advances with every frame.
    void Advance(float seconds);

    Signal<const ClipEvent&> event;

    // Loads the clip file, and finds the objects and components that its clips change. The template loader calls this.
    void AfterLoad();

protected:
    void OnAwake() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    struct BoundField {
        std::shared_ptr<const bool> life;
        Engine::Object* object = nullptr;
        void* record = nullptr;  // the component that has the member
        Numbers original{};
        std::string originalText;
        bool isMoved = false;
        // After a clip was interrupted: its final key for this value. `WriteValues` sets the value to that key, as if
        // the clip had reached its end, unless the next clip changes the value itself.
        const ClipKey* goal = nullptr;
        Numbers blendFrom{};
    };

    struct Parameter {
        float value = 0;
        bool isTrigger = false;
    };

    const Clip& StartClip() const;
    const Clip* FindClip(std::string_view name);
    void Enter(const Clip& clip, float startFraction, float blendSeconds);
    void ApplyChanges();
    bool TryChange(const ClipChange& change);
    void WriteValues();
    void FireEvents();
    void InterruptPlayToEnd();

    BoundField Bind(const ClipField& field) const;
    Numbers Read(std::size_t field) const;
    void Write(std::size_t field, const Numbers& numbers, const std::string& text, double weight = 1);
    void WriteNumbers(std::size_t field, const Numbers& numbers, double weight);
    void WriteText(std::size_t field, const std::string& text);

    ClipLibrary& m_library;
    const ClipSet* m_set = nullptr;
    std::vector<BoundField> m_bound;  // one for each field of the set
    std::map<std::string, Parameter, std::less<>> m_parameters;
    bool m_hasChangedParameters = false;  // a rule of the clip file may now select another clip

    const Clip* m_clip = nullptr;
    // Incremented when a clip starts or the animator is disabled. If that happens during an update, the update ends.
    std::uint32_t m_entry = 0;
    bool m_hasEnded = true;
    float m_time = 0;
    float m_secondsSinceUpdate = 0;
    int m_rounds = 0;
    std::size_t m_nextEvent = 0;
    float m_blendSeconds = 0;
    float m_blended = 0;
    bool m_playsStartClipOnEnable = true;
    bool m_isStopped = false;
    std::optional<TaskSource<bool>> m_end;
    Subscription m_update;
};

}

namespace Engine {
using Movement::Animator;
}
