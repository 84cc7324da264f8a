#include "Engine/Interface/Area.h"

#include <algorithm>

#include "Engine/Interface/Interface.h"
#include "Engine/Interface/Layout.h"

namespace Engine {

RECORD_MEMBERS(Area, "Area", anchor, pivot, offset, size)

bool FromText(std::string_view text, Anchor& anchor) {
    static constexpr struct {
        std::string_view name;
        Anchor anchor;
    } Names[] = {
        {"Center", {{0.5f, 0.5f}, {0.5f, 0.5f}}}, {"Top", {{0.5f, 1}, {0.5f, 1}}},
        {"Bottom", {{0.5f, 0}, {0.5f, 0}}},       {"Left", {{0, 0.5f}, {0, 0.5f}}},
        {"Right", {{1, 0.5f}, {1, 0.5f}}},        {"TopLeft", {{0, 1}, {0, 1}}},
        {"TopRight", {{1, 1}, {1, 1}}},           {"BottomLeft", {{0, 0}, {0, 0}}},
        {"BottomRight", {{1, 0}, {1, 0}}},        {"Stretch", {{0, 0}, {1, 1}}},
        {"StretchTop", {{0, 1}, {1, 1}}},         {"StretchBottom", {{0, 0}, {1, 0}}},
        {"StretchLeft", {{0, 0}, {0, 1}}},        {"StretchRight", {{1, 0}, {1, 1}}},
        {"StretchMiddle", {{0, 0.5f}, {1, 0.5f}}}, {"StretchCenter", {{0.5f, 0}, {0.5f, 1}}},
    };
    for (const auto& named : Names) {
        if (named.name != text) continue;
        anchor = named.anchor;
        return true;
    }
    Insets numbers;
    if (std::ranges::count(text, ' ') != 3 || !FromText(text, numbers)) return false;
    anchor = {{numbers.left, numbers.bottom}, {numbers.right, numbers.top}};
    return true;
}

void Area::TreeChanged() { m_interface.m_hasTreeChanged = true; }

void Area::Place(const Rect& parent) {
    const Vector2 part = anchor.max - anchor.min;
    const Vector2 tied = anchor.min + part * pivot;
    Put(parent.At(tied) + offset, parent.Size() * part + size);
}

void Area::Put(Vector2 pivotPosition, Vector2 rectSize) {
    m_rect = Rect::Around({}, {std::max(0.0f, rectSize.x), std::max(0.0f, rectSize.y)}, pivot);
    if (Owner().Position().Flat() != pivotPosition) Owner().SetPosition(pivotPosition);
}

void Area::MoveTo(Vector2 windowPosition) {
    const auto* parent = Owner().Parent();
    const Vector2 wanted = parent ? parent->WorldMatrix().Inverse() * windowPosition : windowPosition;
    offset += wanted - Owner().Position().Flat();
    Owner().SetPosition(wanted);
}

float Area::WantedWidth() const {
    float width = m_contents.empty() ? size.x : 0;
    for (const auto* content : m_contents) width = std::max(width, content->ContentWidth());
    if (!m_element) return width;
    if (m_element->preferred.x >= 0) width = m_element->preferred.x;
    return std::max(width, m_element->least.x);
}

float Area::WantedHeight(float width) const {
    float height = m_contents.empty() ? size.y : 0;
    for (const auto* content : m_contents) height = std::max(height, content->ContentHeight(width));
    if (!m_element) return height;
    if (m_element->preferred.y >= 0) height = m_element->preferred.y;
    return std::max(height, m_element->least.y);
}

}
