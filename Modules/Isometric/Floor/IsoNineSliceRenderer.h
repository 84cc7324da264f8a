#pragma once

#include "Engine/Objects/Reference.h"
#include "Modules/Graphics/GeneratedMeshRenderer.h"
#include "Modules/Isometric/Floor/IsoNineSliceProfile.h"

namespace Velmora::Isometric::inline Floor {

// Draws a rectangle of an isometric floor, of any size, from a few sprites and in one go.
class IsoNineSliceRenderer : public Graphics::GeneratedMeshRenderer {
public:
    using GeneratedMeshRenderer::GeneratedMeshRenderer;

    void SetProfile(IsoNineSliceProfile* value);
    // In floor units, up to the right and up to the left. Never negative.
    float SizeU() const { return sizeU; }
    float SizeV() const { return sizeV; }
    void SetSizeU(float value) { Change(sizeU, std::max(value, 0.0f)); }
    void SetSizeV(float value) { Change(sizeV, std::max(value, 0.0f)); }

    RECORD(IsoNineSliceRenderer);

protected:
    void Build(Graphics::Mesh& empty, std::vector<Graphics::TextureHandle>& textures) override;
    // The floor may be another one there.
    void OnParentChanged() override;

private:
    // These names stand in templates.
    Engine::Reference<IsoNineSliceProfile> profile;
    float sizeU = 4;
    float sizeV = 3;
    // Which of several pictures each row begins with.
    int32_t variantSeed = 0;
};

}
