#pragma once

#include <cmath>
#include <string_view>

namespace Engine::Math {

// Everywhere in the engine, x points right and y points up. The origin of the screen is its lower left corner. Only the
// rows of images are counted from the top.
struct Vector2 {
    float x = 0;
    float y = 0;

    constexpr bool operator==(const Vector2&) const = default;
    constexpr Vector2& operator+=(Vector2 other) { return *this = {x + other.x, y + other.y}; }
    constexpr Vector2& operator-=(Vector2 other) { return *this = {x - other.x, y - other.y}; }
    constexpr Vector2& operator*=(float factor) { return *this = {x * factor, y * factor}; }

    float Length() const { return std::sqrt(x * x + y * y); }

    Vector2 Normalized() const {
        const float length = Length();
        return length > 0 ? Vector2{x / length, y / length} : Vector2{};
    }
};

constexpr Vector2 operator+(Vector2 a, Vector2 b) { return {a.x + b.x, a.y + b.y}; }
constexpr Vector2 operator-(Vector2 a, Vector2 b) { return {a.x - b.x, a.y - b.y}; }
constexpr Vector2 operator-(Vector2 a) { return {-a.x, -a.y}; }
constexpr Vector2 operator*(Vector2 a, float factor) { return {a.x * factor, a.y * factor}; }
constexpr Vector2 operator*(float factor, Vector2 a) { return a * factor; }
constexpr Vector2 operator/(Vector2 a, float divisor) { return {a.x / divisor, a.y / divisor}; }

constexpr Vector2 operator*(Vector2 a, Vector2 b) { return {a.x * b.x, a.y * b.y}; }

constexpr float Dot(Vector2 a, Vector2 b) { return a.x * b.x + a.y * b.y; }
inline float Distance(Vector2 a, Vector2 b) { return (a - b).Length(); }

constexpr float Lerp(float a, float b, float t) { return a + (b - a) * t; }
constexpr Vector2 Lerp(Vector2 a, Vector2 b, float t) { return a + (b - a) * t; }

// Reads a vector from a template: "3 4", or one number for both axes.
bool FromText(std::string_view text, Vector2& value);

}

namespace Engine {
using Math::Vector2;
}
