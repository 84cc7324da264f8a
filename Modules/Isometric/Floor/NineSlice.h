#pragma once

#include <array>
#include <span>
#include <vector>

#include "Engine/Drawing/Sprite.h"
#include "Modules/Graphics/Material.h"
#include "Modules/Graphics/Mesh.h"
#include "Modules/Isometric/Floor/FloorProjection.h"

namespace Velmora::Isometric::inline Floor {

// A sprite on the floor. Its centre is shifted up by `offsetY` hundredths of a unit.
struct NineSlicePicture {
    const Engine::Drawing::Sprite* sprite = nullptr;
    float offsetY = 0;
};

// The sprites of a rectangle of the floor. On the screen, the rectangle stands on one of its corners. The names tell
// where the parts are on the screen.
struct NineSlicePictures {
    NineSlicePicture cornerBottom, cornerRight, cornerTop, cornerLeft;
    // Each side repeats its sprites in turn. Missing sprites are skipped.
    std::vector<NineSlicePicture> edgeBottomRight, edgeTopLeft, edgeBottomLeft, edgeTopRight;
    // Tiles of equal size, which fill the rectangle. They are drawn last, over the parts of the other sprites that are
    // inside the rectangle. They are not slanted like the floor: on the screen, their sides are horizontal and
    // vertical.
    std::vector<NineSlicePicture> centerTiles;
    // Gap between the sides and the corners' sprites. If it is negative, the corners' sprites cover the ends of the
    // sides.
    float cornerInset = 0;
};

// A corner of a polygon that is being cut: its position on the floor and its texture coordinates.
struct ClipVert {
    Engine::Vector2 floor;
    Engine::Vector2 uv;
};

// A line across the floor at which a polygon is cut. Keeps the points whose dot product with `normal` is at least
// `bound`, or at most `bound` if `keepGreater` is false.
struct ClipPlane {
    Engine::Vector2 normal;
    float bound = 0;
    bool keepGreater = true;
};

// Cuts the convex polygon `piece` and stores the remaining part in `cut`. Returns its number of corners, which is at
// most one more than before.
size_t ClipHalfPlane(std::span<const ClipVert> piece, std::span<ClipVert> cut, const ClipPlane& plane);

// Adds a rectangle of the floor to an empty mesh. Its lowest corner is at (0, 0). From there it extends `size.x` floor
// units to the upper right and `size.y` to the upper left. `variantSeed` shifts the sequence of sprites on each side
// and inside. The texture of each part of the mesh is added to `textures`. There is only one part if all sprites share
// a texture.
void AddNineSlice(Graphics::Mesh& mesh, std::vector<Graphics::TextureHandle>& textures, const NineSlicePictures& pictures,
                  Engine::Vector2 size, int32_t variantSeed, const FloorProjection& floor);

}
