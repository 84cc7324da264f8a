#pragma once

#include "Modules/Isometric/Floor/FloorProjection.h"
#include "Modules/Isometric/Sorting/IsoSortBuffers.h"

namespace Velmora::Isometric::inline Sorting {

// Sorts objects in drawing order, from back to front. If two objects overlap on the screen, the one behind or below comes
// first. Otherwise the one further back comes first, or the one with the lower index if both are equally far.
struct IsometricSortJob {
    int32_t count = 0;
    // The angle of the floor's axes.
    float angle = FloorProjection::DefaultAngle;
    // The point of the world where floor coordinates are (0, 0).
    Engine::Vector2 origin;
    // Sorting order of the first object.
    int32_t baseOrder = 0;
    float epsilon = 1e-4f;
    // Updates all objects, not only those that have moved.
    bool forceAll = false;
    IsoSortBuffers* buffers = nullptr;

    void Execute() const;

private:
    void ProjectFootprints() const;
    void BuildEdges() const;
    void SortTopological() const;
};

}
