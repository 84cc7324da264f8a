#pragma once

#include "Modules/Graphics/PatchableMeshBehaviour.h"
#include "Modules/Graphics/SharedGraphics.h"

namespace Velmora::Graphics::inline Recolouring {

// Shows a grey picture in the colours of a gradient. The renderer of the object needs a material with Shader::Gradient,
// such as one made from the template "Gradient".
class GradientRender : public PatchableMeshBehaviour {
public:
    explicit GradientRender(SharedGraphics& graphics) : m_graphics(graphics) {}

    Graphics::Gradient gradient;
    void SetGradient(Graphics::Gradient value);

    RECORD(GradientRender);

protected:
    void OnDisable() override;
    void ApplyPatch() override;
    void OnPatchableDetached(IPatchableMeshRenderer& generator) override { SyncMaterials(generator, {}); }

private:
    void SyncMaterials(IPatchableMeshRenderer& generator, const TextureHandle& ramp);
    // Used if the object has no IPatchableMeshRenderer. Sets the gradient's texture `ramp` as a property of the
    // object's MeshRenderer.
    void PushBlock(const Engine::Drawing::Texture& ramp);
    bool IsGradientAware(const Material& material);

    SharedGraphics& m_graphics;
    bool m_hasWarned = false;
};

}
