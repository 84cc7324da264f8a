#pragma once

#include "Engine/Math/Color.h"
#include "Engine/Math/Vector2.h"
#include "Engine/Math/Vector3.h"

#include <array>
#include <cmath>
#include <concepts>

namespace Engine::Movement {

// An animated value as up to four numbers. They are doubles because large integers, such as a number of coins, must
// stay exact.
using Numbers = std::array<double, 4>;

// Converts a type to Numbers and back. To animate another type, specialise this template for it.
template <typename T>
struct Parts;

template <std::floating_point T>
struct Parts<T> {
    static Numbers Take(T value) { return {value}; }
    static T Put(const Numbers& n) { return static_cast<T>(n[0]); }
};

template <std::integral T>
struct Parts<T> {
    static Numbers Take(T value) { return {static_cast<double>(value)}; }
    static T Put(const Numbers& n) { return static_cast<T>(std::llround(n[0])); }
};

template <>
struct Parts<Vector2> {
    static Numbers Take(Vector2 v) { return {v.x, v.y}; }
    static Vector2 Put(const Numbers& n) { return {static_cast<float>(n[0]), static_cast<float>(n[1])}; }
};

template <>
struct Parts<Vector3> {
    static Numbers Take(Vector3 v) { return {v.x, v.y, v.z}; }
    static Vector3 Put(const Numbers& n) {
        return {static_cast<float>(n[0]), static_cast<float>(n[1]), static_cast<float>(n[2])};
    }
};

template <>
struct Parts<Color> {
    static Numbers Take(Color c) { return {c.r, c.g, c.b, c.a}; }
    static Color Put(const Numbers& n) {
        return {static_cast<float>(n[0]), static_cast<float>(n[1]), static_cast<float>(n[2]), static_cast<float>(n[3])};
    }
};

}
