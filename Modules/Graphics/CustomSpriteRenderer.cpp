#include "Modules/Graphics/CustomSpriteRenderer.h"

#include "Modules/Graphics/SpriteMesh.h"

namespace Velmora::Graphics {

RECORD_MEMBERS_OF(CustomSpriteRenderer, GeneratedMeshRenderer, "CustomSpriteRenderer", sprite, color, flipX, flipY)

void CustomSpriteRenderer::Show(const std::string& name, const Engine::Drawing::Sprite* picture) {
    if (sprite == name && m_picture == picture) return;
    sprite = name;
    m_picture = picture;
    AfterLoad();
}

void CustomSpriteRenderer::Build(Graphics::Mesh& empty, std::vector<TextureHandle>& textures) {
    const auto* shown = sprite.empty() ? m_picture : Scene().Sprites().FindSprite(sprite);
    if (!shown || !shown->texture) return;
    AddSprite(empty, 0, *shown, {.color = EightBit(color), .flipX = flipX, .flipY = flipY});
    textures.emplace_back(*shown->texture);
}

}
