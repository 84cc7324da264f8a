#pragma once

#include "Modules/Graphics/GeneratedMeshRenderer.h"
#include "Modules/Graphics/SpriteShape/SpriteShapeController.h"

namespace Velmora::Graphics::inline SpriteShape {

// Copies the geometry that a controller generates after Arm was called. It doesn't change the geometry.
class SpriteShapeCaptureModifier final : public IGeometryModifier {
public:
    // Copies the geometry of this controller from now on, until TryConsume is called.
    void Arm(const SpriteShapeController& controller);
    // Returns the copied shape and forgets it. Returns nullopt if no shape of this controller was copied.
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
    // Sprites that were missing before may be loaded now.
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
