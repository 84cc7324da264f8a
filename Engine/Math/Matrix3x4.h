#pragma once

#include "Engine/Math/Matrix3x2.h"

namespace Engine::Math {

struct Matrix3x4 {
    Vector3 x{1, 0, 0};
    Vector3 y{0, 1, 0};
    Vector3 z{0, 0, 1};
    Vector3 position;

    constexpr bool operator==(const Matrix3x4&) const = default;

    // Scales, then turns about z, x and y in this order, then moves.
    static Matrix3x4 Place(Vector3 position, Vector3 degrees, Vector3 scale = {1, 1, 1});

    // Not valid for mirrored matrices.
    Vector3 Degrees() const;

    constexpr Vector3 Direction(Vector3 direction) const { return direction.x * x + direction.y * y + direction.z * z; }
    constexpr Vector3 operator*(Vector3 point) const { return Direction(point) + position; }
    constexpr Matrix3x4 operator*(const Matrix3x4& inner) const {
        return {Direction(inner.x), Direction(inner.y), Direction(inner.z), *this * inner.position};
    }

    constexpr Matrix3x2 Flat() const { return {x.x, x.y, y.x, y.y, position.x, position.y}; }
};

}

namespace Engine {
using Math::Matrix3x4;
}
