#include "Modules/Graphics/SpriteShape/SpriteShapeController.h"

#include "Engine/Objects/Object.h"

namespace Velmora::Graphics::inline SpriteShape {

RECORD_MEMBERS_OF(SpriteShapeRenderer, MeshRenderer, "SpriteShapeRenderer", color)
RECORD_MEMBERS_BUT((profile, modifiers), SpriteShapeController, "SpriteShapeController", spline, fill, edge, outerCorner,
                   innerCorner)

SpriteShapeProfile SpriteShapeController::Profile() const {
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
    auto* renderer = Owner().Get<SpriteShapeRenderer>();
    if (!renderer) return;
    std::vector<int32_t> versions;
    for (const IGeometryModifier* modifier : modifiers) versions.push_back(modifier->GetVersion());
    if (m_versions == versions) return;
    m_versions = std::move(versions);

    const SpriteShapeProfile shown = Profile();
    const Engine::ISpriteSource& sprites = renderer->Scene().Sprites();
    ShapeGeometry geometry = GenerateShape(spline, shown, sprites);
    for (IGeometryModifier* modifier : modifiers) modifier->Modify(*this, geometry);

    std::vector<TextureHandle> textures;
    renderer->mesh.Clear();
    BuildMesh(geometry, renderer->color, TexturesOf(shown, sprites), renderer->mesh, textures);
    renderer->mesh.RecalculateBounds();
    renderer->materials.clear();
    for (const TextureHandle& texture : textures)
        renderer->materials.emplace_back(m_graphics.materials.Get(nullptr, texture));
}

}
