/*
 * Finds sprites in a picture that was cut into a grid, and computes where its pieces are drawn in
 * a rectangle. Stretched and Sliced both walk the entries through ForEachContent, which skips
 * those without a texture or visible pixels. Stretched scales each piece as a whole, while Sliced
 * cuts picture and rectangle into three bands per axis and matches them with ResolveSliceBand. The
 * resulting parts point to the textures of the entries and do not own them.
 */
#include "Modules/Graphics/Optimizer/SpriteGridAtlas.h"

#include <algorithm>
#include <array>

#include "Modules/Graphics/SpriteMesh.h"

namespace Velmora::Graphics::inline Optimizer {

using Engine::Drawing::Sprite;

const Sprite* SpriteGridAtlas::GetSpriteByName(std::string_view name) const {
    if (name.empty()) return nullptr;
    // The first entry with this name decides. If it has no texture, the result is null and later
    // entries are not tried.
    const auto found = std::ranges::find(entries, name, &SpriteGridAtlasEntry::name);
    return found == entries.end() || !found->sprite.texture ? nullptr : &found->sprite;
}

const Sprite* SpriteGridAtlas::GetSpriteAt(int32_t cellX, int32_t cellY) const {
    const auto found = std::ranges::find_if(entries, [&](const SpriteGridAtlasEntry& entry) {
        // The upper end is exclusive: an entry at cell 2 with 3 cells covers the cells 2, 3 and 4.
        return cellX >= entry.cellX && cellX - entry.cellX < entry.cellsW && cellY >= entry.cellY &&
               cellY - entry.cellY < entry.cellsH;
    });
    return found == entries.end() || !found->sprite.texture ? nullptr : &found->sprite;
}

namespace {

// The visible part of an entry, in pixels of the whole picture, and its place on the texture.
struct Content {
    Span x, y;
    PagePart page;

    // The entry needs a texture, because PagePartOf reads its size. The trimmed edges are taken
    // off `pixelRect`: a range from 64 to 128 with 10 pixels trimmed on the left and 4 on the
    // right becomes 74 to 124.
    explicit Content(const SpriteGridAtlasEntry& entry)
        : x{entry.pixelRect.x + entry.sprite.trimmed.left, entry.pixelRect.Right() - entry.sprite.trimmed.right},
          y{entry.pixelRect.y + entry.sprite.trimmed.bottom, entry.pixelRect.Top() - entry.sprite.trimmed.top},
          page(PagePartOf(entry.sprite)) {}

