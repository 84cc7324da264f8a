#pragma once

#include <array>
#include <span>
#include <vector>

#include "Engine/Drawing/Sprite.h"
#include "Modules/Graphics/Material.h"
#include "Modules/Graphics/Mesh.h"
#include "Modules/Isometric/Floor/FloorProjection.h"

namespace Velmora::Isometric::inline Floor {

// A sprite that is put onto the floor, with its middle so many hundredths of a unit above its place.
struct NineSlicePicture {
    const Engine::Drawing::Sprite* sprite = nullptr;
    float offsetY = 0;
};

// What a rectangle of the floor is made of. On the screen it stands on one corner, and its parts are called after where they
// are seen there.
struct NineSlicePictures {
    NineSlicePicture cornerBottom, cornerRight, cornerTop, cornerLeft;
    // Each side is a row of these in turns; what has no sprite is left out.
    std::vector<NineSlicePicture> edgeBottomRight, edgeTopLeft, edgeBottomLeft, edgeTopRight;
    // Upright tiles of one size that fill the rest.
    std::vector<NineSlicePicture> centerTiles;
    // How far the sides end before the pictures of the corners; less than nothing runs on below them.
    float cornerInset = 0;
};

// A corner of a piece that is cut: where it lies on the floor, and on its texture.
struct ClipVert {
    Engine::Vector2 floor;
    Engine::Vector2 uv;
};

// A line across the floor. What lies beyond `bound` in the direction of `normal` is kept, or what lies before it.
struct ClipPlane {
    Engine::Vector2 normal;
    float bound = 0;
    bool keepGreater = true;
};

// Cuts a piece and says how many corners it has then, which is at most one more.
size_t ClipHalfPlane(std::span<const ClipVert> piece, std::span<ClipVert> cut, const ClipPlane& plane);

// Adds a rectangle of the floor with its lowest corner at (0, 0), of `size` floor units up to the right and up to the left,
// to an empty mesh. `variantSeed` says which picture each row begins with. Each part of the mesh has the texture of the same
// place in `textures`: there is one part if all sprites lie on one page.
void AddNineSlice(Graphics::Mesh& mesh, std::vector<Graphics::TextureHandle>& textures, const NineSlicePictures& pictures,
                  Engine::Vector2 size, int32_t variantSeed, const FloorProjection& floor);

}
