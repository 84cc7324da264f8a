#pragma once

#include "Modules/Graphics/PatchableMeshBehaviour.h"
#include "Modules/Graphics/SharedGraphics.h"

namespace Velmora::Graphics::inline Recolouring {

// Shows a grey picture in the colours of a gradient. Its renderer needs a material made from "Gradient".
class GradientRender : public PatchableMeshBehaviour {
public:
    explicit GradientRender(SharedGraphics& graphics) : m_graphics(graphics) {}

    // What covers less along it lets the picture shine through there.
    Graphics::Gradient gradient;
    void SetGradient(Graphics::Gradient value);

    RECORD(GradientRender);

protected:
    void OnDisable() override;
    void ApplyPatch() override;
    void OnPatchableDetached(IPatchableMeshRenderer& generator) override { SyncMaterials(generator, {}); }

private:
    void SyncMaterials(IPatchableMeshRenderer& generator, const TextureHandle& ramp);
    // For a renderer whose mesh nobody makes.
    void PushBlock(const Engine::Drawing::Texture& ramp);
    bool IsGradientAware(const Material& material);

    SharedGraphics& m_graphics;
    bool m_hasWarned = false;
};

}
