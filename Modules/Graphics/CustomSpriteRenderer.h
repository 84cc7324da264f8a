#pragma once

#include "Modules/Graphics/GeneratedMeshRenderer.h"

namespace Velmora::Graphics {

// Shows a sprite as a mesh, so that others on its object can recolour or bend it.
class CustomSpriteRenderer : public GeneratedMeshRenderer {
public:
    using GeneratedMeshRenderer::GeneratedMeshRenderer;

    std::string sprite;
    Color color;
    bool flipX = false;
    bool flipY = false;

    void SetSprite(const std::string& name) { Show(name, nullptr); }
    // One that belongs to no atlas. It has to outlive its use here, but may end together with the object.
    void SetSprite(const Engine::Drawing::Sprite* picture) { Show({}, picture); }
    void SetColor(Color value) { Change(color, value); }
    void SetFlipX(bool isFlipped) { Change(flipX, isFlipped); }
    void SetFlipY(bool isFlipped) { Change(flipY, isFlipped); }

    RECORD(CustomSpriteRenderer);

protected:
    // A picture of its own may be gone by now.
    void OnAtlasesChanged() override {
        if (!sprite.empty()) Rebuild();
    }
    void Build(Graphics::Mesh& empty, std::vector<TextureHandle>& textures) override;

private:
    void Show(const std::string& name, const Engine::Drawing::Sprite* picture);

    const Engine::Drawing::Sprite* m_picture = nullptr;
};

}
