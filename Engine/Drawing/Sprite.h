#pragma once

#include "Engine/Drawing/Blend.h"
#include "Engine/Math/Color.h"
#include "Engine/Math/Rect.h"

#include <string>

namespace Engine::Drawing {

class Texture;

// The texture is called the sprite's page. Lengths are in pixels of the page unless noted otherwise.
struct Sprite {
    std::string name;
    const Texture* texture = nullptr;

    // Area on the page. The origin is the page's upper left corner, and `source.y` is the top row of the area.
    Rect source;

    // Widths of the transparent edges that were cut off when the sprite was packed. A width is negative on a side where
    // a shadow or glow extends beyond the sprite's size.
    Insets trimmed;

    // Width of the strip around `source` that is drawn as well. Its transparent pixels keep the edges smooth when the
    // sprite is rotated or scaled. 0 for pictures that must meet their neighbours without a seam, such as backgrounds.
    float margin = 0;

    // (0, 0) is the lower left corner, (1, 1) the upper right corner.
    Vector2 pivot{0.5f, 0.5f};

    Insets border;

    float pixelsPerUnit = 100;

    Vector2 SizeInPixels() const {
        return {source.width + trimmed.left + trimmed.right, source.height + trimmed.bottom + trimmed.top};
    }

    // In world units.
    Vector2 Size() const { return SizeInPixels() / pixelsPerUnit; }

    Rect Area() const { return Rect::Around({}, Size(), pivot); }
};

// Sliced: the middle is stretched, and the borders keep their width. Tiled: the middle is repeated, and the borders
// keep their width.
//
// If a sliced sprite has no borders at the top and bottom, those on the left and right scale with the height of the
// area, so that the round ends of a bar stay round. The same applies to upright bars and their width. Set
// `SpriteLook::unitsPerPixel` to turn this off.
enum class SpriteMode { Simple, Sliced, Tiled };

// Clockwise and CounterClockwise start at the top. Whole ignores `fillAmount`.
enum class Fill { Whole, FromLeft, FromRight, FromBottom, FromTop, Clockwise, CounterClockwise };

struct SpriteLook {
    Color tint;
    Blend blend = Blend::Normal;
    SpriteMode mode = SpriteMode::Simple;
    // Size in world units of one sprite pixel in borders and tiles. 0 uses the sprite's `pixelsPerUnit`.
    float unitsPerPixel = 0;
    // `fill` and `fillAmount` only work with SpriteMode::Simple.
    Fill fill = Fill::Whole;
    float fillAmount = 1;
};

}
