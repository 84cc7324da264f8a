#pragma once

#include <string>
#include <vector>

#include "Engine/Math/Color.h"
#include "Engine/Math/Rect.h"
#include "Engine/Math/Vector3.h"

namespace Velmora::Graphics {

using Engine::Color;
using Engine::Rect;
using Engine::Vector2;
using Engine::Vector3;

// A corner of a mesh, in the space of its object. Flat ones need neither depth nor normal.
struct MeshPoint {
    Vector3 position;
    Vector3 normal{0, 0, -1};
    // Of the texture, from its upper left corner (0, 0) to the lower right one (1, 1).
    Vector2 uv;
    // Its x is the row of a lookup table that the point takes its colours from.
    Vector2 uv1;
    Color color;
};

// What a picture is drawn with: points, and the triangles between them.
struct Mesh {
    std::string name;
    std::vector<MeshPoint> points;
    // Three indices for each triangle. Each part has a material of its own.
    std::vector<std::vector<uint16_t>> parts;
    // Around all points; see RecalculateBounds.
    Rect bounds;

    void Clear();
    void RecalculateBounds();
};

// The colour as a mesh keeps it, in 8 bits for each channel: the nearest of them, and the even one of two.
Color EightBit(Color color);

}
