#pragma once

#include <functional>
#include <span>
#include <vector>

#include "Engine/Math/Vector2.h"

namespace Velmora::Isometric::inline Sorting {

// Position and area of an object on the floor of a scene, in floor units.
struct FloorShape {
    Engine::Vector2 pivot;
    // With fewer than three points, the object counts as a single point: its pivot.
    std::vector<Engine::Vector2> outline;
    Engine::Vector2 min, max;
    // An object with a height is a platform, which other objects can stand on.
    float height = 0;
    bool ignoresFloors = false;

    // Computes `min` and `max`. Call this after setting the pivot and the outline. It also shrinks the outline
    // slightly, so that objects that only touch don't overlap.
    void Measure();
};

bool Contains(const FloorShape& shape, Engine::Vector2 point);
float Area(const FloorShape& shape);

// Whether the pivot of `shape` is on the platform, or their areas overlap.
bool StandsOn(const FloorShape& shape, const FloorShape& platform);

// Computes the height at which each object stands: on the highest platform below it, or on the floor. If two platforms
// overlap, the smaller one stands on the larger one. `elevations` must be as long as `shapes`. If platforms stand on
// each other in a cycle, `onCircle` is called with the index of one of them.
void ResolveElevations(std::span<const FloorShape> shapes, std::span<float> elevations,
                       const std::function<void(size_t)>& onCircle);

}
