#pragma once

#include "Modules/Graphics/GeneratedMeshRenderer.h"
#include "Modules/Graphics/SpriteShape/SpriteShapeController.h"

namespace Velmora::Graphics::inline SpriteShape {

// Copies the geometry that a controller generates after Arm was called.
class SpriteShapeCaptureModifier final : public IGeometryModifier {
public:
    void Arm(const SpriteShapeController& controller);
    std::optional<ShapeGeometry> TryConsume(const SpriteShapeController& controller);

    int32_t GetVersion() const override { return m_version; }
    void BumpVersion() { ++m_version; }
    void Modify(const SpriteShapeController& controller, ShapeGeometry& geometry) override;

private:
    const SpriteShapeController* m_armed = nullptr;
    std::optional<ShapeGeometry> m_captured;
    int32_t m_version = 0;
};

// Draws a copy of its object's shape in place of the SpriteShapeRenderer, because other components can recolour only
// this copy. If the shape changes, the copy stays as it is until Rebake is called, this component is enabled, or
// sprites are loaded or unloaded.
class BakeSpriteShape : public GeneratedMeshRenderer {
public:
    using GeneratedMeshRenderer::GeneratedMeshRenderer;

    void Rebake();

    RECORD(BakeSpriteShape);

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnAtlasesChanged() override { Rebake(); }
    void Build(Graphics::Mesh& empty, std::vector<TextureHandle>& textures) override;

private:
    void Bake();

    SpriteShapeCaptureModifier m_capture;
    ShapeGeometry m_baked;
    ShapeTextures m_textures;
    bool m_hasWarned = false;
};

}
