#pragma once

#include "Engine/Math/Rect.h"
#include "Engine/Math/Vector3.h"

namespace Engine::Math {

// `outer * inner` applies `inner` first, so the world matrix of a child is `parent * child`.
struct Matrix3x2 {
    float a = 1;
    float b = 0;
    float c = 0;
    float d = 1;
    float tx = 0;
    float ty = 0;

    constexpr bool operator==(const Matrix3x2&) const = default;

    static constexpr Matrix3x2 Move(Vector2 by) { return {1, 0, 0, 1, by.x, by.y}; }
    static constexpr Matrix3x2 Scale(Vector2 by) { return {by.x, 0, 0, by.y, 0, 0}; }
    static constexpr Matrix3x2 Scale(float by) { return Scale({by, by}); }

    // Counter-clockwise.
    static Matrix3x2 Turn(float degrees);

    // Scales, then turns, then moves.
    static Matrix3x2 Place(Vector2 position, float degrees = 0, Vector2 scale = {1, 1});

    // Like the function above, but with a rotation about each axis, projected without perspective. A card that rotates
    // about y gets narrower, and is mirrored after 90 degrees (`IsMirrored`).
    static Matrix3x2 Place(Vector2 position, Vector3 degrees, Vector2 scale = {1, 1});

    constexpr Vector2 Position() const { return {tx, ty}; }
    constexpr float Determinant() const { return a * d - b * c; }
    constexpr bool IsMirrored() const { return Determinant() < 0; }

    float MeanScale() const { return std::sqrt(std::abs(Determinant())); }

    constexpr Vector2 operator*(Vector2 point) const {
        return {a * point.x + c * point.y + tx, b * point.x + d * point.y + ty};
    }
    constexpr Vector2 Direction(Vector2 direction) const {
        return {a * direction.x + c * direction.y, b * direction.x + d * direction.y};
    }

    constexpr Matrix3x2 operator*(const Matrix3x2& inner) const {
        return {a * inner.a + c * inner.b, b * inner.a + d * inner.b,        a * inner.c + c * inner.d,
                b * inner.c + d * inner.d, a * inner.tx + c * inner.ty + tx, b * inner.tx + d * inner.ty + ty};
    }

    constexpr Matrix3x2 Inverse() const {
        const float determinant = Determinant();
        if (determinant == 0) return {0, 0, 0, 0, 0, 0};
        const float f = 1 / determinant;
        return {d * f, -b * f, -c * f, a * f, (c * ty - d * tx) * f, (b * tx - a * ty) * f};
    }

    constexpr Rect Bounds(const Rect& rect) const {
        const Vector2 p[] = {*this * rect.Min(), *this * Vector2{rect.Right(), rect.y}, *this * rect.Max(),
                             *this * Vector2{rect.x, rect.Top()}};
        Vector2 min = p[0], max = p[0];
        for (const Vector2 point : p) {
            min = {std::min(min.x, point.x), std::min(min.y, point.y)};
            max = {std::max(max.x, point.x), std::max(max.y, point.y)};
        }
        return Rect::Between(min, max);
    }
};

}

namespace Engine {
using Math::Matrix3x2;
}
