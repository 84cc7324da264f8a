#pragma once

#include <vector>

#include "Engine/Math/Rect.h"
#include "Engine/Records/Record.h"

// Computes the positions of the elements in a layout group (GridGroups.h). Positions are measured from the upper left
// corner of the group, to the right and down.
namespace Game::Services::Ui {

enum class StartCorner : int32_t { UpperLeft, UpperRight, LowerLeft, LowerRight };
ENUM_NAMES(StartCorner, UpperLeft, UpperRight, LowerLeft, LowerRight)
enum class StartAxis : int32_t { Horizontal, Vertical };
ENUM_NAMES(StartAxis, Horizontal, Vertical)
enum class GridConstraint : int32_t { Flexible, FixedColumnCount, FixedRowCount };
ENUM_NAMES(GridConstraint, Flexible, FixedColumnCount, FixedRowCount)

struct GridSettings {
    Engine::Vector2 size;
    Engine::Insets padding;
    Engine::Vector2 cell{100, 100};
    Engine::Vector2 spacing;
    Engine::Vector2 align;  // (0, 0): upper left corner, (1, 1): lower right corner
    StartCorner startCorner = StartCorner::UpperLeft;
    StartAxis startAxis = StartAxis::Horizontal;
    GridConstraint constraint = GridConstraint::Flexible;
    int32_t constraintCount = 2;
};

enum class SingleElementInRowAlignment : int32_t { Start, Middle, End };
ENUM_NAMES(SingleElementInRowAlignment, Start, Middle, End)
enum class OverflowRowDirection : int32_t { Below, Above };
ENUM_NAMES(OverflowRowDirection, Below, Above)

struct CenteredRows {
    // Shifts an incomplete row by half a cell. This centres the row if one cell is empty. A row with only one element
    // is placed by `singleElementAlignment` instead.
    bool useCenteredRowDistribution = false;
    SingleElementInRowAlignment singleElementAlignment = SingleElementInRowAlignment::Middle;
    OverflowRowDirection overflowDirection = OverflowRowDirection::Below;
    bool useScaleByCount = false;  // enlarges the elements if there are fewer than four
    float maxScaleFactor = 1.5f;
    float minScaleFactor = 1;  // only used with `usePerRowScaling`
    // Uses one or two rows, and applies `GridSettings::align` to each row separately. With `useScaleByCount`, the
    // elements are as large as the group allows, between `minScaleFactor` and `maxScaleFactor`. Only works with
    // StartAxis::Horizontal.
    bool usePerRowScaling = false;
    int32_t oneRowMaxCount = 2;  // with `usePerRowScaling`, more elements than this are split into two rows
};

// The scale depends on the number of elements: `oneElementScaleFactor` for one, `maxScaleFactor` for up to
// `scaleUpMinElementsCount`, `minScaleFactor` for `scaleDownMinElementsCount` or more, and 1 for all other numbers.
struct AdaptivePack {
    int32_t scaleDownMinElementsCount = 7;
    float minScaleFactor = 0.75f;
    float oneElementScaleFactor = 1.6f;
    int32_t scaleUpMinElementsCount = 2;
    float maxScaleFactor = 1.3f;
};

struct Arrangement {
    float scale = 1;
    std::vector<Engine::Vector2> corners;  // upper left corner of each element
};

Arrangement ArrangeCenteredRows(const GridSettings& grid, const CenteredRows& rows, int32_t count);
// The same as ArrangeCenteredRows if `useCenteredRowDistribution` is false. Differences if it is true:
//  - The elements are never scaled, and `usePerRowScaling` is ignored.
//  - With OverflowRowDirection::Above, the first elements are in the top row. ArrangeCenteredRows puts them in the
//    bottom row. In both functions, an incomplete row is at the top.
Arrangement ArrangeWinScreenRows(const GridSettings& grid, const CenteredRows& rows, int32_t count);
// One row for up to three elements, otherwise two rows.
Arrangement ArrangePack(const GridSettings& grid, const AdaptivePack& pack, int32_t count);
// Centres an incomplete last row. Only works with GridConstraint::FixedColumnCount.
Arrangement ArrangeCenteredLastRow(const GridSettings& grid, int32_t count);

// The number of elements in the upper and lower row of ArrangePack.
std::pair<int32_t, int32_t> GetRowCounts(int32_t count);

}
