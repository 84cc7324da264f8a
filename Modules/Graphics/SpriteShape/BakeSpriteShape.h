#pragma once

#include "Modules/Graphics/GeneratedMeshRenderer.h"
#include "Modules/Graphics/SpriteShape/SpriteShapeController.h"

namespace Velmora::Graphics::inline SpriteShape {

// Keeps what a controller generates while it is armed, and changes nothing.
class SpriteShapeCaptureModifier final : public IGeometryModifier {
public:
    // The next shape of this controller is kept, and no other.
    void Arm(const SpriteShapeController& controller);
    // What was kept of it, once.
    std::optional<ShapeGeometry> TryConsume(const SpriteShapeController& controller);

    int32_t GetVersion() const override { return m_version; }
    void BumpVersion() { ++m_version; }
    void Modify(const SpriteShapeController& controller, ShapeGeometry& geometry) override;

private:
    const SpriteShapeController* m_armed = nullptr;
    std::optional<ShapeGeometry> m_captured;
    int32_t m_version = 0;
};

// Takes the shape on its object once and draws it in place of its own renderer, so that others can recolour it. It does not
// follow later changes of the line until it is baked again.
class BakeSpriteShape : public GeneratedMeshRenderer {
public:
    using GeneratedMeshRenderer::GeneratedMeshRenderer;

    void Rebake();

    RECORD(BakeSpriteShape);

protected:
    void OnEnable() override;
    void OnDisable() override;
    // What could not be found before may be there now.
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
