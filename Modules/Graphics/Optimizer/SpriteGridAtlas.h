#pragma once

#include <optional>

#include "Engine/Drawing/Sprite.h"
#include "Modules/Graphics/Mesh.h"

namespace Velmora::Graphics::inline Optimizer {

// A block of cells that has something on it, packed by itself without what is empty around that.
struct SpriteGridAtlasEntry {
    std::string name;
    // Its lower left cell, and how many it takes.
    int32_t cellX = 0;
    int32_t cellY = 0;
    int32_t cellsW = 1;
    int32_t cellsH = 1;
    // Its place in the whole picture, in pixels from the lower left corner.
    Rect pixelRect;
    // Nothing is drawn of one without a texture.
    Engine::Drawing::Sprite sprite;
};

// A large picture with much empty space that was cut into a grid, so that only what can be seen takes room on a page.
struct SpriteGridAtlas {
    std::vector<SpriteGridAtlasEntry> entries;
    // Of the whole picture, in pixels.
    Vector2 sourceSize;
    Vector2 pivot{0.5f, 0.5f};
    Engine::Insets border;
    float pixelsPerUnit = 100;

    bool IsEmpty() const { return entries.empty() || sourceSize.x < 1 || sourceSize.y < 1; }
    bool HasBorder() const { return border != Engine::Insets{}; }
    // The first with this name, or on this cell; null if there is none.
    const Engine::Drawing::Sprite* GetSpriteByName(std::string_view name) const;
    const Engine::Drawing::Sprite* GetSpriteAt(int32_t cellX, int32_t cellY) const;
};

// A part of a picture, stretched over a part of the place that the whole one takes.
struct PicturePart {
    const Engine::Drawing::Texture* texture;
    Rect target;
    // On its texture.
    Vector2 lowerLeft;
    Vector2 upperRight;
};

// The whole picture stretched over a rectangle.
std::vector<PicturePart> Stretched(const SpriteGridAtlas& atlas, const Rect& rect);

// The same with its borders as wide as they are in pixels, divided by `pixelsPerUnit`, or less where there is no room.
std::vector<PicturePart> Sliced(const SpriteGridAtlas& atlas, const Rect& rect, float pixelsPerUnit);

// The largest part of the rectangle that has the proportions of `size`. The rest is left on both sides as `pivot` says.
Rect PreserveAspectRatio(Rect rect, Vector2 size, Vector2 pivot);

// Where a part of a picture comes to lie that reaches over one band of it along an axis.
struct SliceBand {
    float targetLow, targetHigh;
    float sampleLow, sampleHigh;

    bool operator==(const SliceBand&) const = default;
};
struct Span {
    float low, high;
};
// Of the content, what lies in the band `source`, which is stretched over `target`. An empty band may be stretched, too.
std::optional<SliceBand> ResolveSliceBand(Span content, Span source, Span target);

}
