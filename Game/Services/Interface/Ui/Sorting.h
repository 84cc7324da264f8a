#pragma once

#include <vector>

#include "Engine/Events/Signal.h"
#include "Engine/Interface/Canvas.h"
#include "Engine/Objects/Reference.h"

// Temporarily draws parts of the interface above others, for example a counter to which coins fly.
namespace Game::Services::Ui {

// Layers are drawn in this order, from back to front. Within a layer, `sortingOrder` decides.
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

class CanvasSortingOrderComponent : public Engine::AreaPart {
public:
    RECORD(CanvasSortingOrderComponent);

    Engine::Signal<SortingLayerAndOrder> SortingChanged;

    SortingLayerAndOrder BaseSorting() const { return m_base; }
    bool Overridden() const { return m_isOverridden; }

    // During an override, the new base sorting only takes effect when the override ends.
    void SetBaseSorting(SortingLayerAndOrder sorting);
    void OverrideSorting(SortingLayerAndOrder sorting);
    void DisableOverride();

    void AfterLoad();

private:
    void Apply(SortingLayerAndOrder sorting);

    SortingLayerAndOrder m_base;
    bool m_isOverridden = false;
};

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
