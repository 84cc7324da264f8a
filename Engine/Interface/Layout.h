#pragma once

#include "Engine/Interface/Area.h"

namespace Engine {

// For components with a preferred size: texts, pictures and layouts.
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
    bool ignored = false;

    RECORD(LayoutElement);
};

class FitContent : public AreaPart {
public:
    bool width = true;
    bool height = true;

    RECORD(FitContent);
};

enum class Direction : uint8_t { Horizontal, Vertical };
ENUM_NAMES(Direction, Horizontal, Vertical)

class Layout : public AreaPart, public IContentSize {
public:
    Insets padding;
    Vector2 spacing;
    // Position of the content if the area is larger than needed: (0, 1) is the upper left corner.
    Vector2 align{0.5f, 0.5f};

    RECORD(Layout);

protected:
    virtual void Arrange() = 0;

    const std::vector<Area*>& Members() const { return m_members; }
    static float WantedWidth(const Area& member) { return member.WantedWidth(); }
    static float WantedHeight(const Area& member, float width) { return member.WantedHeight(width); }
    static Vector2 Flexible(const Area& member) {
        return member.m_parts.element ? member.m_parts.element->flexible : Vector2{};
    }
    static bool FitsWidth(const Area& member) { return member.m_parts.fit && member.m_parts.fit->width; }
    static bool FitsHeight(const Area& member) { return member.m_parts.fit && member.m_parts.fit->height; }
    static void Put(Area& member, const Rect& rect);
    Rect Inner() const;

private:
    friend class Interface;
    std::vector<Area*> m_members;
};

class RowLayout : public Layout {
public:
    Direction direction = Direction::Horizontal;
    // `setsWidth` gives members their preferred width in a horizontal layout, and the full width of a vertical layout.
    // `setsHeight` gives them their preferred height in a vertical layout, and the full height of a horizontal layout.
    // If false, members keep their own width or height. Members with a `flexible` share always get a part of the
    // remaining space in the layout's direction.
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
