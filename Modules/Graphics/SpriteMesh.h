#pragma once

#include "Engine/Drawing/Sprite.h"
#include "Modules/Graphics/Mesh.h"

namespace Velmora::Graphics {

struct SpritePlacing {
    // Position of the sprite's pivot, relative to the object. `flipX` and `flipY` mirror this position, too.
    Vector2 offset;
    Color color;
    bool flipX = false;
    bool flipY = false;
};

// Adds nothing if the sprite has no texture or the mesh is full.
void AddSprite(Mesh& mesh, size_t part, const Engine::Drawing::Sprite& sprite, const SpritePlacing& placing);

// Corners of `Sprite::source` in texture coordinates.
struct PagePart {
    Vector2 lowerLeft;
    Vector2 upperRight;
};
PagePart PagePartOf(const Engine::Drawing::Sprite& sprite);

}
