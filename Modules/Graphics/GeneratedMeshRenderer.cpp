#include "Modules/Graphics/GeneratedMeshRenderer.h"

namespace Velmora::Graphics {

RECORD_MEMBERS_OF(GeneratedMeshRenderer, MeshRenderer, "GeneratedMeshRenderer", material)

void GeneratedMeshRenderer::OnEnable() {
    MeshRenderer::OnEnable();
    m_atlasesChanged = m_graphics.atlasesChanged.Subscribe([this] { OnAtlasesChanged(); });
    Rebuild();
}

void GeneratedMeshRenderer::OnDisable() {
    m_atlasesChanged.End();
    MeshRenderer::OnDisable();
}

void GeneratedMeshRenderer::SetSharedMaterial(const Material* other) {
    if (m_ownTemplate.Get() == other) return;
    m_ownTemplate = other;
    AfterLoad();
}

const Material* GeneratedMeshRenderer::Template() const {
    return m_ownTemplate ? m_ownTemplate.Get() : m_graphics.materials.FindTemplate(material);
}

void GeneratedMeshRenderer::Rebuild() {
    mesh.Clear();
    std::vector<TextureHandle> textures;
    Build(mesh, textures);
    mesh.RecalculateBounds();
    materials.clear();
    for (size_t i = 0; i < mesh.parts.size(); ++i) {
        const TextureHandle texture = i < textures.size() ? textures[i] : TextureHandle();
        materials.emplace_back(m_graphics.materials.Get(Template(), texture));
    }
    MeshRebuilt.Fire(mesh);
}

void GeneratedMeshRenderer::Change(Color& member, Color value) {
    const Color by{value.r - member.r, value.g - member.g, value.b - member.b, value.a - member.a};
    if (by.r * by.r + by.g * by.g + by.b * by.b + by.a * by.a < 1e-10f) return;
    member = value;
    AfterLoad();
}

}
