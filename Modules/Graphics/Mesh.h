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

// A vertex of a mesh, in the coordinates of its object.
struct MeshPoint {
    Vector3 position;
    Vector3 normal{0, 0, -1};
    // Texture coordinates, from the upper left corner (0, 0) to the lower right one (1, 1).
    Vector2 uv;
    // Only for Shader::Lookup: x is the index of the point's row in the table "_Lut".
    Vector2 uv1;
    Color color;
};

struct Mesh {
    std::string name;
    std::vector<MeshPoint> points;
    // Three indices for each triangle. Each part has its own material.
    std::vector<std::vector<uint16_t>> parts;
    Rect bounds;

    void Clear();
    void RecalculateBounds();
};

// Rounds a colour to 8 bits per channel, the precision of colours in a mesh.
Color EightBit(Color color);

}
