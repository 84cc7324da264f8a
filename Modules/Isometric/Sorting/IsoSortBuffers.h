#pragma once

#include <cstdint>
#include <vector>

#include "Engine/Math/Matrix3x4.h"

namespace Velmora::Isometric::inline Sorting {

// The ground of an object in its own floor units, as an upright box. Nothing for one that is a mere point.
struct FloorBox {
    Engine::Vector2 center;
    Engine::Vector2 half;
};

struct Storey {
    float elevation = 0;
    float height = 0;

    bool operator==(const Storey&) const = default;
};

// What an object covers on the screen.
struct ScreenBounds {
    Engine::Vector2 min;
    Engine::Vector2 max;

    // Asked of so many pairs that looking at everything takes less time than four decisions.
    constexpr bool Overlaps(const ScreenBounds& other) const {
        return (min.x < other.max.x) & (other.min.x < max.x) & (min.y < other.max.y) & (other.min.y < max.y);
    }
};

// The space that an object takes: along both axes of the floor, and above it.
struct Extent {
    float uMin = 0, uMax = 0;
    float vMin = 0, vMax = 0;
    float zMin = 0, zMax = 0;
    // More is further back. Of what has none that is a number, nobody knows: it is drawn over the rest.
    float depth = 0;
};

// Whether `a` has to be drawn before `b`, as far as their places alone say so: it lies entirely further back along one of
// the axes, or entirely below. Where each is behind the other, the order is free.
inline bool IsBehind(const Extent& a, const Extent& b, float epsilon) {
    const bool isFurther = (a.uMin >= b.uMax - epsilon) | (a.vMin >= b.vMax - epsilon);
    const bool isNearer = (b.uMin >= a.uMax - epsilon) | (b.vMin >= a.vMax - epsilon);
    const bool isBelow = (a.zMax <= b.zMin + epsilon) & (a.zMin + epsilon < b.zMin);
    return isFurther | (!isNearer & isBelow);
}

// What an object covers, to be put in the order of their left sides.
struct Span {
    ScreenBounds bounds;
    int32_t index = 0;

    // What is no number comes first.
    bool operator<(const Span& other) const {
        const float left = bounds.min.x, otherLeft = other.bounds.min.x;
        return left < otherLeft || (left != left && otherLeft == otherLeft);
    }
};

// Leads from an object to one that is drawn after it.
struct Edge {
    int32_t target = 0;
    // The next edge of the same object, or -1.
    int32_t next = -1;
};

// An object behind which nothing is left to be drawn.
struct Ready {
    float depth = 0;
    int32_t index = 0;

    // Whether it is drawn later than the other.
    bool operator<(const Ready& other) const { return depth < other.depth || (depth == other.depth && index > other.index); }
};

// What the sorter and its jobs share, with one place for each object. While a job has it, nobody else touches it.
struct IsoSortBuffers {
    static constexpr int32_t MinCapacity = 8;
    int32_t capacity = 0;

    // What the sorter says of the objects.
    std::vector<Engine::Matrix3x4> matrices;
    std::vector<FloorBox> footprints;
    std::vector<Storey> footprintZ;
    std::vector<uint8_t> moved;
    std::vector<ScreenBounds> bounds;

    // What comes out: the place of each in the order of drawing.
    std::vector<int32_t> order;

    // What the sort works with. The edges of an object lead to all that has to be drawn after it.
    std::vector<Extent> extents;
    std::vector<Span> spans;
    std::vector<Edge> edges;
    std::vector<int32_t> firstEdge;
    // How many have still to be drawn before each of them.
    std::vector<int32_t> inDegree;
    std::vector<Ready> heap;
    std::vector<uint8_t> used;

    // Makes room. What was in it is gone if there was too little.
    void EnsureCapacity(int32_t count);
    void Dispose() { *this = {}; }
    bool IsCreated() const { return capacity > 0; }
};

}
