#pragma once

#include "Engine/Math/Vector2.h"

namespace Velmora::Isometric::inline Floor {

// Converts between points on an isometric floor and points in the world. A floor point (u, v) is stored as x and y.
// The u axis runs up to the right and the v axis up to the left. Larger values are higher on the screen and further back.
struct FloorProjection {
    // The angle of a line that goes two units to the side and one up.
    static constexpr float DefaultAngle = 26.565f;

    float cosine;
    float sine;

    // `degrees` is the angle between the floor's axes and the horizontal.
    explicit FloorProjection(float degrees = DefaultAngle) {
        const double radians = degrees * 0.017453292f;
        cosine = static_cast<float>(std::cos(radians));
        sine = static_cast<float>(std::sin(radians));
    }

    constexpr Engine::Vector2 ToWorld(Engine::Vector2 floor) const {
        return {(floor.x - floor.y) * cosine, (floor.x + floor.y) * sine};
    }
    constexpr Engine::Vector2 ToFloor(Engine::Vector2 world) const {
        const float across = world.x / cosine, up = world.y / sine;
        return {(across + up) / 2, (up - across) / 2};
    }
};

}
