#pragma once

#include "Engine/Events/Signal.h"
#include "Engine/Input/Pointer.h"
#include "Engine/Interface/Area.h"
#include "Engine/Interface/Layout.h"
#include "Engine/Objects/Reference.h"

namespace Engine {

class Frame;

// A window onto something larger, moved by the finger. It glides on after a throw, and springs back from its ends. In one
// that scrolls the other way it leaves that way to it.
class ScrollView : public Component, public IPointerDrag, public IResized {
public:
    explicit ScrollView(Frame& frame) : m_frame(frame) {}
    static constexpr bool NeedsPlace = true;

    Direction direction = Direction::Vertical;
    // What moves; an area below this one. It is tied to the top or to the left, with its pivot there.
    Reference<Area> content;

    // How far the content has moved from its beginning, in units. 0 is the top or the left end.
    float Position() const { return m_position; }
    void SetPosition(float position);
    // The farthest that it rests at; 0 when all of the content fits.
    float End() const;
    // How much of the content is seen at once.
    float WindowLength() const;

    // Fired after every movement, and when the window has another size.
    Signal<> moved;

    bool Follows(Vector2 way) const override;
    bool Catches(const Pointer& pointer) override;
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
    float m_speed = 0;  // units a second
    float m_draggedSinceFrame = 0;
    bool m_isDragged = false;
};

}
