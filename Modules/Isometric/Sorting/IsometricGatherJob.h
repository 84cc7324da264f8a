#pragma once

#include <atomic>
#include <span>

#include "Engine/Objects/WorldSpace.h"
#include "Modules/Isometric/Sorting/IsoSortBuffers.h"

namespace Velmora::Isometric::inline Sorting {

// Finds the objects that have moved since the last frame. Several threads can do this at the same time, each with its own
// job and for different objects. All objects must have a parent.
struct IsometricGatherJob {
    IsoSortBuffers& buffers;
    std::atomic<bool>& anyMoved;
    // Cached, because the next object usually has the same parent.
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
