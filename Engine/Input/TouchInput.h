#pragma once

#include <functional>
#include <map>
#include <vector>

#include "Engine/Input/Pointer.h"
#include "Engine/Objects/Object.h"

namespace Engine {

// Something that can be touched as a whole: the interface, and the board behind it.
class ITouchSurface {
public:
    virtual ~ITouchSurface() = default;
    // The uppermost object at a place of the window, or null if the touch goes through to what lies behind.
    virtual Object* HitTest(Vector2 position) = 0;
};

// Leads touches to the objects below them. What is pressed is released when something else begins to be dragged, as a
// button is when its list moves.
class TouchInput {
public:
    // Surfaces are asked in the order in which they were added, the front one first.
    void AddSurface(ITouchSurface& surface) { m_surfaces.push_back(&surface); }

    // Pixels of the window for each one of a screen that is 1080 wide.
    void SetScale(float scale) { m_scale = scale; }

    void Down(int finger, Vector2 position);
    void Move(int finger, Vector2 position);
    void Up(int finger, Vector2 position);
    // The touch was taken away from the player: it ends without a click, and a drag is cancelled.
    void Lose(int finger);

    // While blocked, nothing is touched; touches under way are lost.
    void SetBlocked(bool isBlocked);
    bool IsBlocked() const { return m_isBlocked; }
    // How often a finger has come down in vain, since the beginning.
    int IgnoredTouches() const { return m_ignoredTouches; }

    // Unless this is on, only one finger counts until it is lifted. One that rests where there is nothing to touch never
    // does.
    void SetMultiTouch(bool isOn) { m_isMultiTouch = isOn; }

    // Called with the object of every click, before its components hear of it.
    std::function<void(Object&)> onClick;

private:
    struct Touch {
        Pointer pointer;
        Handle<Object> pressed;  // who was told of the press
        Handle<Object> clicked;  // who will be told of the click
        Handle<Object> dragged;
        bool isDragging = false;
    };

    Object* HitTest(Vector2 position);
    void BeginDrag(Touch& touch);

    std::vector<ITouchSurface*> m_surfaces;
    std::map<int, Touch> m_touches;
    float m_scale = 1;
    bool m_isBlocked = false;
    int m_ignoredTouches = 0;
    bool m_isMultiTouch = false;
};

}
