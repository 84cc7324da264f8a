#pragma once

#include <functional>

#include "Engine/Events/Signal.h"
#include "Engine/Input/Pointer.h"
#include "Engine/Interface/Area.h"
#include "Engine/Interface/Layout.h"
#include "Engine/Objects/Reference.h"

namespace Engine {

class Frame;

// A window onto something larger, moved by the finger. It glides on after a throw, and springs back from its ends.
class ScrollView : public Component, public IPointerPress, public IPointerDrag {
public:
    explicit ScrollView(Frame& frame) : m_frame(frame) {}

    Direction direction = Direction::Vertical;
    // What moves; an area below this one. It begins at the top or at the left.
    Reference<Area> content;

    // How far the content has moved from its beginning, in units. 0 is the top or the left end.
    float Position() const { return m_position; }
    void SetPosition(float position);
    // The farthest that it rests at; 0 when all of the content fits.
    float End() const;
    void Stop() { m_speed = 0; }

    // Fired after every movement.
    Signal<> moved;

    void OnPointerDown(const Pointer&) override { Stop(); }
    void OnPointerUp(const Pointer&) override {}
    void OnBeginDrag(const Pointer&) override { m_isDragged = true; }
    void OnDrag(const Pointer& pointer) override;
    void OnEndDrag(const Pointer&) override { m_isDragged = false; }

    RECORD(ScrollView);

protected:
    void OnEnable() override;
    void OnDisable() override { m_update.End(); }

private:
    void Update();
    void Move(float by);

    Frame& m_frame;
    Subscription m_update;
    float m_position = 0;
    float m_speed = 0;  // units a second
    float m_draggedSinceFrame = 0;
    bool m_isDragged = false;
};

// Shows any number of equal items in a scroll view with only as many objects as are seen at once. It stands on the
// scroll view's content.
class RecyclingList : public Component {
public:
    float itemSize = 100;
    float spacing = 0;
    Reference<ScrollView> view;

    // `make` gives a new item below `parent`; `fill` has an item show the entry of an index, again and again.
    void Show(size_t count, std::function<Object&(Object& parent)> make, std::function<void(Object& item, size_t index)> fill);
    // Has every item that is seen show its entry anew.
    void Refresh();
    void ScrollTo(size_t index);

    RECORD(RecyclingList);

private:
    struct Item {
        Handle<Object> object;
        size_t index = SIZE_MAX;
    };

    void Update();

    size_t m_count = 0;
    std::function<Object&(Object&)> m_make;
    std::function<void(Object&, size_t)> m_fill;
    std::vector<Item> m_items;
    Subscription m_moved;
};

}
