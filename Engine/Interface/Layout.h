#pragma once

#include "Engine/Interface/Area.h"

namespace Engine {

// What knows how large it would like to be: texts, pictures, and layouts. The width comes first, because the height of a
// text depends on it.
class IContentSize {
public:
    virtual float ContentWidth() const = 0;
    virtual float ContentHeight(float width) const = 0;

protected:
    ~IContentSize() = default;
};

// What an object asks of the layout it stands in, where that should differ from its content. Negative numbers leave it
// to the content.
class LayoutElement : public AreaPart {
public:
    Vector2 preferred{-1, -1};
    Vector2 least{-1, -1};
    // Takes this share of the space that is left over.
    Vector2 flexible{0, 0};
    // The layout passes it by.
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

// Places the areas of the objects right below it. Inactive ones and those with an `ignored` element are passed by.
class Layout : public AreaPart, public IContentSize {
public:
    Insets padding;
    Vector2 spacing;
    // Where the content stands in the area when there is room to spare: (0, 1) is the upper left corner.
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
    // Whether a member is as wide or as high as its content, whatever the layout does.
    static bool FitsWidth(const Area& member) { return member.m_parts.fit && member.m_parts.fit->width; }
    static bool FitsHeight(const Area& member) { return member.m_parts.fit && member.m_parts.fit->height; }
    // Puts a member in its place, given in this layout's own space.
    static void Put(Area& member, const Rect& rect);
    // The area without the padding.
    Rect Inner() const;

private:
    friend class Interface;
    std::vector<Area*> m_members;
};

// One beside the other, or one below the other.
class RowLayout : public Layout {
public:
    Direction direction = Direction::Horizontal;
    // Whether members get the size that they ask for, or keep their own.
    bool setsWidth = false;
    bool setsHeight = false;
    // Whether members without a share of their own divide the space that is left over.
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

// Cells of one size in rows from the top.
class GridLayout : public Layout {
public:
    Vector2 cell{100, 100};
    // 0 takes as many as fit.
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
