#pragma once

#include <vector>

#include "Engine/Events/Signal.h"
#include "Engine/Interface/Canvas.h"
#include "Engine/Objects/Reference.h"

// Lifts parts of the interface above others for a while, as a counter to which coins fly.
namespace Game::Services::Ui {

// Layers lie over each other, from the back to the front; within one the order decides.
enum class SortingLayer : int32_t { Default, HoodHighlight };
ENUM_NAMES(SortingLayer, Default, HoodHighlight)

struct SortingLayerAndOrder {
    SortingLayer sortingLayer = SortingLayer::Default;
    int32_t sortingOrder = 0;
    RECORD(SortingLayerAndOrder);
    bool operator==(const SortingLayerAndOrder&) const = default;
};

namespace GlobalSorting {
inline constexpr SortingLayerAndOrder MainMenuBase{SortingLayer::Default, 35};
inline constexpr SortingLayerAndOrder DefaultHighlight{SortingLayer::HoodHighlight, 0};
inline constexpr SortingLayerAndOrder FlyingItem{SortingLayer::HoodHighlight, 2};
}

void ApplySorting(Engine::Canvas& canvas, SortingLayerAndOrder sorting);
SortingLayerAndOrder GetSorting(const Engine::Canvas& canvas);

// Remembers where the canvas of its object belongs while it is lifted.
class CanvasSortingOrderComponent : public Engine::AreaPart {
public:
    RECORD(CanvasSortingOrderComponent);

    // Fired with everything that is put on the canvas.
    Engine::Signal<SortingLayerAndOrder> SortingChanged;

    // Where the canvas belongs while nothing lifts it.
    SortingLayerAndOrder BaseSorting() const { return m_base; }
    bool Overridden() const { return m_isOverridden; }

    // Takes effect when nothing lifts it.
    void SetBaseSorting(SortingLayerAndOrder sorting);
    void OverrideSorting(SortingLayerAndOrder sorting);
    void DisableOverride();

    void AfterLoad();

private:
    void Apply(SortingLayerAndOrder sorting);

    SortingLayerAndOrder m_base;
    bool m_isOverridden = false;
};

// Keeps canvases with particles right below or above another one.
class ParticleSystemSortingOrder : public Engine::AreaPart {
public:
    std::vector<Engine::Reference<Engine::Canvas>> particleSystemsUnder;
    std::vector<Engine::Reference<Engine::Canvas>> particleSystemsAbove;
    Engine::Reference<CanvasSortingOrderComponent> dependsOn;
    RECORD(ParticleSystemSortingOrder);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    Engine::Subscription m_changes;
};

}
