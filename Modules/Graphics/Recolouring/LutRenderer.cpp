/*
 * Chooses the row of a lookup table for the object's renderer. With an IPatchableMeshRenderer, the
 * row is written into the mesh points and the table into variants of the materials, again after
 * each rebuild. Otherwise both become properties of the MeshRenderer.
 */
#include "Modules/Graphics/Recolouring/LutRenderer.h"

#include "Modules/Graphics/Warning.h"

namespace Velmora::Graphics::inline Recolouring {

RECORD_MEMBERS(LutRenderer, "LutRenderer", lutIndex)

void LutRenderer::SetLutIndex(int32_t index) {
    lutIndex = index;
    AfterLoad();
}

void LutRenderer::SetLut(TextureHandle lut) {
    m_lut = std::move(lut);
    AfterLoad();
}

void LutRenderer::ApplyPatch() {
    if (auto* generator = Patchable()) {
        PatchRow(generator->Renderer().mesh, lutIndex);
        SyncLutTexture(generator->Renderer());
    } else if (auto* renderer = Owner().Get<MeshRenderer>()) {
        if (m_lut) renderer->properties.Set(LutId, m_lut);
        renderer->properties.Set(LutIndexId, static_cast<float>(lutIndex));
    }
}

void LutRenderer::PatchRow(Mesh& mesh, int32_t row) {
    // All points get the same row, so blending between the corners of a triangle cannot change it.
    for (MeshPoint& point : mesh.points) point.uv1 = {static_cast<float>(row), 0};
}

void LutRenderer::SyncLutTexture(MeshRenderer& renderer) {
    for (auto& material : renderer.materials) {
        // Materials without the table property stay as they are and cause a warning.
        if (material && IsLutAware(*material)) material = m_graphics.materials.GetVariant(material.Get(), LutId, m_lut);
    }
}

bool LutRenderer::IsLutAware(const Material& material) {
    const bool isAware = material.HasProperty(LutId);
    if (!isAware && !m_hasWarned) {
        Warn(*this, "LutRenderer '" + Owner().Name() + "': material '" + material.name +
                        "' has no _Lut property — assign a LUT-aware material template (e.g. isoLutSprite) on the "
                        "CustomSpriteRenderer.");
    }
    // Warns once for a run of unsuitable materials; a suitable one in between allows the next
    // warning.
    m_hasWarned = !isAware;
    return isAware;
}

}
