/*
 * Flattens the active objects below the root into a list of steps, which then serves to lay out,
 * draw and hit-test the canvases. The list is gathered again only after the tree has changed.
 * Layout goes over it in passes until no component reacts to a new size or the pass limit is
 * reached. Parents stand before their children and each step knows where its subtree ends, so
 * loops can go down, up or past a subtree by index. Drawing relies on the steps and canvas order
 * of the last layout, whereas a hit test lays out first.
 */
#include "Engine/Interface/Interface.h"

#include <algorithm>
#include <cassert>

#include "Engine/Drawing/Painter.h"
#include "Engine/Events/DisposableAction.h"
#include "Engine/Interface/Graphic.h"
#include "Engine/Interface/Layout.h"

namespace Engine {

RECORD_MEMBERS(Canvas, "Canvas", order, reference)
RECORD_MEMBERS(CanvasGroup, "CanvasGroup", alpha, interactable, blocksTouches)
RECORD_MEMBERS(Clip, "Clip")
RECORD_MEMBERS(SafeArea, "SafeArea")
RECORD_MEMBERS(Graphic, "Graphic", color, touchable, padding)

namespace {

// Another pass is needed when components react to a new size, because they may change sizes again.
constexpr int MaxLayoutPasses = 4;

}

void Graphic::OnAwake() {
    m_area = Owner().Get<Engine::Area>();
    assert(m_area && "a Graphic needs an Area on its object");
}
void Graphic::OnEnable() { m_area->TreeChanged(); }
void Graphic::OnDisable() { m_area->TreeChanged(); }

Rect Graphic::LocalRect() const {
    const Rect rect = m_area->LocalRect().Inside(padding);
    return {rect.x, rect.y, std::max(0.0f, rect.width), std::max(0.0f, rect.height)};
}

void Interface::SetWindow(Vector2 size, const Insets& safeArea) {
    m_window = size;
    m_safeArea = safeArea;
}

void Interface::Gather() {
    // Cleared before the walk, so that a change reported during it leads to another one.
    m_hasTreeChanged = false;
    m_steps.clear();
    m_canvases.clear();
    for (const auto& child : m_root.Children()) Gather(*child, NoParent);
}

// Adds the object and its descendants in tree order. An inactive object or canvas drops its whole
// subtree. An object without an area, or above the outermost canvas, gets no step, and its
// children are gathered with the same parent.
void Interface::Gather(Object& object, size_t parent) {
    if (!object.IsActive()) return;
    auto* area = object.Get<Area>();
    if (area) area->FindParts();
    const Canvas* canvas = area ? area->m_parts.canvas : nullptr;
    if (canvas && !canvas->IsActive()) return;
    if (!area || (parent == NoParent && !canvas)) {
        for (const auto& child : object.Children()) Gather(*child, parent);
        return;
    }
    const size_t index = m_steps.size();
    m_steps.push_back({area, parent, 0});
    if (canvas) m_canvases.push_back(index);

    const Area::Parts& parts = area->m_parts;
    Layout* around = parent == NoParent ? nullptr : PartsOf(parent).layout;
    area->m_isPlacedByLayout = around && around->IsActive() && !(parts.element && parts.element->ignored);
    if (area->m_isPlacedByLayout) around->m_members.push_back(area);

    // Must happen before the children are gathered, because they add themselves to this list.
    if (parts.layout) parts.layout->m_members.clear();
    for (const auto& child : object.Children()) Gather(*child, index);
    // Accessed by index, because adding the children may have moved the steps in memory.
    m_steps[index].end = m_steps.size();
}

void Interface::LayOut() {
    // A call made during a layout, for example by a component that reacts to its new size, returns
    // at once.
    if (std::exchange(m_isLayingOut, true)) return;
    const DisposableAction done([this] { m_isLayingOut = false; });
    for (int i = 0; i < MaxLayoutPasses; ++i) {
        if (m_hasTreeChanged) Gather();
        ++m_pass;
        for (const Step& step : m_steps) LayOut(step);
        if (!NotifyResized()) break;
    }
    // The canvases are sorted in every layout, because some change their order while they are visible.
    const auto position = [&](size_t index) { return std::pair(PartsOf(index).canvas->order, index); };
    // The index breaks ties, so canvases with the same order stay in tree order.
    if (!std::ranges::is_sorted(m_canvases, {}, position)) std::ranges::sort(m_canvases, {}, position);
}

// Relies on the parent being finished, which the order of the steps ensures. Members of an active
// layout aren't placed here, because the parent's Arrange has already done it.
void Interface::LayOut(const Step& step) {
    Area& area = *step.area;
    const Area::Parts& parts = area.m_parts;
    if (step.parent == NoParent) {
        Canvas& canvas = *parts.canvas;
        // A 1080 x 2400 window with a reference of 1080 x 1920 gives min(1, 1.25) = 1, so the
        // canvas is 1080 x 2400 units large.
        canvas.m_scale = std::min(m_window.x / canvas.reference.x, m_window.y / canvas.reference.y);
        area.pivot = {};
        if (area.Owner().Scale().x != canvas.m_scale) area.Owner().SetScale(canvas.m_scale);
        area.Put({}, m_window / canvas.m_scale);
    } else if (parts.safeArea && parts.safeArea->IsActive()) {
        const Area& parent = *m_steps[step.parent].area;
        const Matrix3x2 fromWindow = parent.Owner().WorldMatrix().Inverse();
        // The insets are in window pixels, so the safe rectangle is converted to the parent's
        // space before the two are intersected.
        const Rect safe = fromWindow.Bounds(Rect{0, 0, m_window.x, m_window.y}.Inside(m_safeArea));
        const Rect rect = parent.LocalRect().Intersect(safe);
        area.Put(rect.At(area.pivot), rect.Size());
    } else if (!area.m_isPlacedByLayout) {
        const Rect& parent = m_steps[step.parent].area->LocalRect();
        area.Place(parent);
        if (parts.fit && parts.fit->IsActive()) {
            area.FitTo(parent);
            area.Place(parent);
        }
    }
    if (parts.layout && parts.layout->IsActive()) parts.layout->Arrange();
}

// Collects the areas before notifying any, because OnResized may change sizes and the tree.
// Returns true if a component was notified, since another pass is needed then.
bool Interface::NotifyResized() {
    m_resized.clear();
    for (const Step& step : m_steps) {
        // The flag is cleared even if nothing listens; otherwise it would still be set in later
        // passes.
        if (std::exchange(step.area->m_hasResized, false) && step.area->m_parts.resized) m_resized.push_back(step.area);
    }
    for (const auto* area : m_resized) {
        if (area->IsAlive()) area->m_parts.resized->OnResized();
    }
    return !m_resized.empty();
}

void Interface::Draw(Drawing::Painter& painter, CanvasSide side) {
    painter.SetView({});
    for (const size_t canvas : m_canvases) {
        if ((PartsOf(canvas).canvas->order < 0) != (side == CanvasSide::BehindWorld)) continue;
        // A nested canvas is drawn separately, so the groups and clips around it must be applied here.
        float alpha = 1;
        int clips = 0;
        for (size_t i = m_steps[canvas].parent; i != NoParent; i = m_steps[i].parent) {
            const auto& [clip, group] = std::pair(PartsOf(i).clip, PartsOf(i).group);
            if (group && group->IsActive()) alpha *= group->alpha;
            if (!clip || !clip->IsActive()) continue;
            painter.PushClip(m_steps[i].area->Owner().WorldMatrix(), m_steps[i].area->LocalRect());
            ++clips;
        }
        Draw(painter, canvas, alpha);
        while (clips-- > 0) painter.PopClip();
    }
}

// Draws an object's graphics, then its children over them, and returns the index after its
// subtree, where the caller's loop goes on.
size_t Interface::Draw(Drawing::Painter& painter, size_t index, float alpha) {
    const Step& step = m_steps[index];
    const Area::Parts& parts = step.area->m_parts;
    if (parts.group && parts.group->IsActive()) alpha *= parts.group->alpha;
    if (alpha <= 0) return step.end;

    const bool clips = parts.clip && parts.clip->IsActive();
    if (clips) painter.PushClip(step.area->Owner().WorldMatrix(), step.area->LocalRect());
    for (auto* graphic : parts.graphics) {
        if (graphic->IsActive() && graphic->color.a > 0) graphic->Draw(painter, graphic->color.Faded(alpha));
    }
    for (size_t i = index + 1; i < step.end;) {
        // Nested canvases are skipped with their subtrees, because Draw reaches them through
        // `m_canvases` in their own order.
        i = PartsOf(i).canvas ? m_steps[i].end : Draw(painter, i, alpha);
    }
    if (clips) painter.PopClip();
    return step.end;
}

// Searches in the reverse of the drawing order, so the first hit is the object drawn on top.
Object* Interface::HitTest(Vector2 position) {
    LayOut();
    for (auto canvas = m_canvases.rbegin(); canvas != m_canvases.rend(); ++canvas) {
        // The canvases are sorted, so all remaining ones are behind the world too.
        if (PartsOf(*canvas).canvas->order < 0) break;
        for (size_t i = m_steps[*canvas].end; i-- > *canvas;) {
            if (!IsTouchable(i) || !IsHit(i, position)) continue;
            size_t ownCanvas = i;
            while (!PartsOf(ownCanvas).canvas) ownCanvas = m_steps[ownCanvas].parent;
            // The range also covers nested canvases. Their objects count only when the turn of
            // their own canvas comes.
            if (ownCanvas == *canvas) return &m_steps[i].area->Owner();
        }
    }
    return nullptr;
}

bool Interface::IsTouchable(size_t index) const {
    return std::ranges::any_of(PartsOf(index).graphics,
                               [](const Graphic* graphic) { return graphic->IsActive() && graphic->touchable; });
}

// The touch margin enlarges only the object's own area. Clips on it or around it still end touches
// at their exact edges.
bool Interface::IsHit(size_t index, Vector2 position) const {
    const Area& area = *m_steps[index].area;
    if (!area.Contains(position, area.touchMargin)) return false;
    for (size_t i = index; i != NoParent; i = m_steps[i].parent) {
        const Area::Parts& parts = PartsOf(i);
        if (parts.group && parts.group->IsActive() && !parts.group->blocksTouches) return false;
        if (parts.clip && parts.clip->IsActive() && !m_steps[i].area->Contains(position)) return false;
    }
    return true;
}

bool Interface::IsInteractable(const Object& object) {
    for (const auto* around = &object; around; around = around->Parent()) {
        if (const auto* group = around->Get<CanvasGroup>(); group && group->IsActive() && !group->interactable) return false;
    }
    return true;
}

}
