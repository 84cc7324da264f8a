#pragma once

#include "Modules/Isometric/Floor/FloorProjection.h"
#include "Modules/Isometric/Sorting/IsoSortBuffers.h"

namespace Velmora::Isometric::inline Sorting {

// Sorts objects in drawing order, from back to front. If two objects overlap on the screen, the one behind or below is
// drawn first.
struct IsometricSortJob {
    int32_t count = 0;
    // The angle between the floor's axes and the horizontal, in degrees.
    float angle = FloorProjection::DefaultAngle;
    // The point of the world where floor coordinates are (0, 0).
    Engine::Vector2 origin;
    int32_t baseOrder = 0;
    float epsilon = 1e-4f;
    // Computes the extents of all objects again, not only of those that have moved.
    bool forceAll = false;
    IsoSortBuffers* buffers = nullptr;

    void Execute() const;

private:
    void ProjectFootprints() const;
    void BuildEdges() const;
    void SortTopological() const;
};

}
