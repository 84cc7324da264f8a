#include "Engine/Interface/ScrollView.h"

#include <algorithm>
#include <cmath>

#include "Engine/Frame/Frame.h"
#include "Engine/Interface/Interface.h"

namespace Engine {

RECORD_MEMBERS(ScrollView, "ScrollView", direction, content)
RECORD_MEMBERS(RecyclingList, "RecyclingList", itemSize, spacing, view)

namespace {

// How fast a thrown content slows down, and how fast one beyond its end comes back: what is left after a second.
constexpr float Glide = 0.12f;
constexpr float Return = 0.00002f;
constexpr float SlowestGlide = 20;

}

void ScrollView::OnEnable() {
    m_update = m_frame.OnPhase(FramePhase::Update, [this] { Update(); });
    Move(0);
}

float ScrollView::End() const {
    const Rect& window = Owner().Get<Area>()->LocalRect();
    const Rect& inside = content->LocalRect();
    return std::max(0.0f, direction == Direction::Vertical ? inside.height - window.height : inside.width - window.width);
}

void ScrollView::SetPosition(float position) {
    m_speed = 0;
    m_position = std::clamp(position, 0.0f, End());
    Move(0);
}

void ScrollView::Move(float by) {
    m_position += by;
    // Content that is anchored to the beginning moves up, or to the left.
    if (direction == Direction::Vertical) {
        content->offset.y = m_position;
    } else {
        content->offset.x = -m_position;
    }
    moved.Fire();
}

void ScrollView::OnDrag(const Pointer& pointer) {
    const float scale = Owner().WorldMatrix().MeanScale();
    if (scale <= 0) return;
    float by = direction == Direction::Vertical ? pointer.moved.y / scale : -pointer.moved.x / scale;
    const bool isBeyond = m_position + by < 0 || m_position + by > End();
    if (isBeyond) by *= 0.4f;
    m_draggedSinceFrame += by;
    Move(by);
}

void ScrollView::Update() {
    const auto seconds = static_cast<float>(m_frame.Delta(TimeKind::Unscaled));
    if (seconds <= 0) return;
    if (m_isDragged) {
        m_speed = Math::Lerp(m_speed, m_draggedSinceFrame / seconds, 0.5f);
        m_draggedSinceFrame = 0;
        return;
    }
    m_draggedSinceFrame = 0;
    const float nearest = std::clamp(m_position, 0.0f, End());
    if (std::abs(m_position - nearest) > 0.5f) {
        m_speed *= std::pow(Return, seconds);
        Move((nearest - m_position) * (1 - std::pow(Return, seconds)) + m_speed * seconds);
    } else if (m_position != nearest) {
        m_speed = 0;
        Move(nearest - m_position);
    } else if (std::abs(m_speed) > SlowestGlide) {
        m_speed *= std::pow(Glide, seconds);
        Move(m_speed * seconds);
    } else {
        m_speed = 0;
    }
}

void RecyclingList::Show(size_t count, std::function<Object&(Object&)> make,
                         std::function<void(Object&, size_t)> fill) {
    for (auto& item : m_items) {
        if (item.object) item.object->Destroy();
    }
    m_items.clear();
    m_count = count;
    m_make = std::move(make);
    m_fill = std::move(fill);
    auto& area = *Owner().Get<Area>();
    const float length = std::max(0.0f, static_cast<float>(count) * (itemSize + spacing) - spacing);
    (view->direction == Direction::Vertical ? area.size.y : area.size.x) = length;
    m_moved = view->moved.Subscribe([this] { Update(); });
    Update();
}

void RecyclingList::Refresh() {
    for (auto& item : m_items) item.index = SIZE_MAX;
    Update();
}

void RecyclingList::ScrollTo(size_t index) {
    const Rect& window = view->Owner().Get<Area>()->LocalRect();
    const float seen = view->direction == Direction::Vertical ? window.height : window.width;
    view->SetPosition(static_cast<float>(index) * (itemSize + spacing) - (seen - itemSize) / 2);
}

void RecyclingList::Update() {
    const bool isVertical = view->direction == Direction::Vertical;
    const Rect& window = view->Owner().Get<Area>()->LocalRect();
    const float step = std::max(1.0f, itemSize + spacing);
    const auto visible = static_cast<size_t>((isVertical ? window.height : window.width) / step) + 2;
    const auto first = static_cast<size_t>(std::max(0.0f, view->Position() / step));
    const size_t last = std::min(m_count, first + visible);

    while (m_items.size() < std::min(visible, m_count)) m_items.push_back({m_make(Owner()), SIZE_MAX});
    // Each entry has its item by the rest of a division, so that scrolling by one changes one.
    for (size_t index = first; index < last; ++index) {
        Item& item = m_items[index % m_items.size()];
        if (item.index == index || !item.object) continue;
        item.index = index;
        auto& area = *item.object->Get<Area>();
        const float at = static_cast<float>(index) * step;
        if (isVertical) {
            area.anchor = {{0, 1}, {1, 1}};
            area.pivot = {0.5f, 1};
            area.offset = {0, -at};
            area.size = {0, itemSize};
        } else {
            area.anchor = {{0, 0}, {0, 1}};
            area.pivot = {0, 0.5f};
            area.offset = {at, 0};
            area.size = {itemSize, 0};
        }
        m_fill(*item.object, index);
    }
}

}
