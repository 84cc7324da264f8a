#pragma once

#include <cstdint>
#include <utility>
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
};

// The space that an object takes: along both axes of the floor, and above it.
struct Extent {
    float uMin = 0, uMax = 0;
    float vMin = 0, vMax = 0;
    float zMin = 0, zMax = 0;
    // More is further back.
    float depth = 0;
};

// Whether `a` has to be drawn before `b`, as far as their places alone say so: it lies entirely further back along one of
// the axes, or entirely below. Where each is behind the other, the order is free.
bool IsBehind(const Extent& a, const Extent& b, float epsilon);

// What an object covers from left to right, in the order of their left sides.
struct Span {
    float min = 0;
    float max = 0;
    int32_t index = 0;

    // What is no number comes first.
    bool operator<(const Span& other) const { return min < other.min || (min != min && other.min == other.min); }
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

    // What the sort works with. `edges` has pairs of which the first is behind the second; `targets` has the same, put
    // together by the first, from `edgeOffsets` on.
    std::vector<Extent> extents;
    std::vector<Span> spans;
    std::vector<std::pair<int32_t, int32_t>> edges;
    std::vector<int32_t> edgeOffsets;
    std::vector<int32_t> edgeCursor;
    std::vector<int32_t> targets;
    std::vector<int32_t> inDegree;
    std::vector<int32_t> heap;
    std::vector<uint8_t> used;

    // Makes room. What was in it is gone if there was too little.
    void EnsureCapacity(int32_t count);
    void Dispose() { *this = {}; }
    bool IsCreated() const { return capacity > 0; }
};

}
