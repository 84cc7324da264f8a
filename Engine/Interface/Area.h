#pragma once

#include "Engine/Math/Rect.h"
#include "Engine/Objects/Object.h"

namespace Engine {

class Canvas;
class CanvasGroup;
class Clip;
class FitContent;
class Graphic;
class IContentSize;
class IResized;
class Interface;
class Layout;
class LayoutElement;
class SafeArea;

// The part of its parent that an area is tied to, from (0, 0) in the lower left corner to (1, 1) in the upper right one.
// Templates name it: "Center", "TopLeft", "Top", "Stretch", "StretchTop", "StretchLeft", ..., or give the four numbers, or
// two for a point.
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
// know a rectangle right after a change calls `LayOut` first. Who moves the object itself, as a tween of its position
// does, moves the area: its `offset` follows.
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
    // Touches count this far beyond its edges: fingers are larger than small buttons.
    float touchMargin = 0;

    // The rectangle in the object's own space, with the pivot at (0, 0).
    const Rect& LocalRect() const { return m_rect; }
    // The upright rectangle that it covers in the window, in pixels.
    Rect WindowRect() const { return Owner().WorldMatrix().Bounds(m_rect); }
    bool Contains(Vector2 windowPosition, float margin = 0) const;

    // Has the whole interface take its places now, for code that wants to know a rectangle right after a change.
    void LayOut() const;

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

    // What stands on the object besides the area.
    struct Parts {
        size_t components = 0;  // how many there were when it was looked up
        std::vector<Graphic*> graphics;
        std::vector<const IContentSize*> contents;
        IResized* resized = nullptr;
        Canvas* canvas = nullptr;
        CanvasGroup* group = nullptr;
        Clip* clip = nullptr;
        SafeArea* safeArea = nullptr;
        Layout* layout = nullptr;
        LayoutElement* element = nullptr;
        FitContent* fit = nullptr;
    };
    void FindParts();

    void Place(const Rect& parent);
    void FitTo(const Rect& parent);
    void Put(Vector2 pivotPosition, Vector2 rectSize);

    // What the area would like to be: what its element asks for, or its content, or the size it has.
    float WantedWidth() const;
    float WantedHeight(float width) const;

    // Layouts in layouts ask for the same again and again; within one pass the answer holds.
    struct Wanted {
        uint32_t pass = 0;
        float width = 0;
        float height = 0;
    };

    Interface& m_interface;
    Rect m_rect;
    Vector2 m_placed;  // where it was put last
    bool m_hasResized = false;
    bool m_isPlacedByLayout = false;
    Parts m_parts;
    mutable Wanted m_wantedWidth;
    mutable Wanted m_wantedHeight;
};

// Hears that the area of its object has another size, before anything is drawn in it, and may change what stands there.
class IResized {
public:
    virtual void OnResized() = 0;

protected:
    ~IResized() = default;
};

// What says something about the area of its object.
class AreaPart : public Component {
public:
    static constexpr bool NeedsPlace = true;

protected:
    void OnEnable() override { TreeChanged(); }
    void OnDisable() override { TreeChanged(); }

private:
    void TreeChanged() const {
        if (auto* area = Owner().Get<Area>()) area->TreeChanged();
    }
};

}
