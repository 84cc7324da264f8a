#pragma once

#include "Modules/Graphics/GeneratedMeshRenderer.h"
#include "Modules/Graphics/Optimizer/SpriteGridAtlas.h"
#include "Modules/Graphics/SpriteMesh.h"

namespace Velmora::Graphics::inline Optimizer {

// Shows a SpriteGridAtlas in the scene.
class OptimizedSpriteRenderer : public GeneratedMeshRenderer {
public:
    using GeneratedMeshRenderer::GeneratedMeshRenderer;

    Color color;
    bool flipX = false;
    bool flipY = false;

    const SpriteGridAtlas* Atlas() const { return m_atlas; }
    // The atlas must exist until another one is set or this component is destroyed.
    void SetAtlas(const SpriteGridAtlas* atlas) { Change(m_atlas, atlas); }
    void SetColor(Color value) { Change(color, value); }
    void SetFlipX(bool isFlipped) { Change(flipX, isFlipped); }
    void SetFlipY(bool isFlipped) { Change(flipY, isFlipped); }

    RECORD(OptimizedSpriteRenderer);

protected:
    // The mesh is not rebuilt when sprites were loaded or unloaded, because the textures of `m_atlas` may already be
    // destroyed.
    void OnAtlasesChanged() override {}
    void Build(Graphics::Mesh& empty, std::vector<TextureHandle>& textures) override;

private:
    const SpriteGridAtlas* m_atlas = nullptr;
};

// The pivot of the whole picture is at the mesh's origin.
void BuildGeometry(const SpriteGridAtlas& atlas, const SpritePlacing& placing, Mesh& mesh,
                   std::vector<TextureHandle>& textures);

}
