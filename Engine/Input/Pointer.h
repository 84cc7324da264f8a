#pragma once

#include "Engine/Math/Vector2.h"

namespace Engine {

// A finger on the glass, or the pressed mouse. Positions are pixels from the lower left corner of the window.
struct Pointer {
    int finger = 0;
    Vector2 position;
    Vector2 start;
    Vector2 moved;  // since the last event
};

// What a component fulfils to be touched. An event goes to the object that was hit, or to the nearest one above it whose
// components want it.
class IPointerPress {
public:
    virtual void OnPointerDown(const Pointer& pointer) = 0;
    // The finger was lifted, wherever it is by now.
    virtual void OnPointerUp(const Pointer& pointer) = 0;
    // In place of OnPointerUp when the player did not lift the finger: a call came in, touches were blocked, or something
    // else began to be dragged. Nothing that a lifted finger decides may happen now.
    virtual void OnPointerCancel(const Pointer& pointer) { OnPointerUp(pointer); }

protected:
    ~IPointerPress() = default;
};

class IPointerClick {
public:
    // Pressed and lifted over the same object without having been dragged.
    virtual void OnPointerClick(const Pointer& pointer) = 0;

protected:
    ~IPointerClick() = default;
};

class IPointerDrag {
public:
    // How far a finger moves before it drags, in pixels of a screen that is 1080 wide. With 0 it drags at once.
    virtual float DragThreshold() const { return 20; }
    // Whether it goes along with a movement that begins in this direction. If not, the next one above it may.
    virtual bool Follows(Vector2 /*way*/) const { return true; }
    // A finger came down that may drag this. True if it only stops what was gliding along, and presses nothing.
    virtual bool Catches(const Pointer&) { return false; }
    virtual void OnBeginDrag(const Pointer& pointer) = 0;
    virtual void OnDrag(const Pointer& pointer) = 0;
    virtual void OnEndDrag(const Pointer& pointer) = 0;
    // In place of OnEndDrag when the touch was taken away.
    virtual void OnCancelDrag(const Pointer& pointer) { OnEndDrag(pointer); }

protected:
    ~IPointerDrag() = default;
};

}
