#include "Modules/Isometric/Sorting/IsoFootprint.h"

#include <algorithm>
#include <numbers>

#include "Engine/Objects/WorldSpace.h"
#include "Modules/Isometric/Sorting/IsoChildrenSorter.h"
#include "Modules/Isometric/Sorting/IsoSortable.h"

namespace Velmora::Isometric::inline Sorting {

using Engine::Vector2;

RECORD_MEMBERS(IsoFootprint, "IsoFootprint", points, height)

void IsoFootprint::SetPoint(size_t i, Vector2 point) {
    points[i] = point;
    NotifySorter();
}

void IsoFootprint::SetPoints(std::vector<Vector2> newPoints) {
    points = std::move(newPoints);
    NotifySorter();
}

void IsoFootprint::SetHeight(float value) {
    height = std::max(value, 0.0f);
    NotifySorter();
}

std::optional<Engine::Rect> IsoFootprint::TryGetFloorAabb() const {
    if (points.size() <= 2) return std::nullopt;
    Vector2 min = points.front(), max = min;
    for (const Vector2 point : points) {
        min = {std::min(min.x, point.x), std::min(min.y, point.y)};
        max = {std::max(max.x, point.x), std::max(max.y, point.y)};
    }
    return Engine::Rect::Between(min, max);
}

float IsoFootprint::FloorYaw() const { return WorldSpaceOf(Owner()).Degrees().y * -std::numbers::pi_v<float> / 180; }

void IsoFootprint::AfterLoad() {
    if (points.empty()) points = IsoFootprint().points;
    SetHeight(height);
}

void IsoFootprint::NotifySorter() {
    const auto* sortable = Owner().Get<IsoSortable>();
    if (sortable && sortable->Sorter()) sortable->Sorter()->NotifyEntryChanged();
}

}
