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

// The part of the parent's rectangle that an area is attached to. (0, 0) is the parent's lower left corner, (1, 1) its
// upper right corner. Templates give a name ("Center", "TopLeft", "Top", "Stretch", "StretchTop", "StretchLeft", ...),
// four numbers (left, bottom, right, top), or two numbers for a point.
struct Anchor {
    Vector2 min{0.5f, 0.5f};
    Vector2 max{0.5f, 0.5f};
    bool operator==(const Anchor&) const = default;
};
bool FromText(std::string_view text, Anchor& anchor);

// The rectangle of an object in the interface, placed relative to the rectangle of its parent. Every object in the
// interface has an Area. Templates set its members on the object itself:
//
//     <object name="Play" anchor="Bottom" offset="0 260" size="660 180">
//
// The layout is updated once a frame, before anything is drawn, so that changes need no further call. To read a
// rectangle right after a change, call `LayOut` first. If something else moves the object, such as a tween of its
// position, `offset` is updated to match.
class Area : public Component {
public:
    explicit Area(Interface& interface) : m_interface(interface) {}

    Anchor anchor;
    // The point of the area, from (0, 0) to (1, 1), that `offset` refers to.
    Vector2 pivot{0.5f, 0.5f};
    // Vector from the anchor to the pivot. If the anchor is a rectangle, `pivot` also selects the point in the anchor
    // where the vector starts: (0.5, 0.5) is the anchor's centre.
    Vector2 offset;
    // Added to the size of the anchor, which is 0 if the anchor is a point.
    Vector2 size{100, 100};
    float touchMargin = 0;

    // The rectangle in the object's own space, with the pivot at (0, 0).
    const Rect& LocalRect() const { return m_rect; }
    // Bounding box in the window, in pixels.
    Rect WindowRect() const { return Owner().WorldMatrix().Bounds(m_rect); }
    bool Contains(Vector2 windowPosition, float margin = 0) const;

    void LayOut() const;

    RECORD(Area);

    // Called automatically when an object, AreaPart or Graphic is added, removed, enabled or disabled.
    void TreeChanged();

protected:
    void OnEnable() override { TreeChanged(); }
    void OnDisable() override { TreeChanged(); }
    void OnParentChanged() override { TreeChanged(); }
    void OnChildrenChanged() override { TreeChanged(); }

private:
    friend class Engine::Interface;
    friend class Layout;

    struct Parts {
        size_t componentCount = 0;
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

    float WantedWidth() const;
    float WantedHeight(float width) const;

    // Cached preferred size, valid during one layout pass. Nested layouts ask for it many times.
    struct Wanted {
        uint32_t pass = 0;
        float width = 0;
        float height = 0;
    };

    Interface& m_interface;
    Rect m_rect;
    Vector2 m_placed;  // position that the last layout has set
    bool m_hasResized = false;
    bool m_isPlacedByLayout = false;
    Parts m_parts;
    mutable Wanted m_wantedWidth;
    mutable Wanted m_wantedHeight;
};

// `OnResized` is called before drawing, so the component can still change the content.
class IResized {
public:
    virtual void OnResized() = 0;

protected:
    ~IResized() = default;
};

// Base of components that need an Area on their object.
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
