/*
 * Gives the object's renderer the ramp texture of a gradient. With an IPatchableMeshRenderer,
 * ApplyPatch replaces its materials by variants that hold the ramp, again after each rebuild.
 * Without one, the ramp becomes a property of the MeshRenderer.
 */
#include "Modules/Graphics/Recolouring/GradientRender.h"

#include "Modules/Graphics/Warning.h"

namespace Velmora::Graphics::inline Recolouring {

RECORD_MEMBERS(GradientRender, "GradientRender", gradient)

void GradientRender::SetGradient(Graphics::Gradient value) {
    gradient = std::move(value);
    AfterLoad();
}

void GradientRender::OnDisable() {
    // Must be read before the base class detaches, which sets Patchable() to null. Detaching
    // already resets the generator's materials through OnPatchableDetached, so only a plain
    // MeshRenderer still needs the white ramp.
    const bool hadGenerator = Patchable();
    PatchableMeshBehaviour::OnDisable();
    if (!hadGenerator) PushBlock(m_graphics.ramps.Get(nullptr));
}

void GradientRender::ApplyPatch() {
    const auto& ramp = m_graphics.ramps.Get(&gradient);
    if (auto* generator = Patchable()) {
        SyncMaterials(*generator, ramp);
    } else {
        PushBlock(ramp);
    }
}

void GradientRender::SyncMaterials(IPatchableMeshRenderer& generator, const TextureHandle& ramp) {
    for (auto& material : generator.Renderer().materials) {
        if (material && IsGradientAware(*material)) {
            material = m_graphics.materials.GetVariant(material.Get(), GradientTexId, ramp);
        }
    }
}

void GradientRender::PushBlock(const Engine::Drawing::Texture& ramp) {
    auto* renderer = Owner().Get<MeshRenderer>();
    if (!renderer) return;
    // Called only for its warning; the property is set in any case.
    if (const Material* material = renderer->SharedMaterial()) IsGradientAware(*material);
    renderer->properties.Set(GradientTexId, TextureHandle(ramp));
}

bool GradientRender::IsGradientAware(const Material& material) {
    const bool isAware = material.HasProperty(GradientTexId);
    if (!isAware && !m_hasWarned) {
        Warn(*this, "GradientRender '" + Owner().Name() + "': material '" + material.name +
                        "' has no _GradientTex property - assign a gradient-aware material (the Sprite/Gradient shader).");
    }
    // A suitable material clears this, so the next unsuitable one is reported again.
    m_hasWarned = !isAware;
    return isAware;
}

}
