#pragma once

#include <optional>

#include "Engine/Drawing/Sprite.h"
#include "Modules/Graphics/Mesh.h"

namespace Velmora::Graphics::inline Optimizer {

// A visible piece of a SpriteGridAtlas: one or more cells of its grid.
struct SpriteGridAtlasEntry {
    std::string name;
    // The lower left cell, and the number of cells.
    int32_t cellX = 0;
    int32_t cellY = 0;
    int32_t cellsW = 1;
    int32_t cellsH = 1;
    // Area in the whole picture, in pixels from its lower left corner. Includes the edges in `sprite.trimmed`.
    Rect pixelRect;
    Engine::Drawing::Sprite sprite;
};

// A large picture that is mostly transparent. It was cut into a grid, so that only its visible parts take up texture
// memory.
struct SpriteGridAtlas {
    std::vector<SpriteGridAtlasEntry> entries;
    // Size of the whole picture in pixels.
    Vector2 sourceSize;
    Vector2 pivot{0.5f, 0.5f};
    Engine::Insets border;
    float pixelsPerUnit = 100;

    bool IsEmpty() const { return entries.empty() || sourceSize.x < 1 || sourceSize.y < 1; }
    bool HasBorder() const { return border != Engine::Insets{}; }
    const Engine::Drawing::Sprite* GetSpriteByName(std::string_view name) const;
    const Engine::Drawing::Sprite* GetSpriteAt(int32_t cellX, int32_t cellY) const;
};

struct PicturePart {
    const Engine::Drawing::Texture* texture;
    Rect target;
    // Texture coordinates.
    Vector2 lowerLeft;
    Vector2 upperRight;
};

// Stretches the whole picture over a rectangle.
std::vector<PicturePart> Stretched(const SpriteGridAtlas& atlas, const Rect& rect);

// Like Stretched, but without stretching the borders. Their width in pixels is divided by `pixelsPerUnit`, and reduced
// if there is not enough room.
std::vector<PicturePart> Sliced(const SpriteGridAtlas& atlas, const Rect& rect, float pixelsPerUnit);

// The largest rectangle in `rect` that has the proportions of `size`. If `pivot` is 0, it is at the left or lower end
// of `rect`; if `pivot` is 1, at the right or upper end.
Rect PreserveAspectRatio(Rect rect, Vector2 size, Vector2 pivot);

// A range of a picture along one axis (`sample`), and the range that it is drawn to (`target`).
struct SliceBand {
    float targetLow, targetHigh;
    float sampleLow, sampleHigh;

    bool operator==(const SliceBand&) const = default;
};
struct Span {
    float low, high;
};
// Finds the part of `content` that lies in `source`, and where it is drawn if `source` is stretched over `target`. If
// `source` is a single point of `content`, the colours at this point fill `target`.
std::optional<SliceBand> ResolveSliceBand(Span content, Span source, Span target);

}
