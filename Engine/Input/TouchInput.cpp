#include "Engine/Input/TouchInput.h"

#include <algorithm>

namespace Engine {

namespace {

// A tap that ends within this distance of its start counts even if the finger has slid off the object. In pixels of a
// screen that is 1080 pixels wide.
constexpr float Slip = 48;

// In seconds. Three taps within this time show that the player is not looking. Players who try again every half second
// are slower.
constexpr double TimeOfThreeTaps = 0.95;

template <class Contract>
Object* FindReceiver(Object* object) {
    for (; object; object = object->Parent()) {
        for (const auto& component : object->Components()) {
            if (component->IsActive() && dynamic_cast<Contract*>(component.get())) return object;
        }
    }
    return nullptr;
}

template <class Contract, class Call>
void Tell(const Handle<Object>& object, Call&& call) {
    if (!object) return;
    const auto& components = object->Components();
    for (size_t i = 0; object && i < components.size(); ++i) {
        if (auto* receiver = dynamic_cast<Contract*>(components[i].get())) call(*receiver);
    }
}

}

Object* TouchInput::HitTest(Vector2 position) {
    for (auto* surface : m_surfaces) {
        if (auto* object = surface->HitTest(position)) return object;
    }
    return nullptr;
}

bool TouchInput::IsBlockedFor(const Object& object) const {
    const Object* open = m_letThrough.Get();
    return m_isBlocked && !(open && (&object == open || object.IsBelow(*open)));
}

Object* TouchInput::FindPrice(Vector2 position) {
    auto* button = FindReceiver<IPointerClick>(HitTest(position));
    bool costs = false;
    Tell<IPointerClick>(button, [&](IPointerClick& click) { costs |= click.IgnoresStrayTaps(); });
    return costs ? button : nullptr;
}

void TouchInput::Look() {
    const double now = m_clock.Seconds();
    for (Tap& tap : m_latestTaps) {
        Object* price = tap.isDrag ? nullptr : FindPrice(tap.place);
        if (tap.price.Get() == price) continue;
        tap.price = price;
        tap.newsAt = now;
    }
    std::erase_if(m_latestTaps,
                  [now](const Tap& tap) { return now - std::max(tap.seconds, tap.newsAt.value_or(0)) > 2 * TimeToSee; });
}

void TouchInput::ShowNews() {
    for (Tap& tap : m_latestTaps) tap.newsAt = m_clock.Seconds();
}

bool TouchInput::AddTap(int finger, Vector2 place) {
    Look();
    const double now = m_clock.Seconds();
    const bool isHammering =
        std::ranges::count_if(m_latestTaps, [now](const Tap& tap) { return now - tap.seconds < TimeOfThreeTaps; }) >= 2;
    Tap added{finger, place, now, FindPrice(place)};
    for (const Tap& tap : m_latestTaps) {
        if (!tap.price || !(tap.price == added.price) || !tap.newsAt) continue;
        if (isHammering || now - *tap.newsAt < TimeToSee) added.newsAt = std::max(added.newsAt, tap.newsAt);
    }
    m_latestTaps.push_back(added);
    return added.newsAt.has_value();
}

void TouchInput::MarkAsDrag(int finger) {
    const auto tap = std::ranges::find(m_latestTaps.rbegin(), m_latestTaps.rend(), finger, &Tap::finger);
    if (tap != m_latestTaps.rend()) tap->isDrag = true;
}

void TouchInput::Down(int finger, Vector2 position) {
    const bool isFree = !m_touches.contains(finger) && (m_isMultiTouch || m_touches.empty());
    Touch touch{.pointer = {finger, position, position, {}}};
    if (auto* hit = HitTest(position); hit && isFree && !IsBlockedFor(*hit)) {
        touch.pressTarget = FindReceiver<IPointerPress>(hit);
        touch.clickTarget = FindReceiver<IPointerClick>(hit);
        touch.dragTarget = FindReceiver<IPointerDrag>(hit);
    }
    const bool isStray = AddTap(finger, position);
    if (!touch.pressTarget && !touch.clickTarget && !touch.dragTarget) return;
    bool isCaught = false;
    for (auto* object = touch.dragTarget.Get(); object; object = FindReceiver<IPointerDrag>(object->Parent())) {
        Tell<IPointerDrag>(object, [&](IPointerDrag& drag) { isCaught |= drag.StopsMovement(touch.pointer); });
    }
    if (isCaught) MarkAsDrag(finger);
    if (isCaught || isStray) touch.pressTarget = touch.clickTarget = nullptr;
    m_touches[finger] = touch;
    Tell<IPointerPress>(touch.pressTarget, [&](IPointerPress& press) { press.OnPointerDown(touch.pointer); });
}

void TouchInput::Move(int finger, Vector2 position) {
    const auto found = m_touches.find(finger);
    if (found == m_touches.end()) return;
    Touch& touch = found->second;
    touch.pointer.moved = position - touch.pointer.position;
    touch.pointer.position = position;
    if (!touch.dragTarget) return;

    if (!touch.isDragging) {
        float threshold = 0;
        Tell<IPointerDrag>(touch.dragTarget, [&](IPointerDrag& drag) { threshold = drag.DragThreshold(); });
        if ((position - touch.pointer.start).Length() <= threshold * m_scale) return;
        BeginDrag(touch);
        if (!m_touches.contains(finger)) return;
    }
    // Copies, because the callbacks may end the touch.
    const Pointer pointer = touch.pointer;
    const Handle<Object> dragged = touch.dragTarget;
    Tell<IPointerDrag>(dragged, [&](IPointerDrag& drag) { drag.OnDrag(pointer); });
}

void TouchInput::BeginDrag(Touch& touch) {
    const Vector2 way = touch.pointer.position - touch.pointer.start;
    for (auto* object = touch.dragTarget.Get(); object; object = FindReceiver<IPointerDrag>(object->Parent())) {
        bool follows = false;
        Tell<IPointerDrag>(object, [&](IPointerDrag& drag) { follows |= drag.CanDragTowards(way); });
        if (!follows) continue;
        touch.dragTarget = object;
        break;
    }
    touch.isDragging = true;
    MarkAsDrag(touch.pointer.finger);
    const Touch begun = touch;
    if (!(touch.pressTarget == touch.dragTarget)) {
        touch.pressTarget = nullptr;
        Tell<IPointerPress>(begun.pressTarget, [&](IPointerPress& press) { press.OnPointerCancel(begun.pointer); });
    }
    Tell<IPointerDrag>(begun.dragTarget, [&](IPointerDrag& drag) { drag.OnBeginDrag(begun.pointer); });
}

void TouchInput::Up(int finger, Vector2 position) {
    const auto found = m_touches.find(finger);
    if (found == m_touches.end()) return;
    Touch touch = found->second;
    m_touches.erase(found);
    touch.pointer.moved = position - touch.pointer.position;
    touch.pointer.position = position;

    const Vector2 start = touch.pointer.start;
    const Vector2 place = (position - start).Length() <= Slip * m_scale ? start : position;
    // Test this before OnPointerUp is called, because a released button may move.
    const bool isClick =
        !touch.isDragging && touch.clickTarget && FindReceiver<IPointerClick>(HitTest(place)) == touch.clickTarget.Get();
    Tell<IPointerPress>(touch.pressTarget, [&](IPointerPress& press) { press.OnPointerUp(touch.pointer); });
    if (isClick && touch.clickTarget) {
        if (onClick) onClick(*touch.clickTarget);
        Tell<IPointerClick>(touch.clickTarget, [&](IPointerClick& click) { click.OnPointerClick(touch.pointer); });
    }
    if (touch.isDragging) {
        Tell<IPointerDrag>(touch.dragTarget, [&](IPointerDrag& drag) { drag.OnEndDrag(touch.pointer); });
    }
}

void TouchInput::Lose(int finger) {
    const auto found = m_touches.find(finger);
    if (found == m_touches.end()) return;
    const Touch touch = found->second;
    m_touches.erase(found);
    Tell<IPointerPress>(touch.pressTarget, [&](IPointerPress& press) { press.OnPointerCancel(touch.pointer); });
    if (touch.isDragging) {
        Tell<IPointerDrag>(touch.dragTarget, [&](IPointerDrag& drag) { drag.OnCancelDrag(touch.pointer); });
    }
}

void TouchInput::SetBlocked(bool isBlocked) {
    m_isBlocked = isBlocked;
    std::vector<int> lost;
    for (const auto& [finger, touch] : m_touches) {
        if (isBlocked && (!touch.pressTarget || IsBlockedFor(*touch.pressTarget))) lost.push_back(finger);
    }
    for (const int finger : lost) Lose(finger);
}

DisposableAction TouchInput::LetThrough(Object& object) {
    m_letThrough = object;
    return DisposableAction([this] { m_letThrough = nullptr; });
}

}
