#pragma once

#include "Engine/Math/Vector2.h"

namespace Velmora::Isometric::inline Floor {

// How the floor of an isometric scene is seen. A point of the floor is (u, v), kept as x and y: u runs up to the right and v
// up to the left, so that what has more of both is higher on the screen and further back.
struct FloorProjection {
    // Two to the side, one up.
    static constexpr float DefaultAngle = 26.565f;

    float cosine;
    float sine;

    // `degrees` between the axes of the floor and the horizon.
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
