#pragma once

#include "Engine/Scene/Scene.h"
#include "Modules/Graphics/Material.h"
#include "Modules/Graphics/Mesh.h"
#include "Modules/Graphics/SpriteShape/Spline.h"

namespace Velmora::Graphics::inline SpriteShape {

// The picture of an edge wherever it faces a certain way, in degrees: 0 is upwards, 90 to the left, 180 downwards. It repeats
// along the line, on which its pivot lies.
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
    // Below zero for the area inside. The corners come after the edges of the profile.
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

// The textures of a profile, null where there is no sprite.
struct ShapeTextures {
    TextureHandle fill;
    // By the sprite's index in a segment: all edges, the outer corner, and the inner one.
    std::vector<TextureHandle> edges;
};
ShapeTextures TexturesOf(const SpriteShapeProfile& profile, const Engine::ISpriteSource& sprites);

// Makes a mesh of it, in which segments that follow each other and have the same texture are one part. `textures` gets that
// of each part. Segments for which a mesh has no room are left out.
void BuildMesh(const ShapeGeometry& geometry, Color color, const ShapeTextures& from, Mesh& mesh,
               std::vector<TextureHandle>& textures);

}
