#pragma once

#include "Engine/Math/Matrix3x4.h"
#include "Modules/Isometric/Floor/FloorProjection.h"

namespace Velmora::Isometric::inline Floor {

// Converts an object's own floor coordinates to the floor coordinates of its scene. The object may be moved, scaled and
// turned about the vertical axis.
struct FloorFrame {
    float scale;
    Engine::Vector2 facing{1, 0};
    Engine::Vector2 pivot;

    // `origin` is the point of the world where the scene's floor coordinates are (0, 0).
    FloorFrame(const Engine::Matrix3x4& object, const FloorProjection& floor, Engine::Vector2 origin)
        : scale(std::hypot(object.x.x, object.x.z)), pivot(floor.ToFloor(object.position.Flat() - origin)) {
        if (scale > 1e-6f) facing = {object.x.x / scale, object.x.z / scale};
    }

    Engine::Vector2 ToScene(Engine::Vector2 own) const {
        return pivot + scale * Engine::Vector2{facing.x * own.x + facing.y * own.y, facing.x * own.y - facing.y * own.x};
    }

    // Takes half the size of a box in the object's own floor coordinates. Returns half the size of the smallest box
    // around it in the scene's floor coordinates.
    Engine::Vector2 HalfAround(Engine::Vector2 half) const {
        const float a = std::abs(facing.x), b = std::abs(facing.y), u = std::abs(half.x), v = std::abs(half.y);
        return scale * Engine::Vector2{v * b + u * a, u * b + v * a};
    }
};

}
