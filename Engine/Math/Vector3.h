#pragma once

#include "Engine/Math/Vector2.h"

#include <string_view>

namespace Engine::Math {

// The z of an object's position is only used for sorting.
struct Vector3 {
    float x = 0;
    float y = 0;
    float z = 0;

    constexpr Vector3() = default;
    constexpr Vector3(float x, float y, float z) : x(x), y(y), z(z) {}
    constexpr explicit Vector3(Vector2 flat, float z = 0) : x(flat.x), y(flat.y), z(z) {}

    constexpr bool operator==(const Vector3&) const = default;
    constexpr Vector3& operator+=(Vector3 other) { return *this = {x + other.x, y + other.y, z + other.z}; }
    constexpr Vector3& operator-=(Vector3 other) { return *this = {x - other.x, y - other.y, z - other.z}; }
    constexpr Vector3& operator*=(float factor) { return *this = {x * factor, y * factor, z * factor}; }

    constexpr Vector2 Flat() const { return {x, y}; }
    float Length() const { return std::sqrt(x * x + y * y + z * z); }
};

constexpr Vector3 operator+(Vector3 a, Vector3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
constexpr Vector3 operator-(Vector3 a, Vector3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
constexpr Vector3 operator-(Vector3 a) { return {-a.x, -a.y, -a.z}; }
constexpr Vector3 operator*(Vector3 a, float factor) { return {a.x * factor, a.y * factor, a.z * factor}; }
constexpr Vector3 operator*(float factor, Vector3 a) { return a * factor; }
constexpr Vector3 operator*(Vector3 a, Vector3 b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }
constexpr Vector3 operator/(Vector3 a, float divisor) { return {a.x / divisor, a.y / divisor, a.z / divisor}; }

constexpr Vector3 Lerp(Vector3 a, Vector3 b, float t) { return a + (b - a) * t; }

// Reads a vector from a template: "3 4 5", or one number for all axes. If z is missing, it stays as it is.
bool FromText(std::string_view text, Vector3& value);

}

namespace Engine {
using Math::Vector3;
}
