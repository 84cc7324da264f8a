#include "Modules/Graphics/MeshRenderer.h"

#include "Engine/Objects/Object.h"

namespace Velmora::Graphics {

RECORD_MEMBERS_OF(MeshRenderer, Sorted, "MeshRenderer")

using Engine::Drawing::MeshLook;

void MeshRenderer::Draw(Engine::Drawing::Painter& painter) {
    const float* row = properties.Find<float>(LutIndexId);
    m_vertices.clear();
    for (const MeshPoint& point : mesh.points) {
        m_vertices.push_back({point.position.Flat(), point.uv, point.color, row ? *row : point.uv1.x});
    }
    for (size_t i = 0; i < std::min(mesh.parts.size(), materials.size()); ++i) {
        const auto look = materials[i] ? LookOf(*materials[i], properties) : std::nullopt;
        if (look) painter.Draw(m_vertices, mesh.parts[i], Owner().WorldMatrix(), *look);
    }
}

std::optional<MeshLook> LookOf(const Material& material, const PropertyBlock& properties) {
    if (material.mainTexture.Identity() && !material.mainTexture) return {};
    MeshLook look{.texture = material.mainTexture.Get()};
    if (material.shader == Shader::Sprite) return look;
    const int32_t id = material.shader == Shader::Gradient ? GradientTexId : LutId;
    const auto* table = properties.Find<TextureHandle>(id);
    if (!table) table = material.properties.Find<TextureHandle>(id);
    if (table && *table && table->Get()->Height() > 0) look.table = table->Get();
    return look;
}

}
