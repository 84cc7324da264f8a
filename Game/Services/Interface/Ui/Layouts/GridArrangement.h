#pragma once

#include <vector>

#include "Engine/Math/Rect.h"
#include "Engine/Records/Record.h"

// Where the members of a grid stand, as plain arithmetic. Places count from the upper left corner of the group, to the right
// and down.
namespace Game::Services::Ui {

enum class StartCorner : int32_t { UpperLeft, UpperRight, LowerLeft, LowerRight };
ENUM_NAMES(StartCorner, UpperLeft, UpperRight, LowerLeft, LowerRight)
enum class StartAxis : int32_t { Horizontal, Vertical };
ENUM_NAMES(StartAxis, Horizontal, Vertical)
enum class GridConstraint : int32_t { Flexible, FixedColumnCount, FixedRowCount };
ENUM_NAMES(GridConstraint, Flexible, FixedColumnCount, FixedRowCount)

struct GridSettings {
    Engine::Vector2 size;  // of the group
    Engine::Insets padding;
    Engine::Vector2 cell{100, 100};
    Engine::Vector2 spacing;
    Engine::Vector2 align;  // (0, 0) is the upper left corner, (1, 1) the lower right one
    StartCorner startCorner = StartCorner::UpperLeft;
    StartAxis startAxis = StartAxis::Horizontal;
    GridConstraint constraint = GridConstraint::Flexible;
    int32_t constraintCount = 2;
};

// What a row with fewer members than the others does.
enum class SingleElementInRowAlignment : int32_t { Start, Middle, End };
ENUM_NAMES(SingleElementInRowAlignment, Start, Middle, End)
enum class OverflowRowDirection : int32_t { Below, Above };
ENUM_NAMES(OverflowRowDirection, Below, Above)

struct CenteredRows {
    bool useCenteredRowDistribution = false;
    SingleElementInRowAlignment singleElementAlignment = SingleElementInRowAlignment::Middle;
    OverflowRowDirection overflowDirection = OverflowRowDirection::Below;
    bool useScaleByCount = false;  // few members are larger
    float maxScaleFactor = 1.5f;
    float minScaleFactor = 1;
    bool usePerRowScaling = false;  // one or two rows, each in the middle, as large as they fit
    int32_t oneRowMaxCount = 2;
};

struct AdaptivePack {
    int32_t scaleDownMinElementsCount = 7;
    float minScaleFactor = 0.75f;
    float oneElementScaleFactor = 1.6f;
    int32_t scaleUpMinElementsCount = 2;
    float maxScaleFactor = 1.3f;
};

struct Arrangement {
    float scale = 1;
    std::vector<Engine::Vector2> corners;  // the upper left ones, in the order of the members
};

Arrangement ArrangeCenteredRows(const GridSettings& grid, const CenteredRows& rows, int32_t count);
// The same for the win screens, without scaling: the row that is not full comes first when rows grow upwards.
Arrangement ArrangeWinScreenRows(const GridSettings& grid, const CenteredRows& rows, int32_t count);
// One row of at most three, or two.
Arrangement ArrangePack(const GridSettings& grid, const AdaptivePack& pack, int32_t count);
// A plain grid with its last row in the middle, if it has a fixed number of columns.
Arrangement ArrangeCenteredLastRow(const GridSettings& grid, int32_t count);

// How many of a pack stand in the upper and in the lower row.
std::pair<int32_t, int32_t> GetRowCounts(int32_t count);

}
