#pragma once

#include "Modules/Isometric/Floor/FloorProjection.h"
#include "Modules/Isometric/Sorting/IsoSortBuffers.h"

namespace Velmora::Isometric::inline Sorting {

// Puts objects into the order in which they are drawn, from the back to the front: whatever covers something else on the
// screen comes after what lies behind or below it. Apart from that the one further back comes first, and of two that are
// equally far the one with the lower index.
struct IsometricSortJob {
    int32_t count = 0;
    // The axes of the floor, and the place in the world from which it is measured.
    float angle = FloorProjection::DefaultAngle;
    Engine::Vector2 origin;
    // What the first one gets.
    int32_t baseOrder = 0;
    float epsilon = 1e-4f;
    // Looks at all of them anew, and not only at those that have moved.
    bool forceAll = false;
    IsoSortBuffers* buffers = nullptr;

    void Execute() const;

private:
    void ProjectFootprints() const;
    void BuildEdges() const;
    void SortTopological() const;
};

}
