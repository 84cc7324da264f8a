#include "Engine/Math/Matrix3x4.h"

#include "Engine/Math/Angle.h"

namespace Engine::Math {

Matrix3x4 Matrix3x4::Place(Vector3 position, Vector3 degrees, Vector3 scale) {
    if (degrees == Vector3()) return {{scale.x, 0, 0}, {0, scale.y, 0}, {0, 0, scale.z}, position};
    const Angle ax(degrees.x), ay(degrees.y), az(degrees.z);
    const auto turned = [&](Vector3 p) -> Vector3 {
        p = {az.cosine * p.x - az.sine * p.y, az.sine * p.x + az.cosine * p.y, p.z};
        p = {p.x, ax.cosine * p.y - ax.sine * p.z, ax.sine * p.y + ax.cosine * p.z};
        return {ay.cosine * p.x + ay.sine * p.z, p.y, ay.cosine * p.z - ay.sine * p.x};
    };
    return {turned({scale.x, 0, 0}), turned({0, scale.y, 0}), turned({0, 0, scale.z}), position};
}

Vector3 Matrix3x4::Degrees() const {
    const auto unit = [](Vector3 axis) { return axis.Length() > 0 ? axis / axis.Length() : axis; };
    const Vector3 right = unit(x), up = unit(y), ahead = unit(z);
    constexpr float InDegrees = 57.29577951f;
    return {std::asin(std::clamp(-ahead.y, -1.0f, 1.0f)) * InDegrees, std::atan2(ahead.x, ahead.z) * InDegrees,
            std::atan2(right.y, up.y) * InDegrees};
}

}
