#include "Engine/Interface/Area.h"

#include <algorithm>

#include "Engine/Interface/Graphic.h"
#include "Engine/Interface/Interface.h"
#include "Engine/Interface/Layout.h"

namespace Engine {

RECORD_MEMBERS(Area, "Area", anchor, pivot, offset, size, touchMargin)

bool FromText(std::string_view text, Anchor& anchor) {
    static constexpr struct {
        std::string_view name;
        Anchor anchor;
    } Names[] = {
        {"Center", {{0.5f, 0.5f}, {0.5f, 0.5f}}},
        {"Top", {{0.5f, 1}, {0.5f, 1}}},
        {"Bottom", {{0.5f, 0}, {0.5f, 0}}},
        {"Left", {{0, 0.5f}, {0, 0.5f}}},
        {"Right", {{1, 0.5f}, {1, 0.5f}}},
        {"TopLeft", {{0, 1}, {0, 1}}},
        {"TopRight", {{1, 1}, {1, 1}}},
        {"BottomLeft", {{0, 0}, {0, 0}}},
        {"BottomRight", {{1, 0}, {1, 0}}},
        {"Stretch", {{0, 0}, {1, 1}}},
        {"StretchTop", {{0, 1}, {1, 1}}},
        {"StretchBottom", {{0, 0}, {1, 0}}},
        {"StretchLeft", {{0, 0}, {0, 1}}},
        {"StretchRight", {{1, 0}, {1, 1}}},
        {"StretchMiddle", {{0, 0.5f}, {1, 0.5f}}},
        {"StretchCenter", {{0.5f, 0}, {0.5f, 1}}},
    };
    for (const auto& named : Names) {
        if (named.name != text) continue;
        anchor = named.anchor;
        return true;
    }
    Vector2 point;
    if (std::ranges::count(text, ' ') == 1 && FromText(text, point)) {
        anchor = {point, point};
        return true;
    }
    Insets numbers;
    if (std::ranges::count(text, ' ') != 3 || !FromText(text, numbers)) return false;
    anchor = {{numbers.left, numbers.bottom}, {numbers.right, numbers.top}};
    return true;
}

void Area::TreeChanged() { m_interface.m_hasTreeChanged = true; }

void Area::LayOut() const { m_interface.LayOut(); }

bool Area::Contains(Vector2 windowPosition, float margin) const {
    const Matrix3x2& place = Owner().WorldMatrix();
    return place.Determinant() != 0 && m_rect.Grown(margin).Contains(place.Inverse() * windowPosition);
}

void Area::FindParts() {
    const auto components = Owner().Components();
    if (m_parts.componentCount == components.size()) return;
    m_parts = {.componentCount = components.size()};
    for (const auto& component : components) {
        const auto find = [&]<class T>(T*& part) {
            if (!part) part = dynamic_cast<T*>(component.get());
        };
        if (auto* graphic = dynamic_cast<Graphic*>(component.get())) m_parts.graphics.push_back(graphic);
        if (const auto* content = dynamic_cast<const IContentSize*>(component.get())) m_parts.contents.push_back(content);
        find(m_parts.resized);
        find(m_parts.canvas);
        find(m_parts.group);
        find(m_parts.clip);
        find(m_parts.safeArea);
        find(m_parts.layout);
        find(m_parts.element);
        find(m_parts.fit);
    }
}

void Area::Place(const Rect& parent) {
    const Vector2 part = anchor.max - anchor.min;
    const Vector2 tied = parent.At(anchor.min + part * pivot);
    if (const Vector2 position = Owner().Position().Flat(); position != m_placed) offset = position - tied;
    Put(tied + offset, parent.Size() * part + size);
}

void Area::FitTo(const Rect& parent) {
    if (m_parts.contents.empty() && !m_parts.element) return;
    const Vector2 stretched = parent.Size() * (anchor.max - anchor.min);
    if (m_parts.fit->width) size.x = WantedWidth() - stretched.x;
    if (m_parts.fit->height) size.y = WantedHeight(size.x + stretched.x) - stretched.y;
}

void Area::Put(Vector2 pivotPosition, Vector2 rectSize) {
    const Rect rect = Rect::Around({}, {std::max(0.0f, rectSize.x), std::max(0.0f, rectSize.y)}, pivot);
    m_hasResized |= rect.Size() != m_rect.Size();
    m_rect = rect;
    m_placed = pivotPosition;
    if (Owner().Position().Flat() != pivotPosition) Owner().SetPosition(pivotPosition);
}

float Area::WantedWidth() const {
    if (m_wantedWidth.pass == m_interface.m_pass) return m_wantedWidth.width;
    float width = m_parts.contents.empty() ? size.x : 0;
    for (const auto* content : m_parts.contents) width = std::max(width, content->ContentWidth());
    if (const auto* element = m_parts.element) {
        if (element->preferred.x >= 0) width = element->preferred.x;
        width = std::max(width, element->least.x);
    }
    m_wantedWidth = {m_interface.m_pass, width, 0};
    return width;
}

float Area::WantedHeight(float width) const {
    if (m_wantedHeight.pass == m_interface.m_pass && m_wantedHeight.width == width) return m_wantedHeight.height;
    float height = m_parts.contents.empty() ? size.y : 0;
    for (const auto* content : m_parts.contents) height = std::max(height, content->ContentHeight(width));
    if (const auto* element = m_parts.element) {
        if (element->preferred.y >= 0) height = element->preferred.y;
        height = std::max(height, element->least.y);
    }
    m_wantedHeight = {m_interface.m_pass, width, height};
    return height;
}

}
