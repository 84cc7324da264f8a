#pragma once

#include <functional>
#include <map>
#include <vector>

#include "Engine/Events/DisposableAction.h"
#include "Engine/Frame/Clock.h"
#include "Engine/Input/Pointer.h"
#include "Engine/Objects/Object.h"

namespace Engine {

class ITouchSurface {
public:
    virtual ~ITouchSurface() = default;
    // The topmost object at this position in the window. Null if there is none; the touch then goes to the next
    // surface.
    virtual Object* HitTest(Vector2 position) = 0;
};

// A touch can press one object and drag another, such as a button and the list around it. In this case, the press is
// cancelled when the drag begins.
class TouchInput {
public:
    explicit TouchInput(const Clock& clock) : m_clock(clock) {}

    // Add the front surface first.
    void AddSurface(ITouchSurface& surface) { m_surfaces.push_back(&surface); }

    // Window pixels per pixel of a screen that is 1080 pixels wide.
    void SetScale(float scale) { m_scale = scale; }

    void Down(int finger, Vector2 position);
    void Move(int finger, Vector2 position);
    void Up(int finger, Vector2 position);
    // The touch was cancelled by the system.
    void Lose(int finger);

    // Touches that have already begun are cancelled.
    void SetBlocked(bool isBlocked);
    bool IsBlocked() const { return m_isBlocked; }
    // Until the result is destroyed, this object can be touched even while touches are blocked. Only one object at a time.
    DisposableAction LetThrough(Object& object);

    // Number of touches in a row at about the same place, including the latest one. Blocked touches count too. After a
    // pause of a second, a new row begins.
    int RepeatedTouches() const { return m_repeatedTouches; }

    void SetMultiTouch(bool isOn) { m_isMultiTouch = isOn; }

    // Called for every click with the clicked object, before its OnPointerClick.
    std::function<void(Object&)> onClick;

private:
    struct Touch {
        Pointer pointer;
        Handle<Object> pressTarget;
        Handle<Object> clickTarget;
        Handle<Object> dragTarget;
        bool isDragging = false;
    };
    struct Tap {
        int finger = 0;
        Vector2 place;
        double seconds = 0;
        double timeToSee = 0;   // for so long, later taps in this place can be stray
        Handle<Object> target;  // null if the tap was blocked or stray
    };

    Object* HitTest(Vector2 position);
    bool IsBlockedFor(const Object& object) const;
    // Returns whether the tap is a stray one that `target` ignores. `target` is the object at this place, even if the tap
    // is blocked.
    bool AddTap(int finger, Vector2 place, Object* target, bool isBlocked);
    // Call this if the latest touch of the finger is not a tap after all.
    void RemoveTap(int finger);
    void BeginDrag(Touch& touch);

    const Clock& m_clock;
    std::vector<ITouchSurface*> m_surfaces;
    std::map<int, Touch> m_touches;
    std::vector<Tap> m_latestTaps;
    float m_scale = 1;
    bool m_isBlocked = false;
    Handle<Object> m_letThrough;
    Vector2 m_latestPlace;
    double m_latestSeconds = 0;
    int m_repeatedTouches = 0;
    bool m_isMultiTouch = false;
};

}
