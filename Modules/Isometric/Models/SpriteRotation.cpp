#include "Modules/Isometric/Models/SpriteRotation.h"

#include <numbers>
#include <utility>

namespace Velmora::Isometric::inline Models {

using Engine::Matrix3x2;
using Engine::Vector2;

Matrix3x2 TurnOnFloor(float radians, float squash, Vector2 scale) {
    const float cosine = std::cos(radians), sine = std::sin(radians);
    return {cosine * scale.x, squash * sine * scale.x, -sine / squash * scale.y, cosine * scale.y, 0, 0};
}

TurnAndScale WithoutSlant(const Matrix3x2& m) {
    constexpr float Quarter = std::numbers::pi_v<float> / 2;
    const float e = (m.a + m.d) / 2, f = (m.a - m.d) / 2, g = (m.b + m.c) / 2, h = (m.b - m.c) / 2;
    const float q = std::hypot(e, h), r = std::hypot(f, g);
    const float sum = std::atan2(h, e), difference = std::atan2(g, f);
    // The matrix is a rotation by `before`, then a scale, then a rotation by `turn`. The result leaves out the first
    // rotation, which makes no difference for round pictures. The loop keeps `before` small by moving quarter turns to
    // `turn`.
    float turn = (sum + difference) / 2, before = (sum - difference) / 2;
    Vector2 scale{q + r, q - r};
    while (std::abs(before) > Quarter / 2 * 1.0001f) {
        const float quarter = before > 0 ? Quarter : -Quarter;
        before -= quarter;
        turn += quarter;
        std::swap(scale.x, scale.y);
    }
    return {turn * 180 / std::numbers::pi_v<float>, scale};
}

}
