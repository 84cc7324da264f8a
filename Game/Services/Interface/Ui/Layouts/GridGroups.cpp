/*
 * Connects the layout components to the functions that compute grid positions.
 * `GridGroup::Arrange` converts its fields to settings, asks the virtual `ArrangeCells` for the
 * corners and places the members. The derived groups choose the function and supply its
 * parameters, and the centred row group can also shift another object. Separately, the groups
 * report a content size, and the fitter sets a width from the widest content on its object.
 */
#include "Game/Services/Interface/Ui/Layouts/GridGroups.h"

#include <algorithm>
#include <cmath>

namespace Game::Services::Ui {

using Engine::Area;
using Engine::Rect;
using Engine::Vector2;

RECORD_MEMBERS_OF(GridGroup, Engine::Layout, "grid", cell, startCorner, startAxis, constraint, constraintCount)
RECORD_MEMBERS_OF(CenteredRowGridLayoutGroup, GridGroup, "CenteredRowGridLayoutGroup", useCenteredRowDistribution,
                  singleElementAlignment, overflowDirection, useScaleByCount, maxScaleFactor, minScaleFactor,
                  usePerRowScaling, oneRowMaxCount, offsetTarget, offsetThreshold, offsetX)
RECORD_MEMBERS_OF(WinScreenCenteredRowGridLayoutGroup, CenteredRowGridLayoutGroup, "WinScreenCenteredRowGridLayoutGroup")
RECORD_MEMBERS_OF(AdaptivePackGridLayoutGroup, GridGroup, "AdaptivePackGridLayoutGroup", scaleDownMinElementsCount,
                  minScaleFactor, oneElementScaleFactor, scaleUpMinElementsCount, maxScaleFactor)
RECORD_MEMBERS_OF(CenteredLastRowGridLayoutGroup, GridGroup, "CenteredLastRowGridLayoutGroup")
RECORD_MEMBERS(ClampedHorizontalSizeFitter, "ClampedHorizontalSizeFitter", maxWidth)

GridSettings GridGroup::Settings(Vector2 size) const {
    // The vertical alignment is inverted because the settings count from the top: 1 in the
    // component becomes 0.
    return {.size = size,
            .padding = padding,
            .cell = cell,
            .spacing = spacing,
            .align = {align.x, 1 - align.y},
            .startCorner = startCorner,
            .startAxis = startAxis,
            .constraint = constraint,
            .constraintCount = constraintCount};
}

void GridGroup::Arrange() {
    const Rect group = Owner().Get<Area>()->LocalRect();
    // An override of `ArrangeCells` must return a corner for every member, as the loop reads them
    // by index.
    const Arrangement arrangement = ArrangeCells(Settings(group.Size()), static_cast<int32_t>(Members().size()));
    for (size_t i = 0; i < Members().size(); ++i) {
        Area& member = *Members()[i];
        const Vector2 corner = arrangement.corners[i];
        const Vector2 scaled = cell * arrangement.scale;
        // Corners are measured downwards, but the rectangle starts at its lower edge and y grows
        // upwards. With the top at 200, a corner at 50 and a height of 100, the lower edge is at
        // 50.
        const Rect seen{group.Left() + corner.x, group.Top() - corner.y - scaled.y, scaled.x, scaled.y};
        // The unscaled rectangle shares its pivot point with the visible one, so that scaling
        // around the pivot makes the two match.
        if (ScalesMembers()) {
            // The size is that of an unscaled cell. The object is scaled instead, together with its contents.
            Put(member, Rect::Around(seen.At(member.pivot), cell, member.pivot));
            if (member.Owner().Scale().x != arrangement.scale) member.Owner().SetScale(arrangement.scale);
        } else {
            Put(member, seen);
        }
    }
}

float GridGroup::ContentWidth() const {
    const auto count = static_cast<float>(Members().size());
    // Without a constraint, the grid is assumed to be nearly square: 5 members give 3 columns.
    float columns = std::ceil(std::sqrt(count));
    if (constraint == GridConstraint::FixedColumnCount) columns = static_cast<float>(constraintCount);
    if (constraint == GridConstraint::FixedRowCount)
        columns = std::ceil(count / static_cast<float>(std::max(1, constraintCount)));
    // Each column brings a gap, and the last gap is removed: 3 * 110 - 10 = 320. With no columns
    // this would be negative, hence the `max`. The scale of the arrangement is not included.
    return padding.left + padding.right + std::max(0.0f, columns * (cell.x + spacing.x) - spacing.x);
}

float GridGroup::ContentHeight(float width) const {
    const auto count = static_cast<float>(Members().size());
    // At least one column is assumed, even in a narrow group, because the number of rows is found
    // by dividing by it.
    float columns =
        std::max(1.0f, std::floor((width - padding.left - padding.right + spacing.x) / std::max(1.0f, cell.x + spacing.x)));
    if (constraint == GridConstraint::FixedColumnCount) columns = static_cast<float>(std::max(1, constraintCount));
    float rows = std::ceil(count / columns);
    if (constraint == GridConstraint::FixedRowCount) rows = static_cast<float>(constraintCount);
    return padding.top + padding.bottom + std::max(0.0f, rows * (cell.y + spacing.y) - spacing.y);
}

// The values are matched by position, so their order must be that of the fields in `CenteredRows`.
CenteredRows CenteredRowGridLayoutGroup::Rows() const {
    return {useCenteredRowDistribution,
            singleElementAlignment,
            overflowDirection,
            useScaleByCount,
            maxScaleFactor,
            minScaleFactor,
            usePerRowScaling,
            oneRowMaxCount};
}

void CenteredRowGridLayoutGroup::OnEnable() {
    GridGroup::OnEnable();
    // Makes the next arrangement take the target's current x as its new starting point.
    m_offsetTargetOriginalX.reset();
}

void CenteredRowGridLayoutGroup::Arrange() {
    GridGroup::Arrange();
    if (!offsetTarget || !usePerRowScaling || Members().empty()) return;
    // Remembered once, so that repeated arrangements do not add up. From 20 with an `offsetX` of
    // 30, a full group gives 50 each time, and 20 again when members leave.
    if (!m_offsetTargetOriginalX) m_offsetTargetOriginalX = offsetTarget->offset.x;
    const bool isFull = static_cast<int32_t>(Members().size()) >= offsetThreshold;
    offsetTarget->offset.x = *m_offsetTargetOriginalX + (isFull ? offsetX : 0);
}

Arrangement CenteredRowGridLayoutGroup::ArrangeCells(const GridSettings& grid, int32_t count) const {
    return ArrangeCenteredRows(grid, Rows(), count);
}

Arrangement WinScreenCenteredRowGridLayoutGroup::ArrangeCells(const GridSettings& grid, int32_t count) const {
    return ArrangeWinScreenRows(grid, Rows(), count);
}

Arrangement AdaptivePackGridLayoutGroup::ArrangeCells(const GridSettings& grid, int32_t count) const {
    // These values are also matched by position, with the fields of `AdaptivePack`.
    return ArrangePack(
        grid, {scaleDownMinElementsCount, minScaleFactor, oneElementScaleFactor, scaleUpMinElementsCount, maxScaleFactor},
        count);
}

Arrangement CenteredLastRowGridLayoutGroup::ArrangeCells(const GridSettings& grid, int32_t count) const {
    return ArrangeCenteredLastRow(grid, count);
}

// Of all components that report a content size, the widest counts, up to `maxWidth`: 320 becomes
// 300 if that is the limit. Without such a component the wanted width is 0.
void ClampedHorizontalSizeFitter::Fit() {
    float wanted = 0;
    for (const auto& component : Owner().Components()) {
        const auto* content = dynamic_cast<const Engine::IContentSize*>(component.get());
        if (content) wanted = std::max(wanted, content->ContentWidth());
    }
    Owner().Get<Area>()->size.x = std::min(wanted, maxWidth);
}

}
