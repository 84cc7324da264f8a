#include "Engine/Interface/ScrollView.h"

#include <algorithm>
#include <cmath>

#include "Engine/Frame/Frame.h"

namespace Engine {

RECORD_MEMBERS(ScrollView, "ScrollView", direction, content)

namespace {

constexpr float SpeedKeptPerSecond = 0.12f;
constexpr float OvershootKeptPerSecond = 0.00002f;
constexpr float SlowestGlide = 20;
// If content is faster than this, in units per second, a touch only stops it and presses nothing.
constexpr float SlowestCatch = 200;
// Beyond its end, content moves by this fraction of the finger's movement.
constexpr float Resistance = 0.4f;

}

void ScrollView::OnEnable() {
    m_update = m_frame.OnPhase(FramePhase::Update, [this] { Update(); });
    Move(0);
}

void ScrollView::OnDisable() {
    m_update.End();
    m_speed = m_draggedSinceFrame = 0;
    m_isDragged = false;
}

float ScrollView::WindowLength() const {
    const Rect& window = Owner().Get<Area>()->LocalRect();
    return IsVertical() ? window.height : window.width;
}

float ScrollView::End() const {
    const Rect& inside = content->LocalRect();
    return std::max(0.0f, (IsVertical() ? inside.height : inside.width) - WindowLength());
}

void ScrollView::SetPosition(float position) {
    // The content's size may have changed since the last layout.
    content->LayOut();
    m_speed = 0;
    m_position = std::clamp(position, 0.0f, End());
    Move(0);
}

void ScrollView::Move(float by) {
    m_position += by;
    // When the position grows, vertical content moves up, and horizontal content moves to the left. The y axis points
    // up.
    if (IsVertical()) {
        content->offset.y = m_position;
    } else {
        content->offset.x = -m_position;
    }
    moved.Fire();
}

bool ScrollView::CanDragTowards(Vector2 way) const { return (std::abs(way.y) >= std::abs(way.x)) == IsVertical(); }

bool ScrollView::StopsMovement(const Pointer&) { return std::abs(std::exchange(m_speed, 0.0f)) > SlowestCatch; }

void ScrollView::OnDrag(const Pointer& pointer) {
    const float scale = Owner().WorldMatrix().MeanScale();
    if (scale <= 0) return;
    float by = (IsVertical() ? pointer.moved.y : -pointer.moved.x) / scale;
    const bool isBeyond = m_position + by < 0 || m_position + by > End();
    if (isBeyond) by *= Resistance;
    m_draggedSinceFrame += by;
    Move(by);
}

void ScrollView::Update() {
    const auto seconds = static_cast<float>(m_frame.Delta(TimeKind::Unscaled));
    if (seconds <= 0) return;
    const float dragged = std::exchange(m_draggedSinceFrame, 0.0f);
    if (m_isDragged) {
        m_speed = Math::Lerp(m_speed, dragged / seconds, 0.5f);
        return;
    }
    const float nearest = std::clamp(m_position, 0.0f, End());
    if (std::abs(m_position - nearest) > 0.5f) {
        const float kept = std::pow(OvershootKeptPerSecond, seconds);
        m_speed *= kept;
        Move((nearest - m_position) * (1 - kept) + m_speed * seconds);
    } else if (m_position != nearest) {
        m_speed = 0;
        Move(nearest - m_position);
    } else if (std::abs(m_speed) > SlowestGlide) {
        m_speed *= std::pow(SpeedKeptPerSecond, seconds);
        Move(m_speed * seconds);
    } else {
        m_speed = 0;
    }
}

}
