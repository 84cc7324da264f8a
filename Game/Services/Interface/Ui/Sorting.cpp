#include "Game/Services/Interface/Ui/Sorting.h"

namespace Game::Services::Ui {

RECORD_MEMBERS(SortingLayerAndOrder, "Game.Services.Ui.SortingLayerAndOrder", sortingLayer, sortingOrder)
RECORD_MEMBERS(CanvasSortingOrderComponent, "CanvasSortingOrder")
RECORD_MEMBERS(ParticleSystemSortingOrder, "ParticleSystemSortingOrder", particleSystemsUnder, particleSystemsAbove,
               dependsOn)

namespace {

// A canvas has an order, but no layer. So each layer gets a range of this many orders. `sortingOrder` must be smaller.
constexpr int32_t PlacesOfLayer = 1000;

}

void ApplySorting(Engine::Canvas& canvas, SortingLayerAndOrder sorting) {
    canvas.order = static_cast<int32_t>(sorting.sortingLayer) * PlacesOfLayer + sorting.sortingOrder;
}

SortingLayerAndOrder GetSorting(const Engine::Canvas& canvas) {
    // The order within the upper layer can be -1, for particles below a canvas.
    const bool isLifted = canvas.order >= PlacesOfLayer - 1;
    return isLifted ? SortingLayerAndOrder{SortingLayer::HoodHighlight, canvas.order - PlacesOfLayer}
                    : SortingLayerAndOrder{SortingLayer::Default, canvas.order};
}

void CanvasSortingOrderComponent::AfterLoad() {
    if (const auto* canvas = Owner().Get<Engine::Canvas>()) m_base = GetSorting(*canvas);
}

void CanvasSortingOrderComponent::Apply(SortingLayerAndOrder sorting) {
    if (auto* canvas = Owner().Get<Engine::Canvas>()) ApplySorting(*canvas, sorting);
    SortingChanged.Fire(sorting);
}

void CanvasSortingOrderComponent::SetBaseSorting(SortingLayerAndOrder sorting) {
    m_base = sorting;
    if (!m_isOverridden) Apply(sorting);
}

void CanvasSortingOrderComponent::OverrideSorting(SortingLayerAndOrder sorting) {
    Apply(sorting);
    m_isOverridden = true;
}

void CanvasSortingOrderComponent::DisableOverride() {
    if (!m_isOverridden) return;
    Apply(m_base);
    m_isOverridden = false;
}

void ParticleSystemSortingOrder::OnEnable() {
    AreaPart::OnEnable();
    if (!dependsOn) return;
    m_changes = dependsOn->SortingChanged.Subscribe([this](SortingLayerAndOrder sorting) {
        const auto put = [&](const auto& canvases, int32_t by) {
            for (const auto& canvas : canvases) {
                if (canvas) ApplySorting(*canvas, {sorting.sortingLayer, sorting.sortingOrder + by});
            }
        };
        put(particleSystemsUnder, -1);
        put(particleSystemsAbove, 1);
    });
}

void ParticleSystemSortingOrder::OnDisable() {
    m_changes.End();
    AreaPart::OnDisable();
}

}
