#include "Modules/Isometric/Sorting/IsoSortBuffers.h"

#include <algorithm>

namespace Velmora::Isometric::inline Sorting {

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
    firstEdge.resize(size);
    inDegree.resize(size);
    heap.reserve(size);
    used.resize(size);
}

}
