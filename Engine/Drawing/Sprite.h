#pragma once

#include "Engine/Drawing/Blend.h"
#include "Engine/Math/Color.h"
#include "Engine/Math/Rect.h"

#include <string>

namespace Engine::Drawing {

class Texture;

// A named picture on a page. All measures are pixels of the page unless said otherwise.
struct Sprite {
    std::string name;
    const Texture* texture = nullptr;

    // Where it lies on the page, counted from the page's upper left corner; y is the top row.
    Rect source;

    // Rows and columns without content that were cut off when it was packed. They count as part of its size. Negative
    // where the picture reaches beyond its size, as the shadow of a button does: layouts see the button alone.
    Insets trimmed;

    // So many pixels around `source` are transparent and may be drawn too: edges stay smooth when the sprite is turned
    // or scaled. 0 for a picture that has to meet its neighbours without a seam, such as a background.
    float margin = 0;

    // The point of the sprite that stands at its object's position, as a part of the size, from the lower left.
    Vector2 pivot{0.5f, 0.5f};

    // The sides that keep their width when the sprite is drawn sliced, counted from the edge of its size; all 0 when it
    // is not meant for that.
    Insets border;

    float pixelsPerUnit = 100;

    Vector2 SizeInPixels() const {
        return {source.width + trimmed.left + trimmed.right, source.height + trimmed.bottom + trimmed.top};
    }

    // The size it has in the world when nobody asks for another.
    Vector2 Size() const { return SizeInPixels() / pixelsPerUnit; }

    // The place it takes around its pivot.
    Rect Area() const { return Rect::Around({}, Size(), pivot); }
};

// How a sprite fills an area that isn't as large as itself: stretched whole; stretched between borders that keep their
// width; or repeated between them. Where a sprite has borders on one axis only, such as a bar with round ends, they grow
// with the other.
enum class SpriteMode { Simple, Sliced, Tiled };

// Which part of a sprite shows as it fills up. The round ones start at the top, like a clock.
enum class Fill { Whole, FromLeft, FromRight, FromBottom, FromTop, Clockwise, CounterClockwise };

struct SpriteLook {
    Color tint;
    Blend blend = Blend::Normal;
    SpriteMode mode = SpriteMode::Simple;
    // Size of a sprite's pixel in borders and tiles; 0 takes the sprite's own pixels per unit.
    float unitsPerPixel = 0;
    // Only for simple sprites.
    Fill fill = Fill::Whole;
    float fillAmount = 1;
};

}
