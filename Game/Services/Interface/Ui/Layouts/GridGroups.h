#pragma once

#include <optional>

#include "Engine/Interface/Layout.h"
#include "Engine/Objects/Reference.h"
#include "Game/Services/Interface/Ui/Layouts/GridArrangement.h"

// Grid layouts for a varying number of elements, such as the rewards on the win screen. Their settings are explained in
// GridArrangement.h.
namespace Game::Services::Ui {

class GridGroup : public Engine::Layout {
public:
    Engine::Vector2 cell{100, 100};
    StartCorner startCorner = StartCorner::UpperLeft;
    StartAxis startAxis = StartAxis::Horizontal;
    GridConstraint constraint = GridConstraint::Flexible;
    int32_t constraintCount = 2;
    RECORD(GridGroup);

    float ContentWidth() const override;
    float ContentHeight(float width) const override;

protected:
    void Arrange() override;
    virtual Arrangement ArrangeCells(const GridSettings& grid, int32_t count) const = 0;
    // Whether the group sets the scale of its elements. If not, they keep their own.
    virtual bool ScalesMembers() const { return false; }

private:
    GridSettings Settings(Engine::Vector2 size) const;
};

class CenteredRowGridLayoutGroup : public GridGroup {
public:
    bool useCenteredRowDistribution = false;
    SingleElementInRowAlignment singleElementAlignment = SingleElementInRowAlignment::Middle;
    OverflowRowDirection overflowDirection = OverflowRowDirection::Below;
    bool useScaleByCount = false;
    float maxScaleFactor = 1.5f;
    float minScaleFactor = 1;
    bool usePerRowScaling = false;
    int32_t oneRowMaxCount = 2;
    // If the group has at least `offsetThreshold` elements, `offsetTarget` moves by `offsetX` to make room for them.
    // Only works with `usePerRowScaling`.
    Engine::Reference<Engine::Area> offsetTarget;
    int32_t offsetThreshold = 7;
    float offsetX = -40;
    RECORD(CenteredRowGridLayoutGroup);

protected:
    void OnEnable() override;
    void Arrange() override;
    Arrangement ArrangeCells(const GridSettings& grid, int32_t count) const override;
    bool ScalesMembers() const override { return useScaleByCount || usePerRowScaling; }
    CenteredRows Rows() const;

private:
    std::optional<float> m_offsetTargetOriginalX;
};

class WinScreenCenteredRowGridLayoutGroup : public CenteredRowGridLayoutGroup {
public:
    RECORD(WinScreenCenteredRowGridLayoutGroup);

protected:
    Arrangement ArrangeCells(const GridSettings& grid, int32_t count) const override;
    bool ScalesMembers() const override {
        return !useCenteredRowDistribution && CenteredRowGridLayoutGroup::ScalesMembers();
    }
};

class AdaptivePackGridLayoutGroup : public GridGroup {
public:
    int32_t scaleDownMinElementsCount = 7;
    float minScaleFactor = 0.75f;
    float oneElementScaleFactor = 1.6f;
    int32_t scaleUpMinElementsCount = 2;
    float maxScaleFactor = 1.3f;
    RECORD(AdaptivePackGridLayoutGroup);

protected:
    Arrangement ArrangeCells(const GridSettings& grid, int32_t count) const override;
};

class CenteredLastRowGridLayoutGroup : public GridGroup {
public:
    RECORD(CenteredLastRowGridLayoutGroup);

protected:
    Arrangement ArrangeCells(const GridSettings& grid, int32_t count) const override;
};

class ClampedHorizontalSizeFitter : public Engine::AreaPart, public Engine::IResized {
public:
    float maxWidth = 400;
    RECORD(ClampedHorizontalSizeFitter);

    void OnResized() override { Fit(); }
    void Fit();

protected:
    void OnAwake() override { Fit(); }
};

}
