#pragma once

#include "Engine/Interface/Area.h"

namespace Engine {

// For components with a preferred size: texts, pictures and layouts. The width is determined first, because the height of
// a text depends on it.
class IContentSize {
public:
    virtual float ContentWidth() const = 0;
    virtual float ContentHeight(float width) const = 0;

protected:
    ~IContentSize() = default;
};

// Overrides the preferred size of an object in a layout (`preferred`) or sets a minimum for it (`least`). Negative
// numbers have no effect.
class LayoutElement : public AreaPart {
public:
    Vector2 preferred{-1, -1};
    Vector2 least{-1, -1};
    // Share of the remaining space that the object gets.
    Vector2 flexible{0, 0};
    // Whether the layout skips this object.
    bool ignored = false;

    RECORD(LayoutElement);
};

// Makes its area as large as its content, in one direction or both.
class FitContent : public AreaPart {
public:
    bool width = true;
    bool height = true;

    RECORD(FitContent);
};

enum class Direction : uint8_t { Horizontal, Vertical };
ENUM_NAMES(Direction, Horizontal, Vertical)

// Arranges the areas of its object's children. Inactive objects and those with an `ignored` LayoutElement are skipped.
class Layout : public AreaPart, public IContentSize {
public:
    Insets padding;
    Vector2 spacing;
    // Position of the content if the area is larger than needed: (0, 1) is the upper left corner.
    Vector2 align{0.5f, 0.5f};

    RECORD(Layout);

protected:
    virtual void Arrange() = 0;

    // The areas to place, in the order of the tree.
    const std::vector<Area*>& Members() const { return m_members; }
    static float WantedWidth(const Area& member) { return member.WantedWidth(); }
    static float WantedHeight(const Area& member, float width) { return member.WantedHeight(width); }
    static Vector2 Flexible(const Area& member) {
        return member.m_parts.element ? member.m_parts.element->flexible : Vector2{};
    }
    // Whether a member has a FitContent component for its width or height. The component has no effect if the layout sets
    // that size.
    static bool FitsWidth(const Area& member) { return member.m_parts.fit && member.m_parts.fit->width; }
    static bool FitsHeight(const Area& member) { return member.m_parts.fit && member.m_parts.fit->height; }
    // Sets the rectangle of a member, in this layout's own space.
    static void Put(Area& member, const Rect& rect);
    // The area without the padding.
    Rect Inner() const;

private:
    friend class Interface;
    std::vector<Area*> m_members;
};

// Arranges its members side by side, or one below the other.
class RowLayout : public Layout {
public:
    Direction direction = Direction::Horizontal;
    // Whether the layout sets the width and the height of its members. If it does, members get their preferred size in
    // the layout's direction, and fill the layout in the other. If not, they keep their own size. In both cases,
    // members with a `flexible` share also get a part of the remaining space in the layout's direction.
    bool setsWidth = false;
    bool setsHeight = false;
    // Whether members without a `flexible` share count as having a share of 1.
    bool expands = false;
    bool reversed = false;

    float ContentWidth() const override;
    float ContentHeight(float width) const override;

    RECORD(RowLayout);

protected:
    void Arrange() override;

private:
    bool IsHorizontal() const { return direction == Direction::Horizontal; }
    float WidthOf(const Area& member) const { return setsWidth || FitsWidth(member) ? WantedWidth(member) : member.size.x; }
    float HeightOf(const Area& member, float width) const {
        return setsHeight || FitsHeight(member) ? WantedHeight(member, width) : member.size.y;
    }
};

// Arranges its members in cells of equal size, row by row from the top.
class GridLayout : public Layout {
public:
    Vector2 cell{100, 100};
    // 0: as many as fit.
    int32_t columns = 0;

    float ContentWidth() const override;
    float ContentHeight(float width) const override;

    RECORD(GridLayout);

protected:
    void Arrange() override;

private:
    int ColumnsIn(float width) const;
};

}
