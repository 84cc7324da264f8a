#pragma once

#include "Engine/Scene/Scene.h"
#include "Modules/Graphics/Material.h"
#include "Modules/Graphics/Mesh.h"
#include "Modules/Graphics/SpriteShape/Spline.h"

namespace Velmora::Graphics::inline SpriteShape {

// The sprite for edges that face a range of directions, in degrees: 0 is up, 90 is left, 180 is down. The sprite repeats
// along the line, with its pivot on the line.
struct AngleRange {
    float start = -180;
    float end = 180;
    std::string sprite;
    RECORD(AngleRange);
};

// The sprites of a line, by their names in the atlases.
struct SpriteShapeProfile {
    // Repeats over the area inside a closed line.
    std::string fill;
    // Between two points of the spline, the line uses the first range that fits. If none fits, it has no edge there.
    std::vector<AngleRange> edges;
    std::string outerCorner;
    std::string innerCorner;
};

struct ShapeSegment {
    int32_t vertexCount = 0;
    int32_t indexCount = 0;
    // Index in ShapeTextures::edges. Negative for the area inside the line.
    int32_t spriteIndex = 0;
};

// The points and triangles of a shape, segment by segment. The indices of a segment start at 0 with its first point.
struct ShapeGeometry {
    std::vector<uint16_t> indices;
    std::vector<Vector3> positions;
    std::vector<Vector2> texCoords;
    std::vector<ShapeSegment> segments;
};

ShapeGeometry GenerateShape(const Spline& spline, const SpriteShapeProfile& profile, const Engine::ISpriteSource& sprites);

struct ShapeTextures {
    TextureHandle fill;
    // The textures of all edges, then of the outer and the inner corner.
    std::vector<TextureHandle> edges;
};
// The textures of a profile. Null for missing sprites.
ShapeTextures TexturesOf(const SpriteShapeProfile& profile, const Engine::ISpriteSource& sprites);

// Fills an empty mesh with the geometry. Consecutive segments with the same texture become one part of the mesh. The
// texture of each part is added to `textures`. Segments are left out when the mesh is full.
void BuildMesh(const ShapeGeometry& geometry, Color color, const ShapeTextures& from, Mesh& mesh,
               std::vector<TextureHandle>& textures);

}
