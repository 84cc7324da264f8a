#pragma once

#include <functional>
#include <span>
#include <vector>

#include "Engine/Math/Vector2.h"

namespace Velmora::Isometric::inline Sorting {

// Where something stands on the floor of a scene, in floor units.
struct FloorShape {
    Engine::Vector2 pivot;
    // With fewer than three points it is its pivot, and nothing else.
    std::vector<Engine::Vector2> outline;
    // Around the outline and the pivot.
    Engine::Vector2 min, max;
    // Something with a height is a platform: others stand on it.
    float height = 0;
    bool ignoresFloors = false;

    // To be called when the outline is there. It is drawn in by a hair, so that neighbours may touch and still have no ground
    // in common.
    void Measure();
};

bool Contains(const FloorShape& shape, Engine::Vector2 point);
float Area(const FloorShape& shape);

// Whether `shape` has its pivot inside the platform, or any of its own ground in common with it.
bool StandsOn(const FloorShape& shape, const FloorShape& platform);

// Finds how high above the floor each of them stands: on the highest platform below it, which may stand on others in turn.
// Of two platforms that overlap, the smaller one stands on the larger; of equal ones neither does. `elevations` is as long as
// `shapes`. Where platforms stand on each other in a circle, `onCircle` gets one of them, which counts as standing on the
// floor.
void ResolveElevations(std::span<const FloorShape> shapes, std::span<float> elevations,
                       const std::function<void(size_t)>& onCircle);

}