    bool IsEmpty() const { return x.high <= x.low || y.high <= y.low; }
    // Maps a pixel of the whole picture linearly to the texture: with content from 74 to 124,
    // pixel 99 lies halfway between the page corners. Divides by the size of the content, which
    // therefore must not be empty.
    Vector2 OnPage(Vector2 pixel) const {
        const Vector2 part{(pixel.x - x.low) / (x.high - x.low), (pixel.y - y.low) / (y.high - y.low)};
        return page.lowerLeft + (page.upperRight - page.lowerLeft) * part;
    }
};

template <class Add>
void ForEachContent(const SpriteGridAtlas& atlas, Add add) {
    if (atlas.IsEmpty()) return;
    for (const SpriteGridAtlasEntry& entry : atlas.entries) {
        if (!entry.sprite.texture) continue;
        if (const Content content(entry); !content.IsEmpty()) add(*entry.sprite.texture, content);
    }
}

// Splits an axis into three bands: the low border, the middle and the high border.
std::array<Span, 3> Bands(float from, float low, float high, float to) {
    // From 0 to 100 with borders of 10 and 20, the bands are 0 to 10, 10 to 80 and 80 to 100. If
    // the borders fill the whole length, the middle has no width.
    return {Span{from, from + low}, Span{from + low, to - high}, Span{to - high, to}};
}

}

std::vector<PicturePart> Stretched(const SpriteGridAtlas& atlas, const Rect& rect) {
    std::vector<PicturePart> parts;
    ForEachContent(atlas, [&](const auto& texture, const Content& content) {
        // Dividing by the picture's size gives a share of the rectangle: pixels 74 to 124 of a
        // picture 200 wide go to 0.37 and 0.62.
        const Vector2 from =
            rect.At(Vector2{content.x.low, content.y.low} * Vector2{1 / atlas.sourceSize.x, 1 / atlas.sourceSize.y});
        const Vector2 to =
            rect.At(Vector2{content.x.high, content.y.high} * Vector2{1 / atlas.sourceSize.x, 1 / atlas.sourceSize.y});
        parts.push_back({&texture, Rect::Between(from, to), content.page.lowerLeft, content.page.upperRight});
    });
    return parts;
}

std::vector<PicturePart> Sliced(const SpriteGridAtlas& atlas, const Rect& rect, float pixelsPerUnit) {
    // Negative borders count as 0, so that the bands do not reach outside the picture.
    const auto atLeastNone = [](float width) { return std::max(width, 0.0f); };
    const Engine::Insets border{atLeastNone(atlas.border.left), atLeastNone(atlas.border.bottom),
                                atLeastNone(atlas.border.right), atLeastNone(atlas.border.top)};
    const float unit = pixelsPerUnit > 0 ? pixelsPerUnit : 1;
    const auto bandsOfRect = [unit](float from, float length, float low, float high) {
        const float wanted = (low + high) / unit;
        // Shrinks both borders by the same factor if they do not fit. Borders of 10 and 30 with a
        // unit of 1 in a length of 20 get the scale 0.5, so they become 5 and 15 wide and leave no
        // middle.
        const float scale = (wanted > length && wanted > 0 ? length / wanted : 1) / unit;
        return Bands(from, low * scale, high * scale, from + length);
    };
    const auto columns = Bands(0, border.left, border.right, atlas.sourceSize.x);
    const auto rows = Bands(0, border.bottom, border.top, atlas.sourceSize.y);
    const auto targetColumns = bandsOfRect(rect.x, rect.width, border.left, border.right);
    const auto targetRows = bandsOfRect(rect.y, rect.height, border.bottom, border.top);

    std::vector<PicturePart> parts;
    ForEachContent(atlas, [&](const auto& texture, const Content& content) {
        // A piece that reaches over several bands is cut at their limits, into at most nine parts.
        for (size_t i = 0; i < columns.size(); ++i) {
            const auto x = ResolveSliceBand(content.x, columns[i], targetColumns[i]);
            // Testing `x` here skips all rows of a column that the content does not touch.
            for (size_t j = 0; x && j < rows.size(); ++j) {
                const auto y = ResolveSliceBand(content.y, rows[j], targetRows[j]);
                if (!y) continue;
                parts.push_back({&texture, Rect::Between({x->targetLow, y->targetLow}, {x->targetHigh, y->targetHigh}),
                                 content.OnPage({x->sampleLow, y->sampleLow}),
                                 content.OnPage({x->sampleHigh, y->sampleHigh})});
            }
        }
    });
    return parts;
}

Rect PreserveAspectRatio(Rect rect, Vector2 size, Vector2 pivot) {
    const float aspect = size.x / size.y;
    // A picture of 200 by 100 in a square of 100 has the aspect 2, which is more than 1, so the
    // width is kept and the height becomes 50. With a pivot of 0.5, 25 units stay free below it.
    const Vector2 kept = aspect > rect.width / rect.height ? Vector2{rect.width, rect.width / aspect}
                                                           : Vector2{rect.height * aspect, rect.height};
    return {rect.x + (rect.width - kept.x) * pivot.x, rect.y + (rect.height - kept.y) * pivot.y, kept.x, kept.y};
}

std::optional<SliceBand> ResolveSliceBand(Span content, Span source, Span target) {
    // The source has no width if a border is 0 or if the borders use up the picture. In the first
    // case the target is empty too and nothing is drawn. In the second, a picture 20 wide with
    // borders of 10 fills a wider middle with the colours at pixel 10.
    if (source.low >= source.high) {
        if (target.low >= target.high || source.low < content.low || source.low > content.high) return {};
        return SliceBand{target.low, target.high, source.low, source.low};
    }
    // Content from 74 to 124 and a source from 10 to 100 overlap from 74 to 100. For a target from
    // 5 to 50, pixel 74 lies at 64/90 of the source and is drawn at 37, and pixel 100 at 50.
    const float low = std::max(content.low, source.low), high = std::min(content.high, source.high);
    if (high <= low) return {};
    const auto onTarget = [&](float pixel) {
        const float part = std::clamp((pixel - source.low) / (source.high - source.low), 0.0f, 1.0f);
        return target.low + (target.high - target.low) * part;
    };
    return SliceBand{onTarget(low), onTarget(high), low, high};
}

}
