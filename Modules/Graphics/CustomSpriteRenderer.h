#pragma once

#include "Modules/Graphics/GeneratedMeshRenderer.h"

namespace Velmora::Graphics {

// Shows a sprite as a mesh, so that other components of its object can recolour or bend it.
class CustomSpriteRenderer : public GeneratedMeshRenderer {
public:
    using GeneratedMeshRenderer::GeneratedMeshRenderer;

    std::string sprite;
    Color color;
    bool flipX = false;
    bool flipY = false;

    void SetSprite(const std::string& name) { Show(name, nullptr); }
    // For sprites without an atlas. The sprite is not copied. It is read again whenever this component is enabled or
    // changed, and must still exist then.
    void SetSprite(const Engine::Drawing::Sprite* picture) { Show({}, picture); }
    void SetColor(Color value) { Change(color, value); }
    void SetFlipX(bool isFlipped) { Change(flipX, isFlipped); }
    void SetFlipY(bool isFlipped) { Change(flipY, isFlipped); }

    RECORD(CustomSpriteRenderer);

protected:
    // Skips a sprite without an atlas: it has not changed, and may already be destroyed.
    void OnAtlasesChanged() override {
        if (!sprite.empty()) Rebuild();
    }
    void Build(Graphics::Mesh& empty, std::vector<TextureHandle>& textures) override;

private:
    void Show(const std::string& name, const Engine::Drawing::Sprite* picture);

    const Engine::Drawing::Sprite* m_picture = nullptr;
};

}
