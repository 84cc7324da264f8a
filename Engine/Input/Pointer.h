#pragma once

#include "Engine/Math/Vector2.h"

namespace Engine {

// Positions are pixels from the lower left corner of the window.
struct Pointer {
    int finger = 0;
    Vector2 position;
    Vector2 start;
    Vector2 moved;  // since the last event
};

// Interfaces for components that react to touches. An event goes to the nearest object that has a component with the
// interface: the object that was hit, or one of its parents.
class IPointerPress {
public:
    virtual void OnPointerDown(const Pointer& pointer) = 0;
    // The finger may be outside the object by now.
    virtual void OnPointerUp(const Pointer& pointer) = 0;
    // Called instead of OnPointerUp if the player didn't lift the finger: a phone call came in, touches were blocked,
    // or the finger now drags another object, such as the list around a button. Override this function if OnPointerUp
    // triggers an action.
    virtual void OnPointerCancel(const Pointer& pointer) { OnPointerUp(pointer); }

protected:
    ~IPointerPress() = default;
};

class IPointerClick {
public:
    // Called when the finger is lifted over the object that it pressed, or slightly beside it. Not called after a drag.
    virtual void OnPointerClick(const Pointer& pointer) = 0;
    // If true, taps that were meant for something else in the same place don't click the object; see TouchInput. For
    // buttons that cost something.
    virtual bool IgnoresStrayTaps() const { return false; }

protected:
    ~IPointerClick() = default;
};

class IPointerDrag {
public:
    // In pixels of a screen that is 1080 pixels wide. A finger that presses a button can slip by 30 pixels.
    virtual float DragThreshold() const { return 32; }
    // If false, the drag goes to the nearest parent that accepts it. If no parent does, the drag goes to this object
    // anyway.
    virtual bool CanDragTowards(Vector2 /*way*/) const { return true; }
    // Called at the start of each touch. Returns true if the object was still gliding and the touch only stops it. The
    // touch then presses and clicks nothing.
    virtual bool StopsMovement(const Pointer&) { return false; }
    virtual void OnBeginDrag(const Pointer& pointer) = 0;
    virtual void OnDrag(const Pointer& pointer) = 0;
    virtual void OnEndDrag(const Pointer& pointer) = 0;
    virtual void OnCancelDrag(const Pointer& pointer) { OnEndDrag(pointer); }

protected:
    ~IPointerDrag() = default;
};

}
