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

// The sprites of a rectangle of the floor. On the screen, the rectangle stands on one of its corners.
struct NineSlicePictures {
    NineSlicePicture cornerBottom, cornerRight, cornerTop, cornerLeft;
    // Each side repeats its sprites in turn.
    std::vector<NineSlicePicture> edgeBottomRight, edgeTopLeft, edgeBottomLeft, edgeTopRight;
    // Tiles of equal size, which fill the rectangle. They are drawn last, over the parts of the other sprites that are
    // inside the rectangle. They are not slanted like the floor: on the screen, their sides are horizontal and
    // vertical.
    std::vector<NineSlicePicture> centerTiles;
    // Gap between the sides and the corners' sprites.
    float cornerInset = 0;
};

struct ClipVert {
    Engine::Vector2 floor;
    Engine::Vector2 uv;
};

// Keeps the points whose dot product with `normal` is at least `bound`, or at most `bound` if `keepGreater` is false.
struct ClipPlane {
    Engine::Vector2 normal;
    float bound = 0;
    bool keepGreater = true;
};

// Cuts the convex polygon `piece` and stores the remaining part in `cut`. Returns its number of corners, which is at
// most one more than before.
size_t ClipHalfPlane(std::span<const ClipVert> piece, std::span<ClipVert> cut, const ClipPlane& plane);

// Adds a rectangle of the floor to an empty mesh. Its lowest corner is at (0, 0). From there it extends `size.x` floor
// units to the upper right and `size.y` to the upper left.
void AddNineSlice(Graphics::Mesh& mesh, std::vector<Graphics::TextureHandle>& textures, const NineSlicePictures& pictures,
                  Engine::Vector2 size, int32_t variantSeed, const FloorProjection& floor);

}
