#pragma once

#include <functional>
#include <map>
#include <vector>

#include "Engine/Input/Pointer.h"
#include "Engine/Objects/Object.h"

namespace Engine {

// A group of objects that can be touched, such as the interface, or the board behind it.
class ITouchSurface {
public:
    virtual ~ITouchSurface() = default;
    // The topmost object at this position in the window. Null if there is none; the touch then goes to the next
    // surface.
    virtual Object* HitTest(Vector2 position) = 0;
};

// Sends touches to the objects under them. A touch can press one object and drag another, such as a button and the list
// around it. In this case, the press is cancelled when the drag begins.
class TouchInput {
public:
    // Surfaces are tested in the order in which they were added. Add the front one first.
    void AddSurface(ITouchSurface& surface) { m_surfaces.push_back(&surface); }

    // Window pixels per pixel of a screen that is 1080 pixels wide.
    void SetScale(float scale) { m_scale = scale; }

    void Down(int finger, Vector2 position);
    void Move(int finger, Vector2 position);
    void Up(int finger, Vector2 position);
    // The touch was cancelled by the system. It ends without a click, and its drag is cancelled.
    void Lose(int finger);

    // While blocked, new touches are ignored. Touches that have already begun are cancelled.
    void SetBlocked(bool isBlocked);
    bool IsBlocked() const { return m_isBlocked; }

    // Number of touches in a row at about the same place, including the latest one. Blocked touches count too.
    int RepeatedTouches() const { return m_repeatedTouches; }

    // If multi-touch is off, other fingers are ignored until the first one is lifted. A finger on an empty part of the
    // screen does not block the others.
    void SetMultiTouch(bool isOn) { m_isMultiTouch = isOn; }

    // Called for every click with the clicked object, before its OnPointerClick.
    std::function<void(Object&)> onClick;

private:
    struct Touch {
        Pointer pointer;
        Handle<Object> pressed;  // has received OnPointerDown
        Handle<Object> clicked;  // receives OnPointerClick if the touch is a click
        Handle<Object> dragged;
        bool isDragging = false;
    };

    Object* HitTest(Vector2 position);
    void BeginDrag(Touch& touch);

    std::vector<ITouchSurface*> m_surfaces;
    std::map<int, Touch> m_touches;
    float m_scale = 1;
    bool m_isBlocked = false;
    Vector2 m_latestPlace;
    int m_repeatedTouches = 0;
    bool m_isMultiTouch = false;
};

}
