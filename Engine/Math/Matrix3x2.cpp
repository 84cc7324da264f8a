#include "Engine/Math/Matrix3x2.h"

#include "Engine/Math/Angle.h"

namespace Engine::Math {

Matrix3x2 Matrix3x2::Turn(float degrees) { return Place({}, degrees); }

Matrix3x2 Matrix3x2::Place(Vector2 position, float degrees, Vector2 scale) {
    const Angle z(degrees);
    return {z.cosine * scale.x, z.sine * scale.x, -z.sine * scale.y, z.cosine * scale.y, position.x, position.y};
}

Matrix3x2 Matrix3x2::Place(Vector2 position, Vector3 degrees, Vector2 scale) {
    Matrix3x2 placed = Place(position, degrees.z, scale);
    if (degrees.x == 0 && degrees.y == 0) return placed;
    // Rotate about z first, then x, then y.
    const Angle x(degrees.x), y(degrees.y);
    const Matrix3x2 tilt{y.cosine, 0, x.sine * y.sine, x.cosine, 0, 0};
    const Matrix3x2 turned = tilt * Matrix3x2{placed.a, placed.b, placed.c, placed.d, 0, 0};
    return {turned.a, turned.b, turned.c, turned.d, position.x, position.y};
}

}
