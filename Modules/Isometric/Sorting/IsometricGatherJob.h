#pragma once

#include <atomic>
#include <span>

#include "Engine/Objects/WorldSpace.h"
#include "Modules/Isometric/Sorting/IsoSortBuffers.h"

namespace Velmora::Isometric::inline Sorting {

// Finds out which objects have moved since the last time. Several threads may do it at once, each for others of them.
struct IsometricGatherJob {
    IsoSortBuffers& buffers;
    std::atomic<bool>& anyMoved;

    void Execute(size_t index, const Engine::Object& object) const {
        const Engine::Matrix3x4 matrix = WorldSpaceOf(object);
        const bool hasMoved = !(matrix == buffers.matrices[index]);
        buffers.moved[index] = hasMoved;
        if (!hasMoved) return;
        buffers.matrices[index] = matrix;
        anyMoved.store(true, std::memory_order_relaxed);
    }
};

}
