#include "Modules/Isometric/Sorting/IsometricSortJob.h"

#include <algorithm>
#include <cmath>
#include <numeric>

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
        all.extents[i] = {.uMin = center.x - half.x,
                          .uMax = center.x + half.x,
                          .vMin = center.y - half.y,
                          .vMax = center.y + half.y,
                          .zMin = storey.elevation,
                          .zMax = storey.elevation + storey.height,
                          .depth = center.x + center.y};
    }
}

void IsometricSortJob::BuildEdges() const {
    IsoSortBuffers& all = *buffers;
    const auto size = static_cast<size_t>(count);
    const std::span spans(all.spans.data(), size);
    for (size_t i = 0; i < size; ++i) {
        spans[i] = {all.bounds[i].min.x, all.bounds[i].max.x, static_cast<int32_t>(i)};
    }
    std::ranges::sort(spans, std::less<>());

    all.edges.clear();
    for (size_t j = 0; j < size; ++j) {
        for (size_t k = j + 1; k < size && spans[k].min < spans[j].max; ++k) {
            const int32_t p = spans[j].index, q = spans[k].index;
            const auto &a = all.bounds[static_cast<size_t>(p)], &b = all.bounds[static_cast<size_t>(q)];
            if (!(a.min.y < b.max.y && b.min.y < a.max.y)) continue;
            const auto &space = all.extents[static_cast<size_t>(p)], &other = all.extents[static_cast<size_t>(q)];
            const bool isFirst = IsBehind(space, other, epsilon), isSecond = IsBehind(other, space, epsilon);
            if (isFirst != isSecond) all.edges.emplace_back(isFirst ? p : q, isFirst ? q : p);
        }
    }

    std::fill_n(all.inDegree.begin(), size, 0);
    std::fill_n(all.edgeOffsets.begin(), size + 1, 0);
    for (const auto& [behind, before] : all.edges) {
        ++all.edgeOffsets[static_cast<size_t>(behind) + 1];
        ++all.inDegree[static_cast<size_t>(before)];
    }
    std::partial_sum(all.edgeOffsets.begin(), all.edgeOffsets.begin() + count + 1, all.edgeOffsets.begin());
    std::copy_n(all.edgeOffsets.begin(), size, all.edgeCursor.begin());
    all.targets.resize(all.edges.size());
    for (const auto& [behind, before] : all.edges) {
        all.targets[static_cast<size_t>(all.edgeCursor[static_cast<size_t>(behind)]++)] = before;
    }
}

void IsometricSortJob::SortTopological() const {
    IsoSortBuffers& all = *buffers;
    // What has no depth that is a number comes last.
    const auto isLater = [&](int32_t a, int32_t b) {
        const float depthA = all.extents[static_cast<size_t>(a)].depth, depthB = all.extents[static_cast<size_t>(b)].depth;
        if (depthA == depthB || (std::isnan(depthA) && std::isnan(depthB))) return a > b;
        return std::isnan(depthA) || depthA < depthB;
    };
    const auto push = [&](int32_t i) {
        all.heap.push_back(i);
        std::ranges::push_heap(all.heap, isLater);
    };

    all.heap.clear();
    std::fill_n(all.used.begin(), count, 0);
    for (int32_t i = 0; i < count; ++i) {
        if (all.inDegree[static_cast<size_t>(i)] == 0) push(i);
    }
    for (int32_t rank = 0; rank < count; ++rank) {
        int32_t next = -1;
        while (next < 0 && !all.heap.empty()) {
            std::ranges::pop_heap(all.heap, isLater);
            if (!all.used[static_cast<size_t>(all.heap.back())]) next = all.heap.back();
            all.heap.pop_back();
        }
        if (next < 0) {
            // The rest lies behind each other in a circle, which is broken at its far end.
            for (int32_t i = 0; i < count; ++i) {
                if (!all.used[static_cast<size_t>(i)] && (next < 0 || isLater(next, i))) next = i;
            }
        }
        all.used[static_cast<size_t>(next)] = 1;
        all.order[static_cast<size_t>(next)] = baseOrder + rank;
        for (int32_t t = all.edgeOffsets[static_cast<size_t>(next)]; t < all.edgeOffsets[static_cast<size_t>(next) + 1];
             ++t) {
            const int32_t target = all.targets[static_cast<size_t>(t)];
            if (!all.used[static_cast<size_t>(target)] && --all.inDegree[static_cast<size_t>(target)] == 0) push(target);
        }
    }
}

}
