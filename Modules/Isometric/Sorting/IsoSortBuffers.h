#pragma once

#include <cstdint>
#include <vector>

#include "Engine/Math/Matrix3x4.h"

namespace Velmora::Isometric::inline Sorting {

// The smallest box around an object's footprint, in the object's floor units.
struct FloorBox {
    Engine::Vector2 center;
    Engine::Vector2 half;
};

struct Storey {
    float elevation = 0;
    float height = 0;

    bool operator==(const Storey&) const = default;
};

// The area that an object covers on the screen, in units of the world.
struct ScreenBounds {
    Engine::Vector2 min;
    Engine::Vector2 max;

    // Uses & instead of &&, which is faster here because it avoids branches.
    constexpr bool Overlaps(const ScreenBounds& other) const {
        return (min.x < other.max.x) & (other.min.x < max.x) & (min.y < other.max.y) & (other.min.y < max.y);
    }
};

// The space that an object takes up: its ranges along both axes of the floor and in height.
struct Extent {
    float uMin = 0, uMax = 0;
    float vMin = 0, vMax = 0;
    float zMin = 0, zMax = 0;
    // Larger values are further back.
    float depth = 0;
};

// Whether `a` is entirely further back than `b` along one of the axes, or entirely below `b` and not nearer. If `a` is
// further back along one axis and `b` along the other, `IsBehind(a, b)` and `IsBehind(b, a)` are both true. Either
// object can then be drawn first.
inline bool IsBehind(const Extent& a, const Extent& b, float epsilon) {
    const bool isFurther = (a.uMin >= b.uMax - epsilon) | (a.vMin >= b.vMax - epsilon);
    const bool isNearer = (b.uMin >= a.uMax - epsilon) | (b.vMin >= a.vMax - epsilon);
    const bool isBelow = (a.zMax <= b.zMin + epsilon) & (a.zMin + epsilon < b.zMin);
    return isFurther | (!isNearer & isBelow);
}

struct Span {
    ScreenBounds bounds;
    int32_t index = 0;

    // NaN counts as the smallest value, because sorting needs a defined order.
    bool operator<(const Span& other) const {
        const float left = bounds.min.x, otherLeft = other.bounds.min.x;
        return left < otherLeft || (left != left && otherLeft == otherLeft);
    }
};

// Leads from an object to another one that has to be drawn after it.
struct Edge {
    int32_t target = 0;
    // The next edge that starts at the same object, or -1.
    int32_t next = -1;
};

// An object that can be drawn next, because all objects behind it have been drawn.
struct Ready {
    float depth = 0;
    int32_t index = 0;

    // Whether this object is drawn later than the other one.
    bool operator<(const Ready& other) const { return depth < other.depth || (depth == other.depth && index > other.index); }
};

// Data that the sorter shares with its jobs. While a job runs, nothing else may use it.
struct IsoSortBuffers {
    static constexpr int32_t MinCapacity = 8;
    int32_t capacity = 0;

    // Input of the job, with one element for each object.
    std::vector<Engine::Matrix3x4> matrices;
    std::vector<FloorBox> footprints;
    std::vector<Storey> footprintZ;
    std::vector<uint8_t> moved;
    std::vector<ScreenBounds> bounds;

    // Result of the job: the sorting order of each object.
    std::vector<int32_t> order;

    // Working data of the job.
    std::vector<Extent> extents;
    std::vector<Span> spans;
    std::vector<Edge> edges;
    std::vector<int32_t> firstEdge;
    std::vector<int32_t> inDegree;
    std::vector<Ready> heap;
    std::vector<uint8_t> used;

    // Clears all data if the buffers have to grow.
    void EnsureCapacity(int32_t count);
    void Dispose() { *this = {}; }
    bool IsCreated() const { return capacity > 0; }
};

}
