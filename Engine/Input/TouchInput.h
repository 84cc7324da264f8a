#pragma once

#include <functional>
#include <map>
#include <optional>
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
//
// Players need a moment to see something new. Until then, a button that costs something ignores taps in a place where
// something else was before. It also ignores players who have hammered on this place since then.
class TouchInput {
public:
    // In seconds. Windows that open by themselves ignore all touches for so long; see BlockWhileAppearing in
    // BlockableInput.h.
    static constexpr double TimeToSee = 0.65;

    explicit TouchInput(const Clock& clock) : m_clock(clock) {}

    // Add the front surface first.
    void AddSurface(ITouchSurface& surface) { m_surfaces.push_back(&surface); }

    // Window pixels per pixel of a screen that is 1080 pixels wide.
    void SetScale(float scale) { m_scale = scale; }

    // Notices what has changed where the player has just tapped. Call this in each frame.
    void Look();
    // Call this if the latest tap has changed what its button does. The button then counts as new.
    void ShowNews();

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
        Handle<Object> price;          // the button that is there now, if it costs something
        std::optional<double> newsAt;  // when `price` appeared, if the tap was meant for something else
        bool isDrag = false;
    };

    Object* HitTest(Vector2 position);
    bool IsBlockedFor(const Object& object) const;
    Object* FindPrice(Vector2 position);
    // Returns whether the tap is a stray one. Call this for blocked taps, too.
    bool AddTap(int finger, Vector2 place);
    // Call this if the latest touch of the finger is not a tap after all.
    void MarkAsDrag(int finger);
    void BeginDrag(Touch& touch);

    const Clock& m_clock;
    std::vector<ITouchSurface*> m_surfaces;
    std::map<int, Touch> m_touches;
    std::vector<Tap> m_latestTaps;
    float m_scale = 1;
    bool m_isBlocked = false;
    Handle<Object> m_letThrough;
    bool m_isMultiTouch = false;
};

}
