#pragma once

#include <array>

#include "Engine/Json/JsonReader.h"
#include "Engine/Json/JsonWriter.h"
#include "Engine/Math/Color.h"
#include "Engine/Math/Rect.h"
#include "Engine/Math/Vector3.h"

// JSON for positions, colours, rectangles and similar values, such as {"x": 1, "y": 2}. Some members have a second name
// that is also read. Missing numbers are 0, but a matrix takes them from the identity matrix.
namespace Engine::EngineJsonHelpers {

// Types that exist only for this JSON.
struct Vector4 {
    float x = 0, y = 0, z = 0, w = 0;
    bool operator==(const Vector4&) const = default;
};
struct Quaternion {
    float x = 0, y = 0, z = 0, w = 0;
    bool operator==(const Quaternion&) const = default;
};
struct Color32 {
    uint8_t r = 0, g = 0, b = 0, a = 0;
    bool operator==(const Color32&) const = default;
};
struct Vector2Int {
    int32_t x = 0, y = 0;
    bool operator==(const Vector2Int&) const = default;
};
struct Vector3Int {
    int32_t x = 0, y = 0, z = 0;
    bool operator==(const Vector3Int&) const = default;
};
struct RectInt {
    int32_t x = 0, y = 0, width = 0, height = 0;
    bool operator==(const RectInt&) const = default;
};
struct Bounds {
    Vector3 center, extents;
    bool operator==(const Bounds&) const = default;
};
struct BoundsInt {
    Vector3Int position, size;
    bool operator==(const BoundsInt&) const = default;
};
struct LayerMask {
    int32_t value = 0;
    bool operator==(const LayerMask&) const = default;
};
struct Matrix4x4 {
    std::array<std::array<float, 4>, 4> rows{{{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}, {0, 0, 0, 1}}};
    bool operator==(const Matrix4x4&) const = default;
};

// `T` is Vector2, Vector3, Color, Rect or one of the types above. `Read` begins at the reader's current token.
template <class T>
void Write(JsonWriter& writer, const T& value);
template <class T>
T Read(JsonReader& reader);

}
