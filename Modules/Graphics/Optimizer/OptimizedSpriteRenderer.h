#pragma once

#include "Modules/Graphics/GeneratedMeshRenderer.h"
#include "Modules/Graphics/Optimizer/SpriteGridAtlas.h"
#include "Modules/Graphics/SpriteMesh.h"

namespace Velmora::Graphics::inline Optimizer {

// Shows a large picture of the world that was cut into pieces.
class OptimizedSpriteRenderer : public GeneratedMeshRenderer {
public:
    using GeneratedMeshRenderer::GeneratedMeshRenderer;

    Color color;
    bool flipX = false;
    bool flipY = false;

    const SpriteGridAtlas* Atlas() const { return m_atlas; }
    // It has to outlive its use here with its pictures, but may end together with the object.
    void SetAtlas(const SpriteGridAtlas* atlas) { Change(m_atlas, atlas); }
    void SetColor(Color value) { Change(color, value); }
    void SetFlipX(bool isFlipped) { Change(flipX, isFlipped); }
    void SetFlipY(bool isFlipped) { Change(flipY, isFlipped); }

    RECORD(OptimizedSpriteRenderer);

protected:
    // It has all its pictures from the start, and they may be gone by now.
    void OnAtlasesChanged() override {}
    void Build(Graphics::Mesh& empty, std::vector<TextureHandle>& textures) override;

private:
    const SpriteGridAtlas* m_atlas = nullptr;
};

// Puts the pieces together around the pivot of the whole picture, a part of the mesh for each texture.
void BuildGeometry(const SpriteGridAtlas& atlas, const SpritePlacing& placing, Mesh& mesh,
                   std::vector<TextureHandle>& textures);

}
