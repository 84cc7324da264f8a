/*
 * Splits a sprite into columns and rows that pair positions in the area with texture coordinates.
 * `SplitSprite` first describes the sprite by one `Axis` per direction, so that the same code can
 * cut both. Simple sprites then go through `Stretch`, sliced and tiled ones through
 * `StretchBetweenBorders`, with a border scale that both directions share. Strips are added from
 * the low end to the high end and may reach beyond the area by the sprite's margin.
 */
#include "Engine/Drawing/SpriteStrips.h"

#include "Engine/Drawing/Texture.h"

#include <algorithm>

namespace Engine::Drawing {

namespace {

// Measures of a sprite along one axis, in pixels.
struct Axis {
    float size;
    float trimmedLow, trimmedHigh;
    float borderLow, borderHigh;
    float margin;
    // Texture coordinate where the packed picture starts, and the step from one pixel to the next.
    float pageStart, pageStep;

    // Pixels count from the low end of the untrimmed sprite. With 4 trimmed pixels and a margin of
    // 1, drawing starts at pixel 3; without trimming it starts at -1, outside the sprite's size.
    float FirstPixel() const { return trimmedLow - margin; }
    float LastPixel() const { return size - trimmedHigh + margin; }
    float Page(float pixel) const { return pageStart + (pixel - trimmedLow) * pageStep; }
};

Axis Horizontal(const Sprite& sprite) {
    const float pixel = 1 / static_cast<float>(sprite.texture->Width());
    return {.size = sprite.SizeInPixels().x,
            .trimmedLow = sprite.trimmed.left,
            .trimmedHigh = sprite.trimmed.right,
            .borderLow = sprite.border.left,
            .borderHigh = sprite.border.right,
            .margin = sprite.margin,
            .pageStart = sprite.source.x * pixel,
            .pageStep = pixel};
}

// The page counts rows downwards, the area upwards. The axis therefore starts at the lower edge of
// `source` and steps backwards: with `source.y` 10, a height of 20 and a texture of 100 rows, it
// starts at 0.3 and reaches 0.1 after 20 pixels.
Axis Vertical(const Sprite& sprite) {
    const float pixel = 1 / static_cast<float>(sprite.texture->Height());
    return {.size = sprite.SizeInPixels().y,
            .trimmedLow = sprite.trimmed.bottom,
            .trimmedHigh = sprite.trimmed.top,
            .borderLow = sprite.border.bottom,
            .borderHigh = sprite.border.top,
            .margin = sprite.margin,
            .pageStart = (sprite.source.y + sprite.source.height) * pixel,
            .pageStep = -pixel};
}

// Adds the part of the sprite between `low` and `high` (0 to 1), stretched to the same part of the area.
void Stretch(std::vector<Strip>& strips, const Axis& axis, float start, float length, float low, float high) {
    // A cut end loses the margin. For a size of 100 with 10 trimmed pixels on both sides and no
    // margin, a `high` of 0.25 gives the pixels 10 to 25, and a `high` of 0.05 gives no strip.
    const float first = low > 0 ? std::max(axis.FirstPixel(), axis.size * low) : axis.FirstPixel();
    const float last = high < 1 ? std::min(axis.LastPixel(), axis.size * high) : axis.LastPixel();
    if (first >= last) return;
    const float unitsPerPixel = length / axis.size;
    strips.push_back({start + first * unitsPerPixel, start + last * unitsPerPixel, axis.Page(first), axis.Page(last)});
}

void StretchBetweenBorders(std::vector<Strip>& strips, const Axis& axis, float start, float length, float unitsPerPixel,
                           bool isTiled) {
    const float borders = axis.borderLow + axis.borderHigh;
    // Without borders, the axis simply follows the length of the area, and `unitsPerPixel` plays
    // no part.
    if (borders == 0 && !isTiled) return Stretch(strips, axis, start, length, 0, 1);

    const float end = start + length;
    const float middleFrom = start + axis.borderLow * unitsPerPixel;
    const float middleTo = end - axis.borderHigh * unitsPerPixel;
    const float middleFirst = axis.borderLow, middleLast = axis.size - axis.borderHigh;
    if (axis.borderLow > 0) {
        strips.push_back(
            {start + axis.FirstPixel() * unitsPerPixel, middleFrom, axis.Page(axis.FirstPixel()), axis.Page(middleFirst)});
    }
    if (isTiled && middleLast > middleFirst) {
        constexpr float mostTiles = 200;
        // Limits the number of strips: a middle of 1000 units with tiles of 1 unit gets tiles of 5
        // units instead.
        const float tile = std::max((middleLast - middleFirst) * unitsPerPixel, (middleTo - middleFrom) / mostTiles);
        // The tolerance prevents a sliver of a tile after rounding errors. The last tile is cut,
        // not squeezed: a middle of 2.5 tiles ends with half a tile that shows the first half of
        // the middle's pixels.
        for (float from = middleFrom; from < middleTo - tile * 0.001f; from += tile) {
            const float part = std::min(1.0f, (middleTo - from) / tile);
            strips.push_back({from, from + tile * part, axis.Page(middleFirst),
                              axis.Page(middleFirst + (middleLast - middleFirst) * part)});
        }
    } else if (middleTo > middleFrom) {
        strips.push_back({middleFrom, middleTo, axis.Page(middleFirst), axis.Page(middleLast)});
    }
    if (axis.borderHigh > 0) {
        strips.push_back({middleTo, end + (axis.LastPixel() - axis.size) * unitsPerPixel, axis.Page(middleLast),
                          axis.Page(axis.LastPixel())});
    }
}

// The result is the same for both axes, so that round corners stay round.
float BorderUnitsPerPixel(const Axis& x, const Axis& y, const Rect& area, const SpriteLook& look, float unitsPerPixel) {
    const float bordersX = x.borderLow + x.borderHigh, bordersY = y.borderLow + y.borderHigh;
    // Keeps the round ends of a bar round.
    if (look.mode == SpriteMode::Sliced && look.unitsPerPixel == 0) {
        if (bordersY == 0)
            unitsPerPixel = area.height / y.size;
        else if (bordersX == 0)
            unitsPerPixel = area.width / x.size;
    }
    // Borders that don't fit shrink until they meet and leave no middle: 40 border pixels at 0.01
    // units need 0.4, so in a width of 0.2 they get 0.005. The height check continues with this
    // result, so the smaller scale wins.
    if (bordersX * unitsPerPixel > area.width) unitsPerPixel = area.width / bordersX;
    if (bordersY * unitsPerPixel > area.height) unitsPerPixel = area.height / bordersY;
    return unitsPerPixel;
}

}

void SplitSprite(const Sprite& sprite, const Rect& area, const SpriteLook& look, std::vector<Strip>& columns,
                 std::vector<Strip>& rows) {
    // Emptying the vectors lets the caller reuse them from sprite to sprite.
    columns.clear();
    rows.clear();
    const Axis x = Horizontal(sprite), y = Vertical(sprite);
    if (look.mode == SpriteMode::Simple) {
        const float amount = std::clamp(look.fillAmount, 0.0f, 1.0f);
        // FromRight with an amount of 0.3 keeps the columns from 0.7 to 1. Clockwise and
        // CounterClockwise match none of the four calls below and leave the sprite whole here.
        const auto low = [&](Fill fill) { return look.fill == fill ? 1 - amount : 0; };
        const auto high = [&](Fill fill) { return look.fill == fill ? amount : 1; };
        Stretch(columns, x, area.x, area.width, low(Fill::FromRight), high(Fill::FromLeft));
        Stretch(rows, y, area.y, area.height, low(Fill::FromTop), high(Fill::FromBottom));
    } else {
        const bool isTiled = look.mode == SpriteMode::Tiled;
        const float unitsPerPixel =
            BorderUnitsPerPixel(x, y, area, look, look.unitsPerPixel > 0 ? look.unitsPerPixel : 1 / sprite.pixelsPerUnit);
        StretchBetweenBorders(columns, x, area.x, area.width, unitsPerPixel, isTiled);
        StretchBetweenBorders(rows, y, area.y, area.height, unitsPerPixel, isTiled);
    }
}

}
