/*
 * Measures and places the members of rows, columns and grids. Widths are settled first and passed
 * on to the height methods, because a member's height can depend on its width. Arrange runs when
 * the layout's own area has its size, and gives each member a rectangle in the layout's space.
 * There y grows upwards, so content is placed from the top edge down.
 */
#include "Engine/Interface/Layout.h"

#include <algorithm>

namespace Engine {

RECORD_MEMBERS(LayoutElement, "LayoutElement", preferred, least, flexible, ignored)
RECORD_MEMBERS(FitContent, "FitContent", width, height)
RECORD_MEMBERS(Layout, "Layout", padding, spacing, align)
RECORD_MEMBERS_OF(RowLayout, Layout, "RowLayout", direction, setsWidth, setsHeight, expands, reversed)
RECORD_MEMBERS_OF(GridLayout, Layout, "GridLayout", cell, columns)

Rect Layout::Inner() const { return Owner().Get<Area>()->LocalRect().Inside(padding); }

void Layout::Put(Area& member, const Rect& rect) { member.Put(rect.At(member.pivot), rect.Size()); }

// Three members 100 wide with a spacing of 10 need 300 + 2 * 10 = 320 in a row but 100 in a
// column, plus the padding.
float RowLayout::ContentWidth() const {
    float width = 0;
    for (const auto* member : Members()) {
        width = IsHorizontal() ? width + WidthOf(*member) : std::max(width, WidthOf(*member));
    }
    if (IsHorizontal() && !Members().empty()) width += spacing.x * static_cast<float>(Members().size() - 1);
    return width + padding.left + padding.right;
}

float RowLayout::ContentHeight(float width) const {
    const float inner = width - padding.left - padding.right;
    float height = 0;
    for (const auto* member : Members()) {
        // Uses the same width that Arrange will give the member, apart from extra shares in a row.
        const float own = HeightOf(*member, IsHorizontal() || !setsWidth ? WidthOf(*member) : inner);
        height = IsHorizontal() ? std::max(height, own) : height + own;
    }
    if (!IsHorizontal() && !Members().empty()) height += spacing.y * static_cast<float>(Members().size() - 1);
    return height + padding.bottom + padding.top;
}

// Finds the length that the members leave over, divides it by their shares, then places them one
// after another. In a row 500 wide, two members of 100 with a spacing of 20 leave 280. Shares of 1
// and 3 make that 70 per share, and the widths become 170 and 310.
void RowLayout::Arrange() {
    if (Members().empty()) return;
    const Rect inner = Inner();
    const bool isHorizontal = IsHorizontal();

    float length = (isHorizontal ? spacing.x : spacing.y) * static_cast<float>(Members().size() - 1);
    float shares = 0;
    const auto shareOf = [&](const Area& member) {
        const Vector2 flexible = Flexible(member);
        const float own = isHorizontal ? flexible.x : flexible.y;
        return own > 0 ? own : expands ? 1.0f : 0.0f;
    };
    const auto widthOf = [&](const Area& member) { return isHorizontal || !setsWidth ? WidthOf(member) : inner.width; };
    for (const auto* member : Members()) {
        length += isHorizontal ? widthOf(*member) : HeightOf(*member, widthOf(*member));
        shares += shareOf(*member);
    }
    const float spare = (isHorizontal ? inner.width : inner.height) - length;
    const float perShare = shares > 0 ? std::max(0.0f, spare) / shares : 0;
    // Alignment matters only if no shares use up the spare length. It also applies when the
    // content is too long: a spare length of -40 with an `align.x` of 0.5 starts the row 20 before
    // the left edge.
    const float before = shares > 0 && spare > 0 ? 0 : spare * (isHorizontal ? align.x : 1 - align.y);

    float at = isHorizontal ? inner.Left() + before : inner.Top() - before;
    for (size_t i = 0; i < Members().size(); ++i) {
        Area& member = *Members()[reversed ? Members().size() - 1 - i : i];
        const float extra = shareOf(member) * perShare;
        const float width = widthOf(member);
        if (isHorizontal) {
            const float height = setsHeight ? inner.height : HeightOf(member, width);
            Put(member, {at, inner.y + (inner.height - height) * align.y, width + extra, height});
            at += width + extra + spacing.x;
        } else {
            const float height = HeightOf(member, width) + extra;
            // The rectangle starts at its lower edge, so the height comes off before placing and
            // the spacing after it.
            at -= height;
            Put(member, {inner.x + (inner.width - width) * align.x, at, width, height});
            at -= spacing.y;
        }
    }
}

// A row of n cells has only n - 1 gaps, so one spacing is added before dividing: an inner width of
// 320 with cells of 100 and a spacing of 10 gives 330.01 / 110, so 3. The 0.01 makes up for
// rounding errors. The result is at least 1, because callers divide by it.
int GridLayout::ColumnsIn(float width) const {
    if (columns > 0) return columns;
    const float inner = width - padding.left - padding.right;
    return std::max(1, static_cast<int>((inner + spacing.x + 0.01f) / std::max(1.0f, cell.x + spacing.x)));
}

float GridLayout::ContentWidth() const {
    // Without fixed columns, the grid asks for the width of all members in a single row.
    const auto count = static_cast<float>(columns > 0 ? std::min(columns, static_cast<int>(Members().size()))
                                                      : static_cast<int>(Members().size()));
    return padding.left + padding.right + std::max(0.0f, count * (cell.x + spacing.x) - spacing.x);
}

float GridLayout::ContentHeight(float width) const {
    const int perRow = ColumnsIn(width);
    // Rounds up: 7 members with 3 per row give 9 / 3 = 3 rows.
    const auto rows = static_cast<float>((static_cast<int>(Members().size()) + perRow - 1) / perRow);
    return padding.bottom + padding.top + std::max(0.0f, rows * (cell.y + spacing.y) - spacing.y);
}

void GridLayout::Arrange() {
    const Rect inner = Inner();
    const int count = static_cast<int>(Members().size());
    // ColumnsIn takes the padding off again.
    const int perRow = ColumnsIn(inner.width + padding.left + padding.right);
    const int rows = (count + perRow - 1) / perRow;
    const float height = static_cast<float>(rows) * (cell.y + spacing.y) - spacing.y;
    const float top = inner.Top() - (inner.height - height) * (1 - align.y);
    for (int i = 0; i < count; ++i) {
        const int row = i / perRow;
        // The last row may be shorter and is aligned by its own width: of 7 members with 3 per
        // row, it has min(3, 7 - 6) = 1.
        const int inRow = std::min(perRow, count - row * perRow);
        const float width = static_cast<float>(inRow) * (cell.x + spacing.x) - spacing.x;
        const float left = inner.x + (inner.width - width) * align.x;
        Put(*Members()[static_cast<size_t>(i)],
            {left + static_cast<float>(i % perRow) * (cell.x + spacing.x),
             top - static_cast<float>(row) * (cell.y + spacing.y) - cell.y, cell.x, cell.y});
    }
}

}
