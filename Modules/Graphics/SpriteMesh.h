#pragma once

#include "Engine/Drawing/Sprite.h"
#include "Modules/Graphics/Mesh.h"

namespace Velmora::Graphics {

// How a sprite is put into a mesh.
struct SpritePlacing {
    // From where its pivot stands to the object's place.
    Vector2 offset;
    Color color;
    bool flipX = false;
    bool flipY = false;
};

// Appends the sprite in its own size to a part of the mesh. One that is mirrored keeps its triangles facing the same way.
// A sprite without a texture adds nothing, and neither does one for which a mesh has no room.
void AddSprite(Mesh& mesh, size_t part, const Engine::Drawing::Sprite& sprite, const SpritePlacing& placing);

// The part of its page that holds the sprite, without what is transparent around it: from its lower left corner to the
// upper right one, as points of the texture.
struct PagePart {
    Vector2 lowerLeft;
    Vector2 upperRight;
};
PagePart PagePartOf(const Engine::Drawing::Sprite& sprite);

}
