#pragma once

#include "Engine/Events/Signal.h"
#include "Engine/Input/Pointer.h"
#include "Engine/Interface/Area.h"
#include "Engine/Interface/Layout.h"
#include "Engine/Objects/Reference.h"

namespace Engine {

class Frame;

// A horizontal scroll view can be inside a vertical one, or the reverse: each takes the drags in its own direction.
class ScrollView : public Component, public IPointerDrag, public IResized {
public:
    explicit ScrollView(Frame& frame) : m_frame(frame) {}
    static constexpr bool NeedsPlace = true;

    Direction direction = Direction::Vertical;
    // The area that moves. Its object must be below this one in the tree. Its anchor and pivot must be at the top, or at
    // the left if it scrolls horizontally.
    Reference<Area> content;

    // Scroll position in units. 0 is the top or the left end.
    float Position() const { return m_position; }
    void SetPosition(float position);
    // The largest scroll position. 0 if all of the content fits.
    float End() const;
    // Length of the scroll view itself, in its direction.
    float WindowLength() const;

    // Fired after every movement, and when the view is enabled or resized.
    Signal<> moved;

    bool CanDragTowards(Vector2 way) const override;
    bool StopsMovement(const Pointer& pointer) override;
    void OnBeginDrag(const Pointer&) override { m_isDragged = true; }
    void OnDrag(const Pointer& pointer) override;
    void OnEndDrag(const Pointer&) override { m_isDragged = false; }
    void OnResized() override { Move(0); }

    RECORD(ScrollView);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    bool IsVertical() const { return direction == Direction::Vertical; }
    void Update();
    void Move(float by);

    Frame& m_frame;
    Subscription m_update;
    float m_position = 0;
    float m_speed = 0;  // units per second
    float m_draggedSinceFrame = 0;
    bool m_isDragged = false;
};

}
