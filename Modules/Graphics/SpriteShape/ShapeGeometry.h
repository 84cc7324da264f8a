#pragma once

#include "Engine/Scene/Scene.h"
#include "Modules/Graphics/Material.h"
#include "Modules/Graphics/Mesh.h"
#include "Modules/Graphics/SpriteShape/Spline.h"

namespace Velmora::Graphics::inline SpriteShape {

// The picture of an edge wherever it faces a certain way: 0 is upwards, 90 to the left. It repeats along the line, on which
// its pivot lies.
struct AngleRange {
    float start = -180;
    float end = 180;
    std::string sprite;
    RECORD(AngleRange);
};

// What a line looks like. Sprites are named as the atlases have them.
struct SpriteShapeProfile {
    // Repeats all over the area inside a closed line.
    std::string fill;
    // The first that fits is taken; where none does, the line has no edge.
    std::vector<AngleRange> edges;
    // Drawn over the place where edges meet at an angle: the one at a cape, and the one in a bay.
    std::string outerCorner;
    std::string innerCorner;
};

// Of what is generated, as many points and indices as belong together.
struct ShapeSegment {
    int32_t vertexCount = 0;
    int32_t indexCount = 0;
    // Below zero for the area inside.
    int32_t spriteIndex = 0;
};

// What a line and its profile come to, segment by segment. The indices of each count from its own first point.
struct ShapeGeometry {
    std::vector<uint16_t> indices;
    std::vector<Vector3> positions;
    std::vector<Vector2> texCoords;
    std::vector<ShapeSegment> segments;
};

ShapeGeometry GenerateShape(const Spline& spline, const SpriteShapeProfile& profile, const Engine::ISpriteSource& sprites);

// The textures of a profile, null where it names no sprite.
struct ShapeTextures {
    TextureHandle fill;
    // Of the first sprite, and whether others lie on another texture.
    TextureHandle edge;
    bool isMixed = false;
};
ShapeTextures TexturesOf(const SpriteShapeProfile& profile, const Engine::ISpriteSource& sprites);

// Makes a mesh of it, where the area inside comes first. Both are one part if they have the same texture. `textures` gets
// that of each part. Segments for which a mesh has no room are left out.
void BuildMesh(const ShapeGeometry& geometry, Color color, const ShapeTextures& from, Mesh& mesh,
               std::vector<TextureHandle>& textures);

}
