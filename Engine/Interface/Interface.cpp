#include "Engine/Interface/Interface.h"

#include <algorithm>

#include "Engine/Drawing/Painter.h"
#include "Engine/Interface/Graphic.h"
#include "Engine/Interface/Layout.h"

namespace Engine {

RECORD_MEMBERS(Canvas, "Canvas", order, reference)
RECORD_MEMBERS(CanvasGroup, "CanvasGroup", alpha, interactable, blocksTouches)
RECORD_MEMBERS(Clip, "Clip")
RECORD_MEMBERS(SafeArea, "SafeArea")
RECORD_MEMBERS(Graphic, "Graphic", color, touchable)

void Graphic::OnAwake() { m_area = Owner().Get<Engine::Area>(); }
void Graphic::OnEnable() { m_area->TreeChanged(); }
void Graphic::OnDisable() { m_area->TreeChanged(); }

void Interface::SetWindow(Vector2 size, const Insets& safeArea) {
    m_window = size;
    m_safeArea = safeArea;
}

void Interface::Gather() {
    m_hasTreeChanged = false;
    m_steps.clear();
    m_canvases.clear();
    for (const auto& child : m_root.Children()) Gather(*child, NoParent);
    std::ranges::stable_sort(m_canvases, {}, [&](size_t index) { return m_steps[index].canvas->order; });
}

void Interface::Gather(Object& object, size_t parent) {
    if (!object.IsActive()) return;
    auto* area = object.Get<Area>();
    auto* canvas = object.Get<Canvas>();
    if (!area || (parent == NoParent && !canvas)) {
        // What has no area is no part of the interface, but canvases may stand below it.
        for (const auto& child : object.Children()) Gather(*child, parent);
        return;
    }
    const size_t index = m_steps.size();
    m_steps.push_back({area, object.Get<Graphic>(), object.Get<CanvasGroup>(), object.Get<Clip>(), object.Get<SafeArea>(), canvas,
                       object.Get<Layout>(), object.Get<FitContent>(), parent, 0});
    if (canvas) m_canvases.push_back(index);

    area->m_contents.clear();
    for (const auto& component : object.Components()) {
        if (const auto* content = dynamic_cast<const IContentSize*>(component.get())) area->m_contents.push_back(content);
    }
    area->m_element = object.Get<LayoutElement>();
    Layout* around = parent == NoParent ? nullptr : m_steps[parent].layout;
    area->m_isPlacedByLayout = around && around->IsActive() && !(area->m_element && area->m_element->ignored);
    if (area->m_isPlacedByLayout) around->m_members.push_back(area);

    if (auto* layout = m_steps[index].layout) layout->m_members.clear();
    for (const auto& child : object.Children()) Gather(*child, index);
    m_steps[index].end = m_steps.size();
}

void Interface::LayOut() {
    if (m_hasTreeChanged) Gather();
    for (const Step& step : m_steps) LayOut(step);
}

void Interface::LayOut(const Step& step) {
    Area& area = *step.area;
    if (step.parent == NoParent) {
        // The outermost canvas covers the window.
        Canvas& canvas = *step.canvas;
        canvas.m_scale = std::min(m_window.x / canvas.reference.x, m_window.y / canvas.reference.y);
        area.pivot = {};
        if (area.Owner().Scale().x != canvas.m_scale) area.Owner().SetScale(canvas.m_scale);
        area.Put({}, m_window / canvas.m_scale);
    } else if (step.safeArea && step.safeArea->IsActive()) {
        const Step& parent = m_steps[step.parent];
        const Matrix3x2 fromWindow = parent.area->Owner().WorldMatrix().Inverse();
        const Rect safe = fromWindow.Bounds(Rect{0, 0, m_window.x, m_window.y}.Inside(m_safeArea));
        const Rect rect = parent.area->LocalRect().Intersect(safe);
        area.Put(rect.At(area.pivot), rect.Size());
    } else if (!area.m_isPlacedByLayout) {
        const Rect& parent = m_steps[step.parent].area->LocalRect();
        area.Place(parent);
        if (step.fit && step.fit->IsActive()) {
            const Vector2 stretched = parent.Size() * (area.anchor.max - area.anchor.min);
            if (step.fit->width) area.size.x = area.WantedWidth() - stretched.x;
            if (step.fit->height) area.size.y = area.WantedHeight(area.size.x + stretched.x) - stretched.y;
            area.Place(parent);
        }
    }
    if (step.layout && step.layout->IsActive()) step.layout->Arrange();
}

void Interface::Draw(Drawing::Painter& painter, CanvasSide side) {
    painter.SetView({});
    for (const size_t index : m_canvases) {
        if ((m_steps[index].canvas->order < 0) == (side == CanvasSide::BehindWorld)) Draw(painter, index, AlphaAround(index));
    }
}

float Interface::AlphaAround(size_t index) const {
    float alpha = 1;
    for (size_t i = m_steps[index].parent; i != NoParent; i = m_steps[i].parent) {
        if (const auto* group = m_steps[i].group; group && group->IsActive()) alpha *= group->alpha;
    }
    return alpha;
}

size_t Interface::Draw(Drawing::Painter& painter, size_t index, float alpha) {
    const Step& step = m_steps[index];
    if (step.group && step.group->IsActive()) alpha *= step.group->alpha;
    if (alpha <= 0) return step.end;

    const bool clips = step.clip && step.clip->IsActive();
    if (clips) painter.PushClip(step.area->Owner().WorldMatrix(), step.area->LocalRect());
    if (step.graphic && step.graphic->IsActive() && step.graphic->color.a > 0) {
        step.graphic->Draw(painter, step.graphic->color.Faded(alpha));
    }
    for (size_t i = index + 1; i < step.end;) {
        // A canvas inside another is drawn in its own turn.
        i = m_steps[i].canvas ? m_steps[i].end : Draw(painter, i, alpha);
    }
    if (clips) painter.PopClip();
    return step.end;
}

Object* Interface::HitTest(Vector2 position) {
    LayOut();
    for (auto canvas = m_canvases.rbegin(); canvas != m_canvases.rend(); ++canvas) {
        if (m_steps[*canvas].canvas->order < 0) break;
        for (size_t i = m_steps[*canvas].end; i-- > *canvas;) {
            const Step& step = m_steps[i];
            if (!step.graphic || !step.graphic->IsActive() || !step.graphic->touchable || !IsHit(step, position)) continue;
            // Steps of a canvas inside this one have had their turn, or will.
            size_t own = i;
            while (!m_steps[own].canvas) own = m_steps[own].parent;
            if (own == *canvas) return &step.area->Owner();
        }
    }
    return nullptr;
}

bool Interface::IsHit(const Step& step, Vector2 position) const {
    if (!step.area->Contains(position)) return false;
    for (const Step* around = &step;; around = &m_steps[around->parent]) {
        if (around->group && around->group->IsActive() && !around->group->blocksTouches) return false;
        if (around->clip && around->clip->IsActive() && !around->area->Contains(position)) return false;
        if (around->parent == NoParent) return true;
    }
}

bool Interface::IsInteractable(const Object& object) {
    for (const auto* around = &object; around; around = around->Parent()) {
        if (const auto* group = around->Get<CanvasGroup>(); group && group->IsActive() && !group->interactable) return false;
    }
    return true;
}

}
