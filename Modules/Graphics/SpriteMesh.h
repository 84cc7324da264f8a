#pragma once

#include "Engine/Drawing/Sprite.h"
#include "Modules/Graphics/Mesh.h"

namespace Velmora::Graphics {

// Position and appearance of a sprite in a mesh.
struct SpritePlacing {
    // Position of the sprite's pivot, relative to the object. `flipX` and `flipY` mirror this position, too.
    Vector2 offset;
    Color color;
    bool flipX = false;
    bool flipY = false;
};

// Appends the sprite in its own size to a part of the mesh. The triangles of mirrored sprites face the same way as those
// of other sprites. Adds nothing if the sprite has no texture or the mesh is full.
void AddSprite(Mesh& mesh, size_t part, const Engine::Drawing::Sprite& sprite, const SpritePlacing& placing);

// Texture coordinates of a sprite without its transparent margins.
struct PagePart {
    Vector2 lowerLeft;
    Vector2 upperRight;
};
PagePart PagePartOf(const Engine::Drawing::Sprite& sprite);

}
