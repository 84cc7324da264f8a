/*
 * Generates the shape of a controller and hands it to the renderer on the same object. Enabling,
 * an atlas change and AfterLoad clear m_versions to force a new shape. Otherwise GenerateNow does
 * its work only if the list of modifier versions differs from the last one.
 */
#include "Modules/Graphics/SpriteShape/SpriteShapeController.h"

#include "Engine/Objects/Object.h"

namespace Velmora::Graphics::inline SpriteShape {

RECORD_MEMBERS_OF(SpriteShapeRenderer, MeshRenderer, "SpriteShapeRenderer", color)
RECORD_MEMBERS_BUT((profile, modifiers), SpriteShapeController, "SpriteShapeController", spline, fill, edge, outerCorner,
                   innerCorner)

void SpriteShapeRenderer::Show(const ShapeGeometry& shape, const ShapeTextures& from, MaterialStorage& storage) {
    std::vector<TextureHandle> textures;
    mesh.Clear();
    BuildMesh(shape, color, from, mesh, textures);
    mesh.RecalculateBounds();
    materials.clear();
    // One material for each part of the mesh, in the same order.
    for (const TextureHandle& texture : textures) materials.emplace_back(storage.Get(nullptr, texture));
}

SpriteShapeProfile SpriteShapeController::Profile() const {
    // The default range of -180 to 180 fits every direction.
    return profile ? *profile : SpriteShapeProfile{fill, {{.sprite = edge}}, outerCorner, innerCorner};
}

void SpriteShapeController::OnEnable() {
    m_atlasesChanged = m_graphics.atlasesChanged.Subscribe([this] { AfterLoad(); });
    AfterLoad();
}

void SpriteShapeController::AfterLoad() {
    m_versions.reset();
    if (IsActive()) GenerateNow();
}

void SpriteShapeController::GenerateNow() {
    std::vector<int32_t> versions;
    for (const IGeometryModifier* modifier : modifiers) versions.push_back(modifier->GetVersion());
    // Nullopt differs even from the empty list of a controller without modifiers.
    if (m_versions == versions) return;
    // Stored before Modify runs, so a version raised there makes the next call generate again.
    m_versions = std::move(versions);

    const SpriteShapeProfile shown = Profile();
    ShapeGeometry geometry = GenerateShape(spline, shown, m_scene.Sprites());
    for (IGeometryModifier* modifier : modifiers) modifier->Modify(*this, geometry);
    if (auto* renderer = Owner().Get<SpriteShapeRenderer>()) {
        renderer->Show(geometry, TexturesOf(shown, m_scene.Sprites()), m_graphics.materials);
    }
}

}
