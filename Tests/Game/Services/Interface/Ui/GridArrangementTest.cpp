#include "Game/Services/Interface/Ui/Layouts/GridArrangement.h"

#include <gtest/gtest.h>

namespace Game::Services::Ui {
namespace {

// Cells of 100 by 100 without gaps, from the upper left corner.
GridSettings Grid(int32_t columns) {
    return {.size = {1000, 1000}, .constraint = GridConstraint::FixedColumnCount, .constraintCount = columns};
}

std::string Places(const Arrangement& arrangement) {
    std::string places;
    for (const auto& corner : arrangement.corners) {
        char text[32];
        std::snprintf(text, sizeof text, "%g,%g ", corner.x / 100, corner.y / 100);
        places += text;
    }
    return places;
}

TEST(GridArrangementTest, AnIncompleteRowIsCenteredUnlessConfiguredOtherwise) {
    CenteredRows rows{.useCenteredRowDistribution = true};
    EXPECT_EQ(Places(ArrangeCenteredRows(Grid(3), rows, 5)), "0,0 1,0 2,0 0.5,1 1.5,1 ");
    EXPECT_EQ(Places(ArrangeCenteredRows(Grid(3), rows, 4)), "0,0 1,0 2,0 1,1 ");
    EXPECT_EQ(Places(ArrangeCenteredLastRow(Grid(4), 6)), "0,0 1,0 2,0 3,0 1,1 2,1 ");
    rows.singleElementAlignment = SingleElementInRowAlignment::End;
    EXPECT_EQ(Places(ArrangeCenteredRows(Grid(3), rows, 4)), "0,0 1,0 2,0 2,1 ");
    rows.overflowDirection = OverflowRowDirection::Above;
    EXPECT_EQ(Places(ArrangeCenteredRows(Grid(3), rows, 4)), "0,1 1,1 2,1 2,0 ");
    EXPECT_EQ(Places(ArrangeWinScreenRows(Grid(3), rows, 5)), "0.5,0 1.5,0 0,1 1,1 2,1 ");
}

TEST(GridArrangementTest, FewerItemsAreLargerAndUseFewerRows) {
    const CenteredRows rows{.useScaleByCount = true};
    EXPECT_FLOAT_EQ(ArrangeCenteredRows(Grid(3), rows, 1).scale, 1.5f);
    EXPECT_FLOAT_EQ(ArrangeCenteredRows(Grid(3), rows, 4).scale, 1);
    const struct {
        int32_t count;
        float scale;
        std::pair<int32_t, int32_t> rows;
    } packs[] = {{1, 1.6f, {1, 0}}, {2, 1.3f, {2, 0}}, {4, 1, {2, 2}}, {5, 1, {2, 3}}, {7, 0.75f, {3, 4}}};
    for (const auto& pack : packs) {
        EXPECT_FLOAT_EQ(ArrangePack(Grid(3), {}, pack.count).scale, pack.scale);
        EXPECT_EQ(GetRowCounts(pack.count), pack.rows);
    }
}

TEST(GridArrangementTest, WithPerRowScalingMoreThanTwoItemsAreSplitIntoTwoCenteredRows) {
    GridSettings grid = Grid(3);
    grid.align = {0.5f, 0};
    const CenteredRows rows{.usePerRowScaling = true};
    EXPECT_EQ(Places(ArrangeCenteredRows(grid, rows, 2)), "4,0 5,0 ");
    EXPECT_EQ(Places(ArrangeCenteredRows(grid, rows, 3)), "4,0 5,0 4.5,1 ");
}

}
}
