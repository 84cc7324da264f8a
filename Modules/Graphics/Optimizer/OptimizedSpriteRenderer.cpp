/*
 * Builds the scene mesh of an atlas from the entries that have a texture. Build passes on the
 * colour and the flips, and BuildGeometry places the entries around the common pivot and groups
 * them by texture. The index of a mesh part is the index of its texture in `textures`.
 */
#include "Modules/Graphics/Optimizer/OptimizedSpriteRenderer.h"

namespace Velmora::Graphics::inline Optimizer {

RECORD_MEMBERS_OF(OptimizedSpriteRenderer, GeneratedMeshRenderer, "OptimizedSpriteRenderer", color, flipX, flipY)

void OptimizedSpriteRenderer::Build(Graphics::Mesh& empty, std::vector<TextureHandle>& textures) {
    if (m_atlas) BuildGeometry(*m_atlas, {.color = EightBit(color), .flipX = flipX, .flipY = flipY}, empty, textures);
}

void BuildGeometry(const SpriteGridAtlas& atlas, const SpritePlacing& placing, Mesh& mesh,
                   std::vector<TextureHandle>& textures) {
    if (atlas.IsEmpty()) return;
    const auto hasTexture = [](const SpriteGridAtlasEntry& entry) { return entry.sprite.texture != nullptr; };
    const auto first = std::ranges::find_if(atlas.entries, hasTexture);
    // The first entry with a texture sets the scale for the whole picture, so the pieces keep
    // their distances in pixels.
    const float pixelsPerUnit = first == atlas.entries.end() ? 100 : first->sprite.pixelsPerUnit;
    const Vector2 pivot = atlas.pivot * atlas.sourceSize;
    for (const SpriteGridAtlasEntry& entry : atlas.entries) {
        if (!hasTexture(entry)) continue;
        const TextureHandle texture = *entry.sprite.texture;
        const auto part = std::ranges::find(textures, texture);
        SpritePlacing placed = placing;
        // A sprite 20 pixels wide with its pivot at 0.5 and `pixelRect.x` 60, in a picture 100
        // wide with pivot 0.5, gets (10 + 60 - 50) / 100 = 0.2.
        placed.offset = (entry.sprite.pivot * entry.sprite.SizeInPixels() + entry.pixelRect.Min() - pivot) / pixelsPerUnit;
        AddSprite(mesh, static_cast<size_t>(part - textures.begin()), entry.sprite, placed);
        // Added after its index was used: for a new texture, `part - textures.begin()` is the old
        // size, which is the place it gets here.
        if (part == textures.end()) textures.push_back(texture);
    }
}

}
