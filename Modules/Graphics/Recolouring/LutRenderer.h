#pragma once

#include "Modules/Graphics/PatchableMeshBehaviour.h"
#include "Modules/Graphics/SharedGraphics.h"

namespace Velmora::Graphics::inline Recolouring {

// Shows a grey picture in the colours of a row of a table that many share. Its renderer needs a material made from
// "Lookup", which mostly has the table.
class LutRenderer : public PatchableMeshBehaviour {
public:
    explicit LutRenderer(SharedGraphics& graphics) : m_graphics(graphics) {}

    // Counted from the top of the table.
    int32_t lutIndex = 0;
    void SetLutIndex(int32_t index);

    // A table that counts before that of the material; none leaves it to that.
    const TextureHandle& Lut() const { return m_lut; }
    void SetLut(TextureHandle lut);

    RECORD(LutRenderer);

protected:
    void ApplyPatch() override;
    // The material stays.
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
