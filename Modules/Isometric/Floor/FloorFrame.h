#pragma once

#include "Engine/Math/Matrix3x4.h"
#include "Modules/Isometric/Floor/FloorProjection.h"

namespace Velmora::Isometric::inline Floor {

// How the floor units of an object lie in those of its scene: turned as the object is turned about the vertical, as long as
// it is scaled, and around its pivot.
struct FloorFrame {
    float scale;
    Engine::Vector2 facing{1, 0};
    Engine::Vector2 pivot;

    // The scene's floor is measured from `origin`.
    FloorFrame(const Engine::Matrix3x4& object, const FloorProjection& floor, Engine::Vector2 origin)
        : scale(std::hypot(object.x.x, object.x.z)), pivot(floor.ToFloor(object.position.Flat() - origin)) {
        if (scale > 1e-6f) facing = {object.x.x / scale, object.x.z / scale};
    }

    Engine::Vector2 ToScene(Engine::Vector2 own) const {
        return pivot + scale * Engine::Vector2{facing.x * own.x + facing.y * own.y, facing.x * own.y - facing.y * own.x};
    }

    // Half the size of the upright box around one of this half size.
    Engine::Vector2 HalfAround(Engine::Vector2 half) const {
        const float a = std::abs(facing.x), b = std::abs(facing.y), u = std::abs(half.x), v = std::abs(half.y);
        return scale * Engine::Vector2{v * b + u * a, u * b + v * a};
    }
};

}
