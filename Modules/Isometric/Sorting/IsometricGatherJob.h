#pragma once

#include <atomic>
#include <span>

#include "Engine/Objects/WorldSpace.h"
#include "Modules/Isometric/Sorting/IsoSortBuffers.h"

namespace Velmora::Isometric::inline Sorting {

// Finds out which objects have moved since the last time. Several threads may do it at once, each with its own and for other
// objects. None of them is the root of the world.
struct IsometricGatherJob {
    IsoSortBuffers& buffers;
    std::atomic<bool>& anyMoved;
    // Mostly that of the next one as well.
    const Engine::Object* parent = nullptr;
    Engine::Matrix3x4 spaceOfParent{};

    void Execute(size_t index, const Engine::Object& object) {
        if (parent != object.Parent()) {
            parent = object.Parent();
            spaceOfParent = WorldSpaceOf(*parent);
        }
        const Engine::Matrix3x4 matrix = WorldSpaceOf(object, spaceOfParent);
        const bool hasMoved = !(matrix == buffers.matrices[index]);
        buffers.moved[index] = hasMoved;
        if (!hasMoved) return;
        buffers.matrices[index] = matrix;
        anyMoved.store(true, std::memory_order_relaxed);
    }
};

}
