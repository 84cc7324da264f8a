#include "Modules/Isometric/Sorting/IsoSortBuffers.h"

#include <algorithm>

namespace Velmora::Isometric::inline Sorting {

bool IsBehind(const Extent& a, const Extent& b, float epsilon) {
    if (a.uMin >= b.uMax - epsilon || a.vMin >= b.vMax - epsilon) return true;
    if (b.uMin >= a.uMax - epsilon || b.vMin >= a.vMax - epsilon) return false;
    return a.zMax <= b.zMin + epsilon && a.zMin + epsilon < b.zMin;
}

void IsoSortBuffers::EnsureCapacity(int32_t count) {
    if (capacity >= std::max(count, 1)) return;
    *this = {};
    capacity = std::max(count, MinCapacity);
    const auto size = static_cast<size_t>(capacity);
    matrices.resize(size);
    footprints.resize(size);
    footprintZ.resize(size);
    moved.resize(size);
    bounds.resize(size);
    order.resize(size);
    extents.resize(size);
    spans.resize(size);
    edges.reserve(4 * size);
    edgeOffsets.resize(size + 1);
    edgeCursor.resize(size);
    targets.reserve(4 * size);
    inDegree.resize(size);
    heap.reserve(size);
    used.resize(size);
}

}
