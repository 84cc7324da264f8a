#pragma once

#include "Modules/Graphics/PatchableMeshBehaviour.h"
#include "Modules/Graphics/SharedGraphics.h"

namespace Velmora::Graphics::inline Recolouring {

// Shows a grey picture in the colours of one row of a lookup table. The renderer of the object needs a material with
// Shader::Lookup, such as one made from the template "Lookup". That template has no table, so set one with SetLut.
class LutRenderer : public PatchableMeshBehaviour {
public:
    explicit LutRenderer(SharedGraphics& graphics) : m_graphics(graphics) {}

    // Row of the table, from 0 at the top.
    int32_t lutIndex = 0;
    void SetLutIndex(int32_t index);

    // The table that replaces the material's own table, or null.
    const TextureHandle& Lut() const { return m_lut; }
    void SetLut(TextureHandle lut);

    RECORD(LutRenderer);

protected:
    void ApplyPatch() override;
    // The materials keep the table that was set with SetLut.
    void OnPatchableDetached(IPatchableMeshRenderer& generator) override { PatchRow(generator.Renderer().mesh, 0); }

private:
    static void PatchRow(Mesh& mesh, int32_t row);
    void SyncLutTexture(MeshRenderer& renderer);
    bool IsLutAware(const Material& material);

    SharedGraphics& m_graphics;
    TextureHandle m_lut;
    bool m_hasWarned = false;
};

}
