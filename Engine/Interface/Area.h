#pragma once

#include "Engine/Math/Rect.h"
#include "Engine/Objects/Object.h"

namespace Engine {

class IContentSize;
class Interface;
class Layout;
class LayoutElement;

// The part of its parent that an area is tied to, from (0, 0) in the lower left corner to (1, 1) in the upper right one.
// Templates name it: "Center", "TopLeft", "Top", "Stretch", "StretchTop", "StretchLeft", ..., or give the four numbers.
struct Anchor {
    Vector2 min{0.5f, 0.5f};
    Vector2 max{0.5f, 0.5f};
    bool operator==(const Anchor&) const = default;
};
bool FromText(std::string_view text, Anchor& anchor);

// The rectangle that an object of the interface takes in that of its parent. Every object of the interface has one; in
// templates its members stand on the object itself:
//
//     <object name="Play" anchor="Bottom" offset="0 260" size="660 180">
//
// Areas are laid out once a frame before anything is drawn, so that a change needs no further call. Code that wants to
// know a rectangle right after a change asks `Interface::LayOut` first.
class Area : public Component {
public:
    explicit Area(Interface& interface) : m_interface(interface) {}

    Anchor anchor;
    // The point of the area that `offset` moves and that it turns and grows around.
    Vector2 pivot{0.5f, 0.5f};
    // From the anchor to the pivot.
    Vector2 offset;
    // Its size; where the anchor stretches it, what it is larger than the anchor's part of the parent (less, mostly).
    Vector2 size{100, 100};

    // The rectangle in the object's own space, with the pivot at (0, 0).
    const Rect& LocalRect() const { return m_rect; }
    // The upright rectangle that it covers in the window, in pixels.
    Rect WindowRect() const { return Owner().WorldMatrix().Bounds(m_rect); }
    bool Contains(Vector2 windowPosition) const { return m_rect.Contains(Owner().WorldMatrix().Inverse() * windowPosition); }

    // Puts the pivot at a place of the window.
    void MoveTo(Vector2 windowPosition);

    RECORD(Area);

    // Has the interface look at the tree again: something around this area came or went.
    void TreeChanged();

protected:
    void OnEnable() override { TreeChanged(); }
    void OnDisable() override { TreeChanged(); }
    void OnParentChanged() override { TreeChanged(); }
    void OnChildrenChanged() override { TreeChanged(); }

private:
    friend class Engine::Interface;
    friend class Layout;

    void Place(const Rect& parent);
    void Put(Vector2 pivotPosition, Vector2 rectSize);

    // What the area would like to be: what its element asks for, or its content, or the size it has.
    float WantedWidth() const;
    float WantedHeight(float width) const;

    Interface& m_interface;
    Rect m_rect;

    // Found by the interface when the tree has changed.
    std::vector<const IContentSize*> m_contents;
    const LayoutElement* m_element = nullptr;
    bool m_isPlacedByLayout = false;
};

// What says something about the area of its object.
class AreaPart : public Component {
protected:
    void OnEnable() override { TreeChanged(); }
    void OnDisable() override { TreeChanged(); }

private:
    void TreeChanged() const {
        if (auto* area = Owner().Get<Area>()) area->TreeChanged();
    }
};

}
