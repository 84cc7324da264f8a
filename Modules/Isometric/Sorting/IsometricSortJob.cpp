#include "Modules/Isometric/Sorting/IsometricSortJob.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <span>
#include <utility>

#include "Modules/Isometric/Floor/FloorFrame.h"

namespace Velmora::Isometric::inline Sorting {

using Engine::Vector2;

void IsometricSortJob::Execute() const {
    if (count <= 0) return;
    ProjectFootprints();
    BuildEdges();
    SortTopological();
}

void IsometricSortJob::ProjectFootprints() const {
    const FloorProjection floor(angle);
    IsoSortBuffers& all = *buffers;
    for (size_t i = 0; i < static_cast<size_t>(count); ++i) {
        if (!forceAll && !all.moved[i]) continue;
        const FloorFrame frame(all.matrices[i], floor, origin);
        const FloorBox& box = all.footprints[i];
        const Vector2 center = frame.ToScene(box.center);
        const Vector2 half = frame.HalfAround(box.half);
        const Storey& storey = all.footprintZ[i];
        const float depth = center.x + center.y;
        all.extents[i] = {.uMin = center.x - half.x,
                          .uMax = center.x + half.x,
                          .vMin = center.y - half.y,
                          .vMax = center.y + half.y,
                          .zMin = storey.elevation,
                          .zMax = storey.elevation + storey.height,
                          .depth = std::isnan(depth) ? -std::numeric_limits<float>::infinity() : depth};
    }
}

void IsometricSortJob::BuildEdges() const {
    IsoSortBuffers& all = *buffers;
    const auto size = static_cast<size_t>(count);
    const std::span spans(all.spans.data(), size);
    for (size_t i = 0; i < size; ++i) spans[i] = {all.bounds[i], static_cast<int32_t>(i)};
    std::ranges::sort(spans, std::less<>());

    all.edges.clear();
    std::fill_n(all.firstEdge.begin(), size, -1);
    std::fill_n(all.inDegree.begin(), size, 0);
    for (size_t j = 0; j < size; ++j) {
        const ScreenBounds& seen = spans[j].bounds;
        for (size_t k = j + 1; k < size && spans[k].bounds.min.x < seen.max.x; ++k) {
            if (!seen.Overlaps(spans[k].bounds)) continue;
            const auto one = static_cast<size_t>(spans[j].index), other = static_cast<size_t>(spans[k].index);
            const bool isBehind = IsBehind(all.extents[one], all.extents[other], epsilon);
            if (isBehind == IsBehind(all.extents[other], all.extents[one], epsilon)) continue;
            const size_t behind = isBehind ? one : other, before = isBehind ? other : one;
            const auto edge = static_cast<int32_t>(all.edges.size());
            all.edges.push_back({static_cast<int32_t>(before), std::exchange(all.firstEdge[behind], edge)});
            ++all.inDegree[before];
        }
    }
}

void IsometricSortJob::SortTopological() const {
    IsoSortBuffers& all = *buffers;
    const auto readyAt = [&](int32_t i) { return Ready{all.extents[static_cast<size_t>(i)].depth, i}; };
    const auto push = [&](int32_t i) {
        all.heap.push_back(readyAt(i));
        std::ranges::push_heap(all.heap, std::less<>());
    };

    all.heap.clear();
    std::fill_n(all.used.begin(), count, 0);
    for (int32_t i = 0; i < count; ++i) {
        if (all.inDegree[static_cast<size_t>(i)] == 0) push(i);
    }
    for (int32_t rank = 0; rank < count; ++rank) {
        int32_t next = -1;
        if (!all.heap.empty()) {
            std::ranges::pop_heap(all.heap, std::less<>());
            next = all.heap.back().index;
            all.heap.pop_back();
        } else {
            // No remaining object is free to be drawn next, because some of them form a cycle. Draw the one that is
            // furthest back.
            for (int32_t i = 0; i < count; ++i) {
                if (!all.used[static_cast<size_t>(i)] && (next < 0 || readyAt(next) < readyAt(i))) next = i;
            }
        }
        const auto taken = static_cast<size_t>(next);
        all.used[taken] = 1;
        all.order[taken] = baseOrder + rank;
        for (int32_t edge = all.firstEdge[taken]; edge >= 0; edge = all.edges[static_cast<size_t>(edge)].next) {
            const int32_t target = all.edges[static_cast<size_t>(edge)].target;
            if (!all.used[static_cast<size_t>(target)] && --all.inDegree[static_cast<size_t>(target)] == 0) push(target);
        }
    }
}

}
