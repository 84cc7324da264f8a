#include "Modules/Isometric/Floor/IsoWorld.h"

#include <algorithm>

#include "Engine/Objects/Object.h"
#include "Modules/Isometric/Floor/IsoNineSliceRenderer.h"
#include "Modules/Isometric/Models/IsoModelRenderer.h"
#include "Modules/Isometric/Sorting/IsoChildrenSorter.h"

namespace Velmora::Isometric::inline Floor {

RECORD_MEMBERS(IsoWorld, "IsoWorld", isoAxisAngle, drawGrid, gridStep, gridCellsU, gridCellsV, gridColor)

float IsoWorld::ResolveAngle(const Engine::Component* component) {
    const auto* world = component ? component->Owner().GetInParents<IsoWorld>() : nullptr;
    return world ? world->isoAxisAngle : FloorProjection::DefaultAngle;
}

void IsoWorld::NotifyChanged() {
    Owner().ForEach<IsoChildrenSorter>([](IsoChildrenSorter& sorter) {
        sorter.Invalidate();
        sorter.Resort();
    });
    Owner().ForEach<IsoNineSliceRenderer>([](IsoNineSliceRenderer& floor) { floor.AfterLoad(); });
    Owner().ForEach<IsoModelRenderer>([](IsoModelRenderer& model) { model.Apply(); });
}

void IsoWorld::AfterLoad() {
    isoAxisAngle = std::clamp(isoAxisAngle, 1.0f, 89.0f);
    gridStep = std::max(gridStep, 0.01f);
    gridCellsU = std::max(gridCellsU, 1);
    gridCellsV = std::max(gridCellsV, 1);
    if (IsActive()) NotifyChanged();
}

}
