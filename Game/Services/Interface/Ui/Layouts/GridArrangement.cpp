/*
 * Computes a common scale and one upper left corner per element from the settings and the element
 * count. The functions keep no state between calls. `ArrangeCenteredRows` either fits one or two
 * rows into the group or leaves the work to `ArrangeLines`, which the win screen and centred last
 * row variants also use. `ArrangePack` builds its two rows itself. In all of them the size of the
 * block is computed first, then its start from the alignment, then the corners.
 */
#include "Game/Services/Interface/Ui/Layouts/GridArrangement.h"

#include <algorithm>
#include <cmath>

namespace Game::Services::Ui {

using Engine::Vector2;

namespace {

constexpr int32_t OneRowMaxElementsCount = 3;

bool IsRight(const GridSettings& grid) {
    return grid.startCorner == StartCorner::UpperRight || grid.startCorner == StartCorner::LowerRight;
}
bool IsLower(const GridSettings& grid) {
    return grid.startCorner == StartCorner::LowerLeft || grid.startCorner == StartCorner::LowerRight;
}

// There is one gap fewer than there are cells: 3 cells of 100 with spacing 10 take 320. The `max`
// keeps an empty line at 0 instead of minus one gap.
float LengthOf(int32_t count, float cell, float spacing) {
    return static_cast<float>(count) * cell + static_cast<float>(std::max(0, count - 1)) * spacing;
}

// The alignment distributes the room that is left. A width of 320 in a group of 500 without
// padding starts at 90 for 0.5. If the content is too wide, the rest is negative and the content
// sticks out.
float StartX(const GridSettings& grid, float width) {
    return grid.padding.left + (grid.size.x - grid.padding.left - grid.padding.right - width) * grid.align.x;
}
float StartY(const GridSettings& grid, float height) {
    return grid.padding.top + (grid.size.y - grid.padding.top - grid.padding.bottom - height) * grid.align.y;
}

int32_t HowManyFit(float room, float cell, float spacing) {
    constexpr int32_t Plenty = 10000;
    // A step of zero or less would make the division below meaningless, so a large number stands
    // for no limit.
    if (cell + spacing <= 0) return Plenty;
    // One extra spacing makes up for the missing gap after the last cell: (320 + 10) / (100 + 10)
    // is 3. The small addition keeps a rounding error from losing a cell. At least one cell is
    // returned, even if none fits.
    return std::clamp(static_cast<int32_t>(std::floor((room + spacing + 0.001f) / (cell + spacing))), 1, Plenty);
}

// Rounds up, so 7 elements in lines of 3 need 3 lines. `by` must be positive.
int32_t Divided(int32_t count, int32_t by) { return (count + by - 1) / by; }

struct Cells {
    int32_t columns;
    int32_t rows;
};

// With a fixed count, the other direction follows from the number of elements and ignores the
// size: 5 elements in 2 columns need 3 rows. A flexible grid reports what fits in both directions,
// regardless of the number of elements.
Cells CountCells(const GridSettings& grid, Vector2 cell, int32_t count) {
    const int32_t fixed = std::max(1, grid.constraintCount);
    if (grid.constraint == GridConstraint::FixedColumnCount) return {fixed, Divided(count, fixed)};
    if (grid.constraint == GridConstraint::FixedRowCount) return {Divided(count, fixed), fixed};
    return {HowManyFit(grid.size.x - grid.padding.left - grid.padding.right, cell.x, grid.spacing.x),
            HowManyFit(grid.size.y - grid.padding.top - grid.padding.bottom, cell.y, grid.spacing.y)};
}

// The position of an element in a line with `length` elements, in units of cells. Complete lines have `cells` elements.
float SlotOf(int32_t index, int32_t length, int32_t cells, const CenteredRows& rows) {
    if (length >= cells || !rows.useCenteredRowDistribution) return static_cast<float>(index);
    if (length != 1) return static_cast<float>(index) + 0.5f;
    if (rows.singleElementAlignment == SingleElementInRowAlignment::Start) return 0;
    // With 4 cells the last slot is 3, so a single element in the middle gets slot 1.5.
    const auto last = static_cast<float>(cells - 1);
    return rows.singleElementAlignment == SingleElementInRowAlignment::End ? last : last / 2;
}

// The line that stays incomplete if there are too few elements for all lines. `First` only works with
// StartAxis::Horizontal and OverflowRowDirection::Above. Otherwise it means the same as `Last`.
enum class ShortLine { Last, First };

// Fills the grid line by line. A line is a row or, with StartAxis::Vertical, a column.
Arrangement ArrangeLines(const GridSettings& grid, const CenteredRows& rows, int32_t count, float scale,
                         ShortLine shortLine) {
    // Only the cells are scaled here. The spacing keeps its size, unlike in `ArrangePack`.
    const Vector2 cell = grid.cell * scale;
    const bool isHorizontal = grid.startAxis == StartAxis::Horizontal;
    const Cells cells = CountCells(grid, cell, count);
    const int32_t perLine = isHorizontal ? cells.columns : cells.rows;
    // Lines without elements must not affect the alignment. For 5 elements, 4 per line and room
    // for 6 lines, this gives 2. `count` must be at least 1, or the limits of the clamp would be
    // in the wrong order.
    const int32_t lines = std::clamp(isHorizontal ? cells.rows : cells.columns, 1, Divided(count, perLine));
    const int32_t longest = std::clamp(perLine, 1, count);
    const float startX = StartX(grid, LengthOf(isHorizontal ? longest : lines, cell.x, grid.spacing.x));
    const float startY = StartY(grid, LengthOf(isHorizontal ? lines : longest, cell.y, grid.spacing.y));
    // The corner's side along a line reverses the elements in it, and the other side reverses the
    // order of lines. Which is which depends on the axis.
    const bool runsBack = isHorizontal ? IsRight(grid) : IsLower(grid);
    const bool growsBack = isHorizontal ? IsLower(grid) : IsRight(grid);

    const bool isAbove = rows.overflowDirection == OverflowRowDirection::Above;
    const int32_t rest = count % perLine;
    // Puts the remainder into the first line. 7 elements with 3 per line give lines of 1, 3 and 3.
    // A remainder of 0 leaves all lines full, so the normal numbering applies.
    const int32_t first = shortLine == ShortLine::First && isHorizontal && isAbove && lines > 1 ? rest : 0;
    const bool isReversed = isAbove && !(shortLine == ShortLine::First && isHorizontal);

    Arrangement arrangement{.scale = scale};
    for (int32_t i = 0; i < count; ++i) {
        int32_t line = i / perLine;
        int32_t index = i % perLine;
        int32_t length = std::min(perLine, count - perLine * line);
        if (first > 0) {
            const int32_t behind = i - first;
            line = behind < 0 ? 0 : 1 + behind / perLine;
            index = behind < 0 ? i : behind % perLine;
            length = behind < 0 ? first : std::min(perLine, count - first - perLine * (line - 1));
        }
        float slot = SlotOf(index, length, perLine, rows);
        if (runsBack) slot = static_cast<float>(perLine - 1) - slot;
        // The two reversals are independent. If both apply, they cancel each other out.
        if (isReversed) line = lines - 1 - line;
        if (growsBack) line = lines - 1 - line;
        const auto across = static_cast<float>(line);
        arrangement.corners.push_back({startX + (cell.x + grid.spacing.x) * (isHorizontal ? slot : across),
                                       startY + (cell.y + grid.spacing.y) * (isHorizontal ? across : slot)});
    }
    return arrangement;
}

float FittingScale(const GridSettings& grid, const CenteredRows& rows, int32_t longestRow, int32_t rowCount) {
    if (!rows.useScaleByCount) return 1;
    const auto fit = [&](float room, float spacing, int32_t number, float cell) {
        if (number <= 0 || cell <= 0) return rows.maxScaleFactor;
        // The gaps are not scaled, so they are subtracted first. Three cells of 100 with spacing
        // 10 in a room of 500 allow (500 - 20) / 300 = 1.6.
        return (room - spacing * static_cast<float>(number - 1)) / (cell * static_cast<float>(number));
    };
    const float x = fit(grid.size.x - grid.padding.left - grid.padding.right, grid.spacing.x, longestRow, grid.cell.x);
    const float y = fit(grid.size.y - grid.padding.top - grid.padding.bottom, grid.spacing.y, rowCount, grid.cell.y);
    // The tighter direction decides. The lower limit still applies if the room is too small, so
    // the elements may then stick out. The inner `min` keeps the limits in the order that
    // `std::clamp` requires.
    return std::clamp(std::min(x, y), std::min(rows.minScaleFactor, rows.maxScaleFactor), rows.maxScaleFactor);
}

Arrangement ArrangeFittingRows(const GridSettings& grid, const CenteredRows& rows, int32_t count) {
    const int32_t rowCount = count > std::max(1, rows.oneRowMaxCount) ? 2 : 1;
    // The first row gets the extra element: 5 are split into 3 and 2.
    const int32_t top = rowCount == 2 ? Divided(count, 2) : count;
    const float scale = FittingScale(grid, rows, top, rowCount);
    const Vector2 cell = grid.cell * scale;
    const float startY = StartY(grid, LengthOf(rowCount, cell.y, grid.spacing.y));

    Arrangement arrangement{.scale = scale};
    for (int32_t i = 0; i < count; ++i) {
        const bool isTop = i < top;
        const int32_t length = isTop ? top : count - top;
        int32_t index = isTop ? i : i - top;
        if (IsRight(grid)) index = length - 1 - index;
        int32_t row = isTop ? 0 : 1;
        if (rows.overflowDirection == OverflowRowDirection::Above) row = rowCount - 1 - row;
        if (IsLower(grid)) row = rowCount - 1 - row;
        // Computed per row, so a shorter row is aligned by itself. In a group of 500 with cells of
        // 100, spacing 10 and alignment 0.5, three elements start at 90 and two at 145.
        const float startX = StartX(grid, LengthOf(length, cell.x, grid.spacing.x));
        arrangement.corners.push_back({startX + (cell.x + grid.spacing.x) * static_cast<float>(index),
                                       startY + (cell.y + grid.spacing.y) * static_cast<float>(row)});
    }
    return arrangement;
}

}

Arrangement ArrangeCenteredRows(const GridSettings& grid, const CenteredRows& rows, int32_t count) {
    if (count <= 0) return {};
    if (rows.usePerRowScaling && grid.startAxis == StartAxis::Horizontal) return ArrangeFittingRows(grid, rows, count);
    // Falls from 1 for one element to 0 for four. With a maximum of 1.5, the scales are 1.5, about
    // 1.33, about 1.17 and 1, whatever the size of the group.
    const float few = std::clamp(static_cast<float>(4 - count) / 3, 0.0f, 1.0f);
    const float scale = rows.useScaleByCount ? 1 + (rows.maxScaleFactor - 1) * few : 1;
    return ArrangeLines(grid, rows, count, scale, ShortLine::Last);
}

Arrangement ArrangeWinScreenRows(const GridSettings& grid, const CenteredRows& rows, int32_t count) {
    if (!rows.useCenteredRowDistribution) return ArrangeCenteredRows(grid, rows, count);
    return count <= 0 ? Arrangement() : ArrangeLines(grid, rows, count, 1, ShortLine::First);
}

std::pair<int32_t, int32_t> GetRowCounts(int32_t count) {
    if (count <= OneRowMaxElementsCount) return {count, 0};
    // Here the lower row gets the extra element, so 5 become 2 and 3.
    return {count / 2, count - count / 2};
}

Arrangement ArrangePack(const GridSettings& grid, const AdaptivePack& pack, int32_t count) {
    Arrangement arrangement;
    // The order of the tests matters where the ranges overlap: the reduction wins over the scale
    // for one element, which wins over the enlargement.
    if (count >= pack.scaleDownMinElementsCount) {
        arrangement.scale = pack.minScaleFactor;
    } else if (count == 1) {
        arrangement.scale = pack.oneElementScaleFactor;
    } else if (count <= pack.scaleUpMinElementsCount) {
        arrangement.scale = pack.maxScaleFactor;
    }
    const Vector2 cell = grid.cell * arrangement.scale;
    const Vector2 spacing = grid.spacing * arrangement.scale;
    const auto [top, bottom] = GetRowCounts(count);
    const float startY = StartY(grid, LengthOf(bottom > 0 ? 2 : 1, cell.y, spacing.y));
    for (const auto& [length, y] : {std::pair(top, startY), std::pair(bottom, startY + cell.y + spacing.y)}) {
        const float startX = StartX(grid, LengthOf(length, cell.x, spacing.x));
        for (int32_t i = 0; i < length; ++i) {
            arrangement.corners.push_back({startX + (cell.x + spacing.x) * static_cast<float>(i), y});
        }
    }
    return arrangement;
}

Arrangement ArrangeCenteredLastRow(const GridSettings& grid, int32_t count) {
    if (count <= 0) return {};
    Arrangement arrangement = ArrangeLines(grid, {}, count, 1, ShortLine::Last);
    // A count below 1 must not reach the remainder below, which would divide by zero.
    if (grid.constraint != GridConstraint::FixedColumnCount || grid.constraintCount < 1) return arrangement;
    const int32_t rest = count % grid.constraintCount;
    if (rest == 0) return arrangement;
    // Half of the missing length. With 4 columns of 100, spacing 10 and 2 elements left over, this
    // is (430 - 210) / 2 = 110.
    const float shift =
        (LengthOf(grid.constraintCount, grid.cell.x, grid.spacing.x) - LengthOf(rest, grid.cell.x, grid.spacing.x)) / 2;
    for (int32_t i = count - rest; i < count; ++i) arrangement.corners[static_cast<size_t>(i)].x += shift;
    return arrangement;
}

}
