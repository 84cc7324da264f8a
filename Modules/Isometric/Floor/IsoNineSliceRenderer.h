#pragma once

#include "Engine/Objects/Reference.h"
#include "Modules/Graphics/GeneratedMeshRenderer.h"
#include "Modules/Isometric/Floor/IsoNineSliceProfile.h"

namespace Velmora::Isometric::inline Floor {

// Draws a rectangle of an isometric floor from a few sprites, as one mesh.
class IsoNineSliceRenderer : public Graphics::GeneratedMeshRenderer {
public:
    using GeneratedMeshRenderer::GeneratedMeshRenderer;

    void SetProfile(IsoNineSliceProfile* value);
    // The lengths of the sides in floor units. U runs up to the right on the screen, V up to the left.
    float SizeU() const { return sizeU; }
    float SizeV() const { return sizeV; }
    void SetSizeU(float value) { Change(sizeU, std::max(value, 0.0f)); }
    void SetSizeV(float value) { Change(sizeV, std::max(value, 0.0f)); }

    RECORD(IsoNineSliceRenderer);

protected:
    void Build(Graphics::Mesh& empty, std::vector<Graphics::TextureHandle>& textures) override;
    // The new parent may have another floor angle.
    void OnParentChanged() override;

private:
    // Templates set these members by name, so the names have no prefix `m_`.
    Engine::Reference<IsoNineSliceProfile> profile;
    float sizeU = 4;
    float sizeV = 3;
    // Shifts the sequence of sprites on each side and inside, so that floors with the same profile can look different.
    int32_t variantSeed = 0;
};

}
