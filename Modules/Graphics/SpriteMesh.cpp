/*
 * Appends sprites to a mesh, each as a quad of four points and two triangles. AddSprite takes
 * positions and texture coordinates from SplitSprite, applies the placing and files the indices
 * under the given part. PagePartOf only converts a sprite's area to texture coordinates.
 */
#include "Modules/Graphics/SpriteMesh.h"

#include "Engine/Drawing/SpriteStrips.h"
#include "Engine/Drawing/Texture.h"

namespace Velmora::Graphics {

using Engine::Drawing::Sprite;

void AddSprite(Mesh& mesh, size_t part, const Sprite& sprite, const SpritePlacing& placing) {
    if (!sprite.texture) return;
    std::vector<Engine::Drawing::Strip> columns, rows;
    Engine::Drawing::SplitSprite(sprite, sprite.Area(), {}, columns, rows);
    // Indices have 16 bits. With 65532 points a last quad still fits, because its highest index is
    // 65535.
    if (columns.empty() || rows.empty() || mesh.points.size() + 4 > 0x10000) return;

    const auto first = static_cast<uint16_t>(mesh.points.size());
    const auto add = [&](float x, float y, float u, float v) {
        const Vector2 at = placing.offset + Vector2{x, y};
        // Mirrors after adding the offset: with an offset of 2, a corner at 1 moves from 3 to -3.
        mesh.points.push_back({.position = {placing.flipX ? -at.x : at.x, placing.flipY ? -at.y : at.y, 0},
                               .uv = {u, v},
                               .color = placing.color});
    };
    const auto &column = columns.front(), &row = rows.front();
    add(column.from, row.from, column.pageFrom, row.pageFrom);
    add(column.to, row.from, column.pageTo, row.pageFrom);
    add(column.from, row.to, column.pageFrom, row.pageTo);
    add(column.to, row.to, column.pageTo, row.pageTo);

    if (mesh.parts.size() <= part) mesh.parts.resize(part + 1);
    // One flip reverses the winding of the triangles, and a second restores it. With a single flip
    // the last two corners are therefore swapped.
    const bool isMirrored = placing.flipX != placing.flipY;
    constexpr uint16_t triangles[][3] = {{0, 2, 1}, {1, 2, 3}};
    for (const auto& corner : triangles) {
        for (const size_t i : isMirrored ? std::array<size_t, 3>{0, 2, 1} : std::array<size_t, 3>{0, 1, 2})
            mesh.parts[part].push_back(static_cast<uint16_t>(first + corner[i]));
    }
}

PagePart PagePartOf(const Sprite& sprite) {
    const Vector2 page{static_cast<float>(sprite.texture->Width()), static_cast<float>(sprite.texture->Height())};
    const Rect& source = sprite.source;
    // Texture rows count from the top, so the lower edge has the larger value: on a page 256 high,
    // `y` 64 and height 32 give 0.375 below and 0.25 above.
    return {{source.x / page.x, (source.y + source.height) / page.y},
            {(source.x + source.width) / page.x, source.y / page.y}};
}

}
